import { takeApart } from '@/shared/messages/failures'
import { messageTexts } from '@/shared/messages/message-texts'
import { formatDateTime } from '@/shared/formats/times'
import type { BackendLogEntry } from '@/shared/wire/log'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { Box } from '../box'
import type { Clock } from './clock'

type Level = BackendLogEntry['level']
export type LogEntry = BackendLogEntry & { id: number; args: string[] }

/** What the backend writes by itself. Each has a row in `src/texts/messages`. */
export const LOG_LINES = [
  'Robot mode changed: {}',
  'Safety mode changed: {}',
  'Program state changed: {}',
  'Program loaded: {}',
  'Installation loaded: {}',
  'Not kept in sync: {}',
  'Payload: {} kg',
  'Safety settings applied',
  'Drag damping applied',
  'The background script {} failed: {}',
] as const
type LogLine = (typeof LOG_LINES)[number]

const MOST = 10_000
const LEVELS: Record<ControllerMessage['level'], Level> = {
  FATAL: 'ERROR',
  ERROR: 'ERROR',
  WARNING: 'WARNING',
  INFO: 'INFO',
  DEBUG: 'INFO',
}

/** What happened in the box, oldest first. */
export class Log {
  entries: LogEntry[] = []
  private id = 0

  constructor(private clock: Clock) {}

  add(level: Level, line: LogLine, args?: string[]) {
    this.pass(level, line, args)
  }

  /** A text that somebody else has worded. */
  pass(level: Level, msg: string, args: string[] = [], code?: number) {
    // Clients find entries by their time stamps: no two are alike, even if the clock was set back.
    const timestamp = Math.max(this.clock.now(), (this.entries.at(-1)?.timestamp ?? 0) + 1)
    const time = formatDateTime(timestamp)
    const entry = { id: ++this.id, level, time, msg, args, code, timestamp }
    this.entries.push({ ...entry, controlTimestamp: timestamp })
    if (this.entries.length > MOST) this.entries.shift()
  }

  /** Why the box hasn't done something that nobody waits for. */
  noteFailure(message: string) {
    const { text, values } = takeApart(message)
    this.pass('WARNING', text, values)
  }

  /** A message of the controller; those without a text are signals for the page. */
  hear = ({ code, level, args }: ControllerMessage) => {
    if (messageTexts[code]) this.pass(LEVELS[level], messageTexts[code], args, code)
  }
}

export const logFile = (entries: LogEntry[]) =>
  Buffer.from(
    entries.map(({ time, level, msg, args }) => [time, level, msg, ...args].join('\t')).join('\n'),
  )

/** States whose changes are worth a line, and the one that is no reason to worry. */
const watched: { text: LogLine; stateOf: (box: Box) => string; calm?: string }[] = [
  { text: 'Robot mode changed: {}', stateOf: ({ arm }) => arm.power.mode },
  { text: 'Safety mode changed: {}', stateOf: ({ arm }) => arm.power.safety, calm: 'Normal' },
  { text: 'Program state changed: {}', stateOf: ({ program }) => program.state },
]

/** To be called again and again. */
export function watchStates(box: Box) {
  let seen = watched.map(({ stateOf }) => stateOf(box))
  return () => {
    const now = watched.map(({ stateOf }) => stateOf(box))
    for (const [i, { text, calm = now[i] }] of watched.entries()) {
      if (now[i] !== seen[i]) box.log.add(now[i] === calm ? 'INFO' : 'WARNING', text, [now[i]])
    }
    seen = now
  }
}
