import { toast } from '@/kit/toast'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { resultText } from '@/texts/sdk-errors'
import { poseForController, poseFromController, type Waypoint } from './waypoint'

// Joints and pose of a waypoint are kept in step. Nothing is given when they can't be: the operator was told why.

const activeTool = () => getRobotProxy().getRobotConfig().getTcpOffset()
const algorithm = () => getRobotProxy().getRobotAlgorithm()

export const withJoints = (waypoint: Waypoint, joint: Joints) =>
  solved('forwardKinematics', async () => {
    const [tool, [pose, code]] = await Promise.all([
      activeTool(),
      algorithm().forwardKinematics(joint),
    ])
    return code || { ...waypoint, joint, pose: poseFromController(waypoint, tool, pose) }
  })

export const withPose = (waypoint: Waypoint, pose: Pose) =>
  solved('inverseKinematics', async () => {
    const near = await getRobotProxy().getRobotState().getJointPositions()
    const wanted = poseForController({ ...waypoint, pose }, await activeTool())
    const [joint, code] = await algorithm().inverseKinematics(near, wanted)
    return code || { ...waypoint, joint, pose }
  })

async function solved(operation: string, solve: () => Promise<Waypoint | Code>) {
  try {
    const outcome = await solve()
    if (typeof outcome !== 'number') return outcome
    toast(resultText(outcome, operation), 'error', 5000)
  } catch (error) {
    toast(`${operation}: ${(error as Error).message}`, 'error', 5000)
  }
  return undefined
}
