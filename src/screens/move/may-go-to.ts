import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { jointLimits, limitsOf } from '@/link/installation/joint-limits'
import { solve } from '@/link/motion/solve'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { state } from '@/store'
import { t } from '@/texts'
import type { Target } from './target'

const failed = (text: string) => {
  void tell(text, { title: t('Error'), type: 'error' })
  return false
}

/** Whether the joints stay within the limits in force. The operator is told why not: `shown` is how he sees the target. */
export async function mayGoTo({ joints, pose }: Target, shown: string[]) {
  const solving = pose && solve(pose)
  solving?.catch(() => {}) // heard of below
  const limits = await jointLimits.read()
  const { safetyModeTypeNow: mode } = state.data
  if (mode !== 'Normal' && mode !== 'ReducedMode')
    return failed(`${t('Wrong safety mode')}:${t(mode)}`)

  const posture = solving ? await solvedOrTold(solving) : joints
  if (!posture) return false
  const { min, max } = limitsOf(limits, mode === 'ReducedMode')
  if (posture.length !== min.length) return failed(t('Target joint position is not reasonable'))
  if (posture.every((angle, joint) => angle >= min[joint] && angle <= max[joint])) return true
  const values = `{${shown.map(Number).join(', ')}}`
  return failed(
    pose
      ? t('Target pose %1 out of reach.', values)
      : t('Target joint positions %1 out of reach.', values),
  )
}

async function solvedOrTold(solving: ReturnType<typeof solve>) {
  try {
    const [joints, code] = await solving
    if (!code) return joints
    const text = sdkErrorText(code)
    if (text) toast(t(text), 'error', 5000)
    else failed(t('Target pose inverse calculation failed.'))
  } catch (error) {
    writeLog(`Inverse kinematics: ${error}`, { level: 'WARN' })
    failed(t('Target pose inverse calculation error.'))
  }
  return undefined
}
