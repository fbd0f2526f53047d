import type { ScriptVariable } from './lua/protocol'
import type { Reports } from './reports'

const PERIOD = 50 // ms: a tight loop is faster than anybody can follow
const REPEAT = 10 // periods until the lines are told again, for pages that have come since

/** Without a look-ahead the interpreter is at the line that runs. */
const LINE_CODES = { running: 13, interpreted: 14 }

/** Tells pages, at a calm pace, at which line each thread of one run is and what its variables hold. */
export class Progress {
  private lines = new Map<number, number>()
  private told = new Map<number, number>()
  private variables = new Map<string, ScriptVariable>()
  private periods = 0
  private timer = setInterval(() => this.tell(), PERIOD)

  constructor(private reports: Reports) {}

  /** -1: the thread has ended. All sequences count as thread 0. */
  reach(task: number, line: number) {
    this.lines.set(Math.max(task, 0), line)
  }

  change(variable: ScriptVariable) {
    this.variables.set(variable.name, variable)
  }

  end() {
    clearInterval(this.timer)
    this.lines.clear()
    this.tell()
  }

  private tell() {
    if (++this.periods % REPEAT === 0) this.told.clear()
    for (const [thread, line] of this.lines) {
      if (this.told.get(thread) === line) continue
      this.told.set(thread, line)
      for (const code of Object.values(LINE_CODES))
        this.reports.send(code, 'INFO', 'Program', thread, line)
    }
    for (const { name, type, value } of this.variables.values())
      this.reports.emit('ProgramScriptVariableChangeTopic', [name, type, value])
    this.variables.clear()
  }
}
