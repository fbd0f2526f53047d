import { EventEmitter } from 'node:events'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { ProgramEvents } from '@/shared/wire/topics'

type Events = { message: [ControllerMessage] } & {
  [Name in keyof ProgramEvents]: [ProgramEvents[Name]]
}

/** What the controller tells of its own accord, and each listener must hear once. */
export class Reports extends EventEmitter<Events> {
  send(code: number, level: ControllerMessage['level'], source: string, ...args: unknown[]) {
    this.emit('message', { code, level, source, args: args.map(String), type: 0 })
  }
}
