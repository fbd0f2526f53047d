import { pose_inverse, pose_trans } from '../shared/pose'
import type { Pose } from '../shared/wire/robot'

interface Poses {
  /** How the eye has turned about the arm. */
  view: Pose
  /** The chosen feature. */
  feature: Pose
  tcp: Pose
  target?: Pose
}

/** A pose in the chosen frame, and what else the screen must know about it. */
export type SeenPose = [pose: Pose, more?: Pose | true]

/** What the view reports of the tool centre point and the target, all of them given in the base. */
export function seenPoses(
  frame: string,
  { view, feature, tcp, target }: Poses,
): { tcp: SeenPose; target?: SeenPose } {
  const from = (origin: Pose, pose: Pose) => pose_trans(pose_inverse(origin), pose)
  switch (frame) {
    case 'View':
      return { tcp: [from(view, tcp)], target: target && [from(view, target)] }
    case 'Base':
      return { tcp: [tcp], target: target && [target] }
    case 'Tool':
      return { tcp: [[0, 0, 0, 0, 0, 0], tcp], target: target && [from(tcp, target), tcp] }
    default:
      return { tcp: [from(feature, tcp), tcp], target: target && [from(feature, target), true] }
  }
}
