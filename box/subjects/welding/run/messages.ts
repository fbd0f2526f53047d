import type { Box } from '../../../box'
import type { Caller } from '../../../controller/lua/run'
import { MAIN_TASK } from '../../../controller/lua/protocol'
import { PROGRAM_SPEAKS, type Reports } from '../../../controller/reports'

// What a welding run says to the pages.

const TITLE = 'Welding'
const LINE_REACHED = 13
/** The line of a welding run must not pass for that of the main program. */
const THREAD = MAIN_TASK + 1

/** The modes of a welding run's messages. */
export const Told = {
  askSimulation: 1001,
  askWelding: 1002,
  isRetractLocked: 2002,
  retractPoint: 2003,
  seam: 2004,
} as const

export const tell = (reports: Reports, mode: number, value: unknown) =>
  reports.send(PROGRAM_SPEAKS, 'INFO', 'Program', TITLE, value, mode)

export function askRunMode({ reports, registers }: Box, { over }: Caller, isWelding: boolean) {
  return reports.ask('INFO', [TITLE, '', isWelding ? Told.askWelding : Told.askSimulation], () => {
    over.throwIfAborted()
    return registers.next('_weld_user_input_value', over)
  })
}

/** The seam and node that run. A page that comes later hears them too. */
export function runPointer(reports: Reports) {
  let told = 0
  return {
    beginSeam(name: string) {
      told = 0
      reports.states.delete(LINE_REACHED)
      const encoded = Buffer.from(name).toString('base64')
      reports.sendState(PROGRAM_SPEAKS, 'Program', TITLE, encoded, Told.seam)
    },
    reach(line: number) {
      if (line !== told) reports.sendState(LINE_REACHED, 'Program', THREAD, line, '', 'WELDING')
      told = line
    },
    end() {
      for (const code of [PROGRAM_SPEAKS, LINE_REACHED]) reports.states.delete(code)
    },
  }
}
