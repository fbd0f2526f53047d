import { Handled } from '@/shared/waiting/handled'
import type { Joints, Pose } from '@/shared/wire/robot'
import { getRobotProxy } from '../sdk/sdk'
import { nextInTime } from '../sdk/topics'
import { solved } from './solve'

export interface Place {
  joints: Joints
  /** Of the tool, in the base. */
  pose: Pose
  /** Of the external axes, in the controller's order. */
  axes: number[]
}

const robot = () => getRobotProxy().getRobotState()

async function told<Answer>(operation: string, ask: () => Promise<Answer>) {
  const answer = await solved(operation, ask)
  if (!answer) throw new Handled(`No answer to ${operation}`)
  return answer
}

/**
 * Where the arm stands now. Who stores a place, compares with it or drives from it asks here: the store only tells where
 * the arm was. Rejects without an answer, and the operator was told.
 */
export async function askPlace({ withAxes = false } = {}): Promise<Place & { isSteady: boolean }> {
  const arm = await told('getTcpPose', async () => {
    const [joints, pose, isSteady] = await Promise.all([
      robot().getJointPositions(),
      robot().getTcpPose(),
      robot().isSteady(),
    ])
    return { joints, pose, isSteady }
  })
  // The controller can't be asked for these: it only reports them.
  const axes = withAxes
    ? await told('axis_actual_positions', () => nextInTime('axis_actual_positions'))
    : []
  return { ...arm, axes }
}
