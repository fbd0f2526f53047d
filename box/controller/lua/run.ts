import { Worker } from 'node:worker_threads'
import { applyCalls } from '@/shared/wire/sdk'
import { withoutMachinePaths } from '../../doors/refusal'
import { Signal, type FromScript, type ScriptError, type ScriptVariable } from './protocol'

// In Node 20 a thread does not inherit the loader of TypeScript.
const file = new URL('./thread.ts', import.meta.url).href
const startThread = `import('tsx/esm/api').then(({ tsImport }) => tsImport('${file}', '${file}'))`

/**
 * Runs a Lua script in its own thread, so that even an endless loop can be paused and stopped. The script can call
 * `functions`; `changed` hears of its global variables.
 */
export function runScript(
  script: string,
  functions: object,
  changed: (variables: ScriptVariable[]) => void,
) {
  const signals = new Int32Array(new SharedArrayBuffer(8))
  const thread = new Worker(startThread, {
    eval: true,
    workerData: { script, names: Object.keys(functions), signals },
  })
  const signal = (place: number, value: number) => {
    Atomics.store(signals, place, value)
    Atomics.notify(signals, place)
  }

  return {
    /** Resolves when the script ends or is stopped, with its error if there was one. */
    ended: new Promise<ScriptError | undefined>((resolve) => {
      thread.on('message', async (message: FromScript) => {
        if ('variables' in message) return changed(message.variables)
        if ('error' in message) return resolve(message.error)
        const answer = await applyCalls(functions, [message.call])
        thread.postMessage(
          answer.success ? answer : { ...answer, error: withoutMachinePaths(answer.error) },
        )
        signal(Signal.answered, 1)
      })
      thread.once('error', ({ message }) =>
        resolve({ data: withoutMachinePaths(message), traceback: '' }),
      )
      thread.once('exit', () => resolve(undefined))
    }),
    pause: () => signal(Signal.paused, 1),
    resume: () => signal(Signal.paused, 0),
    stop: () => thread.terminate(),
  }
}
