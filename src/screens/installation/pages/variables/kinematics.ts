import { solved } from '@/link/motion/solve'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { Joints, Pose } from '@/shared/wire/robot'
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
