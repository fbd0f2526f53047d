import { seenFrom } from '@/shared/geometry/move-frame'
import { pose_trans } from '@/shared/geometry/pose'
import { parseScriptTable, toScriptTable } from '@/shared/program/lua'
import type { MovePageAnswer } from '@/shared/robot/move-request'
import type { Feature } from '@/shared/wire/installation'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { InstallationVariable } from '@/shared/wire/variables'

/** The value of a Waypoint variable. */
export type Waypoint = {
  /** The pose of the tool centre point, in the feature. */
  pose: Pose
  joint: Joints
  tcpOffset: Pose
  /** Where the feature was when the value was written. */
  feature: Pose
  featureId?: string
}

const ZERO: Pose = [0, 0, 0, 0, 0, 0]
const orZero = (pose: unknown) => (Array.isArray(pose) && pose.length === 6 ? [...pose] : ZERO)

export const zeroWaypoint = (jointCount: number) =>
  toScriptTable({ pose: ZERO, joint: Array(jointCount).fill(0), tcpOffset: ZERO, feature: ZERO })

/** Nothing when the variable's value is no waypoint. */
export function waypointOf(variable: InstallationVariable): Waypoint | undefined {
  const { pose, joint, tcpOffset, feature, featureId } = parseScriptTable(variable.value)
  if (!Array.isArray(pose) || pose.length !== 6 || !Array.isArray(joint)) return undefined
  return {
    pose,
    joint,
    tcpOffset: orZero(tcpOffset),
    feature: orZero(feature),
    featureId: (typeof featureId === 'string' && featureId) || variable.featureId || undefined,
  }
}

/** What the Move screen has brought back. Its feature is placed by `withFeature`. */
export function taughtWaypoint(answer?: MovePageAnswer, before?: Waypoint): Waypoint | undefined {
  const { changePose: pose, changeJointPositions: joint, changeTcpOffset } = answer ?? {}
  if (!pose?.length || !joint?.length) return undefined
  // A frame that is named and has no id is the base.
  const featureId = answer!.changeFeatureName ? answer!.changeFeatureId : before?.featureId
  const feature = before && before.featureId === featureId ? before.feature : ZERO
  return { pose, joint, tcpOffset: orZero(changeTcpOffset), feature, featureId }
}

/** Places the feature where it is now. One that is gone stays where it was. */
export const withFeature = (waypoint: Waypoint, features: readonly Feature[]): Waypoint => ({
  ...waypoint,
  feature: features.find(({ id }) => id === waypoint.featureId)?.pose ?? waypoint.feature,
})

// The controller's kinematics speak of its active tool in the base, a waypoint of its own tool in its feature.

export const poseForController = ({ pose, feature, tcpOffset }: Waypoint, activeTool: Pose) =>
  pose_trans(pose_trans(feature, pose), seenFrom(tcpOffset, activeTool))

export const poseFromController = (
  { feature, tcpOffset }: Waypoint,
  activeTool: Pose,
  pose: Pose,
) => seenFrom(feature, pose_trans(pose, seenFrom(activeTool, tcpOffset)))
