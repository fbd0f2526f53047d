import { EventEmitter } from 'node:events'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { ProgramEvents } from '@/shared/wire/topics'

type Events = { message: [ControllerMessage] } & {
  [Name in keyof ProgramEvents]: [ProgramEvents[Name]]
}

export const PROGRAM_SPEAKS = 1 // the code of what a program says

/** What the controller tells of its own accord, and each listener must hear once. */
export class Reports extends EventEmitter<Events> {
  /** What the program waits to have answered. Whoever begins to listen is asked as well. */
  question?: ControllerMessage
  /** The error that ended the last run, until somebody has heard of it. */
  unheardError?: ProgramEvents['ProgramScriptErrorTopic']
  /** The collision that has stopped the arm, until somebody has heard of it. */
  unheardCollision?: ControllerMessage
  /** What tells a state that still holds, by its code or mode. Whoever begins to listen hears it as well. */
  readonly states = new Map<number, ControllerMessage>()
  private asked: Promise<unknown> = Promise.resolve()

  send(code: number, level: ControllerMessage['level'], source: string, ...args: unknown[]) {
    const message = { code, level, source, args: args.map(String), type: 0 }
    this.emit('message', message)
    return message
  }

  sendState(code: number, source: string, ...args: unknown[]) {
    this.states.set(code, this.send(code, 'INFO', source, ...args))
  }

  /**
   * Questions wait their turn, as a page shows one. Each is open until its answer has come, or can't any more. `wait`
   * throws at once if it isn't wanted by then.
   */
  ask<Answer>(level: ControllerMessage['level'], args: unknown[], wait: () => Promise<Answer>) {
    const answered = this.asked.then(() => {
      const answer = wait()
      this.question = this.send(PROGRAM_SPEAKS, level, 'Program', ...args)
      return answer.finally(() => (this.question = undefined))
    })
    this.asked = answered.catch(() => {})
    return answered
  }

  tellScriptError(error: ProgramEvents['ProgramScriptErrorTopic']) {
    this.unheardError = error
    this.emit('ProgramScriptErrorTopic', error)
  }
}
