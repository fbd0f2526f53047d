import { solved } from '@/link/motion/solve'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { Handled } from '@/shared/waiting/handled'
import type { Waypoint } from '@/shared/wire/programs'
import type { Joints } from '@/shared/wire/robot'

// Targets for the Move screen. Each pose goes with its own tool, or the screen would solve it for the default one.

export type MoveType = 'move' | 'moveLine'

/** Rejects where the controller doesn't give the pose. */
export async function targetWithJoints(joints: Joints): Promise<MovePageRequest> {
  const target = await solved('forwardKinematics', async () => {
    const [[targetPose, code], targetTCPOffset] = await Promise.all([
      getRobotProxy().getRobotAlgorithm().forwardKinematics(joints),
      getRobotProxy().getRobotConfig().getTcpOffset(),
    ])
    return code || { targetPose, targetJointPositions: joints, targetTCPOffset }
  })
  if (!target) throw new Handled(`There is no pose for the joints ${joints}`)
  return target
}

type Place = Pick<Waypoint, 'pose' | 'position' | 'tcpOffset'>

export const taughtTarget = ({ pose, position, tcpOffset }: Place): MovePageRequest => ({
  targetPose: pose,
  targetJointPositions: position,
  targetTCPOffset: tcpOffset?.length ? tcpOffset : [0, 0, 0, 0, 0, 0],
})

/** What a waypoint moves: the arm, external axes, or both. Who teaches it again asks for the same. */
export const movedBy = ({ moveType, extAxisGroup }: Waypoint): MovePageRequest =>
  moveType
    ? {
        waypointMoveType: moveType,
        externalAxisGroupId: extAxisGroup?.id || undefined,
        externalAxisGroupName: extAxisGroup?.name || undefined,
      }
    : {}

/** And where to. */
export const axesOf = (waypoint: Waypoint): MovePageRequest => ({
  ...movedBy(waypoint),
  targetExternalAxisPositions:
    waypoint.moveType && waypoint.extAxisPose?.length ? waypoint.extAxisPose : undefined,
})
