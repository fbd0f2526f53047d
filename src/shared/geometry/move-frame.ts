import { frameOf, rotated } from './frame'
import { pose_inverse, pose_trans } from './pose'
import type { Pose } from '../wire/robot'

// An operator moves the arm in a frame of his choice. Here it is the pose of that frame in the base: that of the view,
// the tool's own, a feature's, or all zeros for the base itself. A pose typed in it is `pose_trans(frame, typed)`.

export const AXIS_NAMES = ['X', 'Y', 'Z', 'RX', 'RY', 'RZ'] as const
/** The place of its name. */
export type MoveAxis = 0 | 1 | 2 | 3 | 4 | 5

/** A pose of the base as the frame sees it. */
export const seenFrom = (frame: Pose, pose: Pose) => pose_trans(pose_inverse(frame), pose)

/** What a turn leaves of a number, such as 1e-17, is nothing. */
const clean = (value: number) => Math.round(value * 1e12) / 1e12 || 0

/** Speeds along and about the axes of the base that move the arm along or about one axis of the frame. */
export function jogSpeeds(frame: Pose, axis: MoveAxis, speed: number) {
  const along = [0, 0, 0].with(axis % 3, speed)
  const turned = rotated(frameOf(frame).rotation, along).map(clean)
  return axis < 3 ? [...turned, 0, 0, 0] : [0, 0, 0, ...turned]
}

/** Where the tool stands after a step along one axis of the frame, or after a turn about it on the spot. */
export function stepped(frame: Pose, tool: Pose, axis: MoveAxis, size: number): Pose {
  const turn = [0, 0, 0, ...frame.slice(3)]
  const step = [0, 0, 0, 0, 0, 0].with(axis, size)
  const target = pose_trans(turn, pose_trans(step, seenFrom(turn, tool)))
  return axis < 3 ? target : [...tool.slice(0, 3), ...target.slice(3)]
}
