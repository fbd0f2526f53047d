/*
 * Decides whether a target may be driven to. The limits and, for a pose, its inverse solution are
 * fetched together; then the safety mode, the number of joints and their angles are checked in
 * turn. The first failure gives false, while a press that has ended by then throws instead.
 */
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { jointLimits, limitsOf } from '@/link/installation/joint-limits'
import { solve } from '@/link/motion/solve'
import { sdkErrorText } from '@/shared/messages/error-texts'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import type { Target } from './target'

const failed = (text: string) => {
  void tell(text, { title: t('Error'), type: 'error' })
  return false
}

/**
 * Whether the joints stay within the limits in force. The operator is told why not, unless his press has ended by then:
 * `shown` is how he sees the target.
 */
export async function mayGoTo({ joints, pose }: Target, shown: string[], press: AbortSignal) {
  const [limits, solution] = await Promise.all([jointLimits.read(), pose && solutionOf(pose)])
  press.throwIfAborted()
  const { safetyModeTypeNow: mode } = state.data
  if (mode !== 'Normal' && mode !== 'ReducedMode')
    return failed(`${t('Wrong safety mode')}:${t(mode)}`)

  const posture = pose ? postureOf(solution) : joints
  if (!posture) return false
  const { min, max } = limitsOf(limits, mode === 'ReducedMode')
  // Comes before the range check because `every` accepts an empty list: joints of [] would
  // otherwise pass.
  if (posture.length !== min.length) return failed(t('Target joint position is not reasonable'))
  if (posture.every((angle, joint) => angle >= min[joint] && angle <= max[joint])) return true
  // Number drops trailing zeros: '12.50' is shown as 12.5.
  const values = `{${shown.map(Number).join(', ')}}`
  return failed(
    pose
      ? t('Target pose %1 out of reach.', values)
      : t('Target joint positions %1 out of reach.', values),
  )
}

async function solutionOf(pose: Pose) {
  // Caught here, so that a failed solve becomes a message and not a rejection of mayGoTo.
  try {
    const [joints, code] = await solve(pose)
    return { joints, code }
  } catch (error) {
    writeLog(`Inverse kinematics: ${error}`, { level: 'WARN' })
    return undefined
  }
}

/** Nothing: the operator was told. */
function postureOf(solution: Awaited<ReturnType<typeof solutionOf>>) {
  if (!solution) return void failed(t('Target pose inverse calculation error.'))
  const { joints, code } = solution
  if (!code) return joints
  // A code with a text of its own is told in a toast, any other in a dialog.
  const text = sdkErrorText(code)
  if (text) toast(t(text), 'error', 5000)
  else failed(t('Target pose inverse calculation failed.'))
  return undefined
}
