import { ask, tell } from '@/kit/ask'
import { stopProgram } from '@/link/motion/stop-program'
import { state } from '@/store'
import { emit } from '@/store/bus'
import {
  isAutomatic,
  isModeUnknown,
  isProgramRunning,
  programActionDisabled,
} from '@/store/getters'
import { t } from '@/texts'

/** `node`: a tap on the form of one. */
type Edited = 'program' | 'node' | 'installation'

const QUESTIONS = {
  program: 'The program is running. Stop it to continue editing?',
  node: 'You are editing the program. Stop the running program to proceed?',
  installation: 'You are modifying the configuration. Stop the running program to proceed?',
} as const

/**
 * While the box has another program open, the document here rests: an input may start that one, with the poses that the
 * box has then. The operator is asked what is to become of his.
 */
export function isAtRest() {
  if (!state.data.otherProgram) return false
  emit('otherProgramOpen')
  return true
}

let asked: Promise<boolean> | undefined

/**
 * Before each edit of the open program or installation: a running program may have to be stopped first, which the
 * operator is asked once for all edits that wait. False: don't edit.
 */
export async function mayEditWhileRunning(what: Edited = 'program') {
  const { runProgramEditType, isLinkMode } = state.data
  const isRunning = isProgramRunning.value
  const isForbidden = isAutomatic.value && (isRunning || what === 'installation')
  if (isModeUnknown.value || isLinkMode || isForbidden) return refuse(whyModeForbids())
  if (!isRunning) return true

  if (runProgramEditType === 'disable') return refuse(t('You cannot edit a running program.'))
  if (runProgramEditType === 'ask') return askOnce(what)
  return runProgramEditType !== 'stop' || stopProgram('Program page called.')
}

/**
 * Right before a form sets an output, the tool or the payload. That never happens under a running program, whatever the
 * rule for edits: the operator is offered to stop it, and taps again.
 */
export function maySetNow() {
  if (programActionDisabled.value) return tellEditingIsLocked()
  if (!isProgramRunning.value) return true
  void askOnce('node')
  return false
}

/** Why nothing can be edited while `programActionDisabled` holds. Gives false. */
export const tellEditingIsLocked = () =>
  refuse(isAutomatic.value ? whyModeForbids() : t('You cannot edit a running program.'))

const whyModeForbids = () =>
  isModeUnknown.value
    ? t('Not available until the controller answers and tells its operating mode.')
    : t('The current operation mode does not allow editing the program.')

function refuse(text: string) {
  void tell(text, { title: t('Tips') })
  return false
}

const askOnce = (what: Edited) => (asked ??= askToStop(what).finally(() => (asked = undefined)))

async function askToStop(what: Edited) {
  const answer = await ask({
    owner: 'editing',
    title: t('Program is running'),
    type: 'warning',
    text: t(QUESTIONS[what]),
    buttons: { cancel: t('Cancel'), stop: t('Stop program') },
  })
  return answer === 'stop' && stopProgram('Program page called.')
}
