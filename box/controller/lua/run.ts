import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { fileURLToPath } from 'node:url'
import { Worker } from 'node:worker_threads'
import { withoutMachinePaths } from '../../doors/refusal'
import {
  MAIN_TASK,
  type FromScript,
  type ScriptError,
  type ScriptStart,
  type ScriptVariable,
  type Sequence,
  type ToScript,
} from './protocol'

const beside = (name: string) => fileURLToPath(new URL(name, import.meta.url))
const source = (name: string) => readFileSync(beside(`./${name}.lua`), 'utf8')
const runtime = { main: source('main'), tasks: source('tasks'), variables: source('variables') }

declare const WebAssembly: { Module: new (code: Uint8Array) => object } // else only browsers' types have it

/** The threads share the compiled engine while somebody holds it: that halves what a start takes. */
export const engine = new WebAssembly.Module(
  readFileSync(createRequire(import.meta.url).resolve('wasmoon/dist/glue.wasm')),
)

const REST = 1000 // ms

/** Who calls a function: its `this`. */
export interface Caller {
  /** `MAIN_TASK`, a thread above it or a sequence below 0. */
  task: number
  /** Ends when the task doesn't want the answer any more: it is over, or a condition that it watches has failed. */
  signal: AbortSignal
  /** Ends with the task alone. */
  over: AbortSignal
}

/** What a function throws is a script error. While its promise is open, other tasks go on. */
export type ScriptFunctions = Record<string, (this: Caller, ...args: never[]) => unknown>

/** Variables that live in the box. Every script reads and writes them there. */
export interface SharedVariables {
  names(): string[]
  read(name: string): unknown
  /** Throws where the variable can't have the value. */
  write(name: string, value: unknown): void
}

interface ScriptHost {
  functions: ScriptFunctions
  shared: SharedVariables
  changed?(variables: ScriptVariable[]): void
  /** A task has come to its end. */
  done?(task: number): void
  /** No task goes on after it. */
  failed(error: ScriptError): void
}

/** A Lua script in a thread of its own, so that even an endless loop can be held and ended. Its host must `end` it. */
export class ScriptRun {
  private sent = new Int32Array(new SharedArrayBuffer(4))
  private thread: Worker
  private functions: ScriptFunctions
  private program = new AbortController()
  private sequence?: { task: number; over: AbortController; done(isDone: boolean): void }
  private sequenceCount = 0
  private sequences = new Set<Sequence>()
  private slowCalls = new Map<number, AbortController>()
  private isEnded = false

  constructor(
    script: string,
    private host: ScriptHost,
  ) {
    const { functions, shared } = host
    const workerData: ScriptStart = {
      runtime,
      script,
      functionNames: Object.keys(functions),
      sharedNames: shared.names(),
      sent: this.sent,
    }
    this.functions = {
      ...functions,
      readShared: (name: string) => shared.read(name),
      writeShared(name: string, value: unknown) {
        shared.write(name, value)
        host.changed?.([{ name, type: typeof value === 'object' ? 'table' : typeof value, value }])
      },
    }
    this.thread = new Worker(beside('./thread.mjs'), { workerData })
    this.thread.on('message', (message: FromScript) => this.isEnded || this.hear(message))
    this.thread.once('error', ({ message }) => {
      if (!this.isEnded) host.failed({ data: withoutMachinePaths(message), traceback: '' })
    })
  }

  /** The tasks stand still, with their waits and timers. A sequence that runs is given up. */
  hold() {
    this.send({ type: 'hold' })
    this.sequence?.over.abort()
    this.sequence?.done(false)
  }

  release() {
    this.send({ type: 'release' })
  }

  /** Holds the tasks for good. Only a sequence can still run. */
  dropTasks() {
    this.hold()
    this.program.abort()
  }

  has(name: Sequence) {
    return this.sequences.has(name)
  }

  /** While the tasks are held. False: it was given up. */
  runSequence(name: Sequence) {
    return new Promise<boolean>((done) => {
      this.sequence = { task: -++this.sequenceCount, over: new AbortController(), done }
      this.send({ type: 'sequence', name, task: this.sequence.task })
    })
  }

  end() {
    if (this.isEnded) return
    this.dropTasks()
    this.isEnded = true
    // Node 20 crashes if a thread ends while its code is being optimised: it first stands still for a while.
    setTimeout(() => this.thread.terminate(), REST)
  }

  private send(message: ToScript) {
    this.thread.postMessage(message)
    Atomics.add(this.sent, 0, 1)
    Atomics.notify(this.sent, 0)
  }

  private hear(message: FromScript) {
    switch (message.type) {
      case 'call':
        return void this.call(message)
      case 'cancel':
        return this.slowCalls.get(message.id)?.abort()
      case 'variables':
        return this.host.changed?.(message.variables)
      case 'sequence':
        return void this.sequences.add(message.name)
      case 'done':
        if (message.task === this.sequence?.task) this.sequence.done(true)
        return this.host.done?.(message.task)
      case 'error':
        return this.host.failed(message.error)
    }
  }

  private async call({ id, task, name, args }: Extract<FromScript, { type: 'call' }>) {
    const owner =
      task >= MAIN_TASK ? this.program : task === this.sequence?.task && this.sequence.over
    // The call was on its way when its task was ended.
    if (!owner || owner.signal.aborted) return this.send({ type: 'later', id })

    const over = owner.signal
    const own = new AbortController()
    const cancel = () => own.abort()
    try {
      let value = this.functions[name].apply({ task, signal: own.signal, over }, args as never[])
      if (value instanceof Promise) {
        this.slowCalls.set(id, own)
        over.addEventListener('abort', cancel)
        this.send({ type: 'later', id })
        value = await value
      }
      this.send({ type: 'answer', id, value: value ?? undefined })
    } catch (error) {
      const text = withoutMachinePaths(error instanceof Error ? error.message : String(error))
      this.send({ type: 'answer', id, error: own.signal.aborted ? undefined : text })
    } finally {
      this.slowCalls.delete(id)
      over.removeEventListener('abort', cancel)
    }
  }
}
