import { parentPort, receiveMessageOnPort, workerData } from 'node:worker_threads'
import { LuaFactory } from 'wasmoon'
import type { FromScript, ScriptStart, ToScript } from './protocol'

const { sent, ...start } = workerData as ScriptStart

/** All that the Lua files of this folder have of the world. Times in s. */
const host = {
  ...start,
  now: () => performance.now() / 1000,
  send: (message: FromScript) => parentPort!.postMessage(message),
  call: (id: number, task: number, name: string, ...args: unknown[]) =>
    host.send({ type: 'call', id, task, name, args }),

  /** The next message, if one comes in time. */
  receive(seconds: number): ToScript | undefined {
    const count = Atomics.load(sent, 0)
    const waiting = receiveMessageOnPort(parentPort!)
    if (waiting || seconds <= 0) return waiting?.message
    Atomics.wait(sent, 0, count, seconds * 1000)
    return receiveMessageOnPort(parentPort!)?.message
  },
}

async function run() {
  const { global } = await new LuaFactory().createEngine({
    injectObjects: false,
    enableProxy: false,
  })
  global.loadString(start.runtime.main, '=runtime')
  global.pushValue(host)
  global.runSync(1)
}
void run()
