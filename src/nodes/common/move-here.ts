import { getRobotProxy } from '@/link/sdk/sdk'
import type { MovePageRequest } from '@/shared/robot/move-request'
import type { Waypoint } from '@/shared/wire/programs'
import type { Joints } from '@/shared/wire/robot'

// Targets for the Move screen. Each pose goes with its own tool, or the screen would solve it for the default one.

export type MoveType = 'move' | 'moveLine'

export async function targetWithJoints(joints: Joints): Promise<MovePageRequest> {
  const [[targetPose, code], targetTCPOffset] = await Promise.all([
    getRobotProxy().getRobotAlgorithm().forwardKinematics(joints),
    getRobotProxy().getRobotConfig().getTcpOffset(),
  ])
  if (code) throw new Error(`There is no pose for the joints ${joints}: ${code}`)
  return { targetPose, targetJointPositions: joints, targetTCPOffset }
}

type Place = Pick<Waypoint, 'pose' | 'position' | 'tcpOffset'>

export const taughtTarget = ({ pose, position, tcpOffset }: Place): MovePageRequest => ({
  targetPose: pose,
  targetJointPositions: position,
  targetTCPOffset: tcpOffset?.length ? tcpOffset : [0, 0, 0, 0, 0, 0],
})

export const axesOf = ({ moveType, extAxisGroup, extAxisPose }: Waypoint): MovePageRequest =>
  moveType
    ? {
        waypointMoveType: moveType,
        externalAxisGroupId: extAxisGroup?.id || undefined,
        externalAxisGroupName: extAxisGroup?.name || undefined,
        targetExternalAxisPositions: extAxisPose?.length ? extAxisPose : undefined,
      }
    : {}
