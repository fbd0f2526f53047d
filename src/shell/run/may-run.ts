import { watch } from 'vue'
import { JsBridgeMethods } from '@/host/methods'
import { ask, tell } from '@/kit/ask'
import { endOwner } from '@/kit/owner'
import { toast } from '@/kit/toast'
import { currentArm } from '@/link/connection/connection'
import { isAtRest } from '@/program/may-edit'
import { program } from '@/program/session'
import { openFilesKnown } from '@/program/what-is-open'
import type { SafetyModeType } from '@/shared/robot/constants'
import { isHandled } from '@/shared/waiting/handled'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { htmlSource, isArmKnown, isSafetyNormal, isUnconfirmed } from '@/store/getters'
import { t } from '@/texts'
import { endRelease } from './collision'
import { runRefusal, safetyRefusal, type Refusal, type RunChecks } from './checks'
import { singleDialog } from '../services/single-dialog'

/** Whether a program may run now. The operator is told why not. */
export function mayRun(checks?: RunChecks) {
  const page = {
    ...state.ipConnect,
    isArmKnown: isArmKnown.value,
    hasUnconfirmedEdits: isUnconfirmed.value,
  }
  const refusal = runRefusal(state.data, page, checks)
  if (refusal) explain(refusal)
  return !refusal
}

/** Whether an order to run may go on. A host that has the buttons has checked power and safety as it sees fit. */
export function mayCommand() {
  if (isAtRest()) return false // Resume would drive on a program that isn't shown
  return mayRun(
    htmlSource.value === 'steering' ? { isCheckPowerOn: false, isCheckRobotSafetyMode: false } : {},
  )
}

/**
 * The last word before each start, step and resume of a program, whoever has asked for it. False: it stays as it is.
 * Much may have happened since the operator's tap, so the checks come before and after the wait.
 */
export async function mayGo() {
  const { signal } = currentArm()
  const isAllowed = () => !signal.aborted && mayCommand()
  emit('InsRecordRunstop')
  if (!isAllowed()) return false
  await openFilesKnown()
  return isAllowed() && (await endRelease()) && isAllowed()
}

/** Whether safety lets a program go on. */
export function isSafe() {
  const refusal = safetyRefusal(state.data)
  if (refusal) explain(refusal)
  return !refusal
}

const stopNotice = singleDialog()
export const closeStopNotice = stopNotice.close

function explain({ text, isStop }: Refusal) {
  if (!text) return
  if (!isStop) {
    void tell(t(text), { title: t('Warning') })
    return void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: false })
  }
  const look = { title: t('Info'), type: 'warning', isModal: false } as const
  const buttons = { ok: t('OK') }
  void stopNotice.show((signal) => ask({ ...look, text: t(text), buttons, owner: 'stop', signal }))
}

/** What is open about a stop goes when the arm is in another one, or in none. What was asked may come before its mode. */
export function serveStops() {
  let stop: SafetyModeType | undefined
  watch(
    () => state.data.safetyModeTypeNow,
    (mode) => {
      if (mode === 'Undefined') return // the link is lost for a moment
      if (stop && mode !== stop) endOwner('stop')
      stop = isSafetyNormal.value ? undefined : mode
    },
    { immediate: true, flush: 'sync' },
  )
}

/** Whether all steps of the program are defined. The operator is told if not, or that the control box doesn't answer. */
export async function isComplete() {
  try {
    if (await program().isComplete()) return true
  } catch (error) {
    if (!isHandled(error)) throw error
    return false
  }
  const { safetyModeTypeNow: mode } = state.data
  const text =
    mode === 'Normal' || mode === 'ReducedMode'
      ? t(
          'This program is not complete. Please complete the highlighted program nodes and try running this program again.',
        )
      : t('Robot safety mode is %1. Please confirm and retry!', t(mode))
  toast(text, 'warning', 5000, 'bottom')
  return false
}
