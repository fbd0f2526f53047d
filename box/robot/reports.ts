import { EventEmitter } from 'node:events'
import type { ControllerMessage } from '../../src/shared/wire/messages'
import type { ProgramEvents } from '../../src/shared/wire/topics'

/** The texts of the messages that this controller sends, by code; each "{}" takes an argument. */
export const messageTexts: Record<number, string> = {
  30014: 'Collision detected at joint {}',
  30027: 'Operational mode: {}',
  30083: 'Free drive: {}',
  30201: 'Link mode: {}',
}

type Events = { message: [ControllerMessage] } & {
  [Name in keyof ProgramEvents]: [ProgramEvents[Name]]
}

/** What the controller tells of its own accord, and each listener must hear once. */
export class Reports extends EventEmitter<Events> {
  send(code: number, level: ControllerMessage['level'], source: string, ...args: unknown[]) {
    this.emit('message', { code, level, source, args: args.map(String), type: 0 })
  }
}
