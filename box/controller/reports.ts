import { EventEmitter } from 'node:events'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { ProgramEvents } from '@/shared/wire/topics'

type Events = { message: [ControllerMessage] } & {
  [Name in keyof ProgramEvents]: [ProgramEvents[Name]]
}

const PROGRAM_SPEAKS = 1 // the code of its messages

/** What the controller tells of its own accord, and each listener must hear once. */
export class Reports extends EventEmitter<Events> {
  /** What the program waits to have answered. Whoever begins to listen is asked as well. */
  question?: ControllerMessage
  /** That ended the last run, until somebody has heard of it. */
  unheardError?: ProgramEvents['ProgramScriptErrorTopic']

  send(code: number, level: ControllerMessage['level'], source: string, ...args: unknown[]) {
    const message = { code, level, source, args: args.map(String), type: 0 }
    this.emit('message', message)
    return message
  }

  /** The question is open until its answer has come, or can't any more. */
  async ask<Answer>(level: ControllerMessage['level'], args: unknown[], answer: Promise<Answer>) {
    this.question = this.send(PROGRAM_SPEAKS, level, 'Program', ...args)
    return answer.finally(() => (this.question = undefined))
  }

  tellScriptError(error: ProgramEvents['ProgramScriptErrorTopic']) {
    this.unheardError = error
    this.emit('ProgramScriptErrorTopic', error)
  }
}
