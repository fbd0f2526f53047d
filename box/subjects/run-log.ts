/*
 * Keeps a bounded list in memory of what the running program did, and serves slices of it. Once
 * the box has started, node events and state changes go through add, which drops a line that
 * repeats too often and gives what is left a rising id. The routes page by that id, forward or
 * back, and answer in oldest-first order.
 */
import { formatDate } from '@/shared/formats/times'
import { outlineOf } from '@/program/model/outline'
import { toScriptLiteral } from '@/shared/program/lua'
import type { RunLogEntry } from '@/shared/wire/run-log'
import { wordingOf } from '../backend/wording'
import type { Box } from '../box'
import { subject } from '../subject'

declare module '../subject' {
  interface LiveState {
    runLog: RunLog
  }
}

/**
 * Past this the oldest entry goes, so the ids in the list stay consecutive but need not begin at
 * 1.
 */
const MOST = 2000
const MOST_AT_ONCE = 1000 // what a page that holds the document takes
/** Of one line in one second: a tight loop must not push out all else. */
const MOST_REPEATS = 10
const WHOLE_PROGRAM = -1

const timeOfDay = (ms: number) =>
  `${formatDate(new Date(ms), 'HH:mm:ss')}.${String(ms % 1000).padStart(3, '0')}`

/** What the open program did, oldest first, with its variables at each step. */
class RunLog {
  entries: (RunLogEntry & { id: number })[] = []
  /**
   * Goes on counting when another program opens, so an id that a page still holds never comes to
   * mean a different entry.
   */
  private id = 0
  private repeats = new Map<number, number>()
  private second = 0

  constructor(private box: Box) {}

  add(lineNumber: number, title: string) {
    const { clock, openProgram, program } = this.box
    const timeStamp = Math.round(clock.now())
    // Checked before the variables are written out, so a dropped step uses no id. State changes
    // come with -1 and pass in any case.
    if (lineNumber !== WHOLE_PROGRAM && this.isTooOften(lineNumber, timeStamp)) return
    const variables = [...program.variables].map(([name, one]) => [
      name,
      toScriptLiteral(one.value),
    ])
    // Lines count from 1 and places from 0. A state change looks up place -2, finds nothing and
    // gets an empty nodeId.
    this.entries.push({
      id: ++this.id,
      displayTime: timeOfDay(timeStamp),
      lineNumber,
      nodeId: outlineOf(openProgram.nodes).places[lineNumber - 1]?.id ?? '',
      title,
      timeStamp,
      variables: JSON.stringify(variables),
    })
    if (this.entries.length > MOST) this.entries.shift()
  }

  private isTooOften(line: number, ms: number) {
    const second = Math.floor(ms / 1000)
    // Counts belong to a clock second, not a sliding one: a line can log ten times at 4.9 s and
    // ten more at 5.0 s.
    if (second !== this.second) this.repeats.clear()
    this.second = second
    const count = (this.repeats.get(line) ?? 0) + 1
    this.repeats.set(line, count)
    return count > MOST_REPEATS
  }
}

/**
 * Of 5 entries with a limit of 2 it gives those from index 3. A missing limit becomes NaN, which
 * slice reads as 0, so all are given.
 */
const last = (entries: RunLogEntry[], limit: unknown) =>
  entries.slice(Math.max(0, entries.length - Number(limit)))

export default subject({
  live: (box) => ({ runLog: new RunLog(box) }),
  routes: ({ runLog }) => ({
    'GET /api/log/recent-program-run-log': ({ limit }) => last(runLog.entries, limit),
    'GET /api/log/query-program-run-log-next': ({ id, limit }) =>
      runLog.entries.filter((entry) => entry.id > Number(id)).slice(0, Number(limit)),
    'GET /api/log/query-program-run-log-past': ({ id, limit }) =>
      last(
        runLog.entries.filter((entry) => entry.id < Number(id)),
        limit,
      ),
    'POST /api/log/backtrace': () => last(runLog.entries, MOST_AT_ONCE),
  }),
  on: ({ program, runLog, settings }) => ({
    started() {
      program.on('node', (line, title) => runLog.add(line, title))
      program.on('state', (state) =>
        runLog.add(WHOLE_PROGRAM, wordingOf(settings.now).nameText(state)),
      )
    },
    programOpened: () => void (runLog.entries = []),
  }),
})
