/*
 * Asks the operator how a job is to run and writes the answer to a register of the robot. The
 * dialog can end by an answer, by the signal of the pending question, or by the bus event that
 * closes dialogs.
 */
import { openDialog } from '@/kit/dialogs/open'
import { getRobotProxy } from '@/link/sdk/sdk'
import { RunMode } from '@/shared/wire/welding-run'
import { askWhilePending } from '@/shell/run/questions/questions'
import { on } from '@/store/bus'
import type { ProgramQuestion } from '@/store/data/program'
import { resetRetract } from './retract'
import RunModeDialog from './RunModeDialog.vue'

const WELDER_ON = 1002 // the mode of the message

/** The cell's button that closes all dialogs cancels the run: it would wait for ever otherwise. */
async function askRunMode(
  { mode, given = RunMode.asTaught }: ProgramQuestion,
  untilAnswered: AbortSignal,
  keep: (given: number) => void,
) {
  const dismissal = new AbortController()
  const stopListening = on('closeSidebarAllDialog', () => dismissal.abort())
  const signal = AbortSignal.any([untilAnswered, dismissal.signal])
  const props = { isWelderOn: mode === WELDER_ON, given, keep }
  const answer = await openDialog<number>(RunModeDialog, props, { signal })
  stopListening()
  // Both signals close the dialog, but only a dismissal is turned into a cancel here.
  return dismissal.signal.aborted ? RunMode.cancelled : answer
}

function answerRun(answer: number) {
  // A cancelled run also switches the retract off and puts its distance back to the first value.
  if (answer === RunMode.cancelled) resetRetract()
  return getRobotProxy().getRegisterControl().setInt32('_weld_user_input_value', answer)
}

export const serveRunModeQuestion = () =>
  askWhilePending(
    'runModeQuestion',
    askRunMode,
    answerRun,
    (answer) => answer === RunMode.cancelled,
  )
