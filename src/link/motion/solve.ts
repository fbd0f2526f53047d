import { toast } from '@/kit/toast'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { resultText } from '@/texts/sdk-errors'
import { whileHeard } from '../sdk/heard'
import { Refused } from '../sdk/refused'
import { getRobotProxy } from '../sdk/sdk'
import { WAITS } from '../waits'

/** The posture nearest to some joints, or about to those of now, in which the tool has a pose. */
export const solve = (pose: Pose, near: readonly number[] = []) =>
  getRobotProxy()
    .getRobotAlgorithm()
    .inverseKinematics([...(near.length ? near : state.data.CURRENT_JOINT_POSITIONS)], pose)

/** What the controller works out, or nothing: the operator was told why it can't. */
export async function solved<Answer>(operation: string, ask: () => Promise<Answer | Code>) {
  try {
    const outcome = await whileHeard(ask(), WAITS.call)
    if (outcome === undefined) throw new Error(`No answer to ${operation}`)
    if (typeof outcome !== 'number') return outcome as Exclude<Answer, Code>
    toast(resultText(outcome, operation), 'error', 5000)
  } catch (error) {
    // A host may give no reason: then it had no answer either.
    if (error instanceof Refused && error.message)
      toast(`${operation}: ${error.message}`, 'error', 5000)
    else toast(t('The control box has not answered in time. Please tap again.'), 'warning', 5000)
  }
  return undefined
}

/** `solve` for a pose that somebody has asked for. Empty: the operator was told why it can't be. */
export async function solveOrExplain(pose: Pose, near: readonly number[]): Promise<Joints> {
  const posture = await solved('inverseKinematics', async () => {
    const [joints, code] = await solve(pose, near)
    return code || joints
  })
  return posture ?? []
}
