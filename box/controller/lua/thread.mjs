import { parentPort, receiveMessageOnPort, workerData } from 'node:worker_threads'
import { LuaFactory } from 'wasmoon'

// Plain JavaScript: in Node 20 a thread doesn't inherit the loader of TypeScript.

/** @import { FromScript, ScriptStart, ToScript } from './protocol' */

/** @type {ScriptStart} */
const { sent, ...start } = workerData

/** All that the Lua files of this folder have of the world. Times in s. */
const host = {
  ...start,
  now: () => performance.now() / 1000,
  /** @param {FromScript} message */
  send: (message) => parentPort.postMessage(message),
  /** @type {(id: number, task: number, name: string, ...args: unknown[]) => void} */
  call: (id, task, name, ...args) => host.send({ type: 'call', id, task, name, args }),

  /**
   * The next message, if one comes in time.
   * @param {number} seconds
   * @returns {ToScript | undefined}
   */
  receive(seconds) {
    const count = Atomics.load(sent, 0)
    const waiting = receiveMessageOnPort(parentPort)
    if (waiting || seconds <= 0) return waiting?.message
    Atomics.wait(sent, 0, count, seconds * 1000)
    return receiveMessageOnPort(parentPort)?.message
  },
}

const { global } = await new LuaFactory().createEngine({ injectObjects: false, enableProxy: false })
global.loadString(start.runtime.main, '=runtime')
global.pushValue(host)
global.runSync(1)
