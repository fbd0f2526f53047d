import { composed, frameOf, type Frame } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { Mounting } from '@/shared/robot/cameras'
import type { Joints, Pose } from '@/shared/wire/robot'

/** Where a camera is: in the flange, or in the base when it is fixed. It looks along its z axis. */
export interface Mount {
  type: number
  pose: Pose
}

/** The truth, by the kind of mounting. From the home position both see the table below the tool. */
export const TRUE_MOUNTS: Record<number, Mount> = {
  [Mounting.onFlange]: { type: Mounting.onFlange, pose: [0.062, -0.004, 0.021, 0.02, -0.06, 0.03] },
  [Mounting.fixed]: { type: Mounting.fixed, pose: [0.49, 0.48, 0.72, 3.12, 0.03, 0.05] },
}

/** The board's centre, with z towards its viewer: on the table, or for a fixed camera beside the flange. */
const BOARD_ON_TABLE: Pose = [0.45, 0.41, 0, 0, 0, 0]
const BOARD_ON_FLANGE: Pose = [0.13, 0, 0.01, Math.PI, 0, 0]

export const flangeAt = (joints: Joints) => frameOf(forwardKinematics(joints))

/** In the base. */
export const cameraAt = ({ type, pose }: Mount, joints: Joints): Frame =>
  type === Mounting.fixed ? frameOf(pose) : composed(flangeAt(joints), frameOf(pose))

/** In the base. */
export const boardAt = ({ type }: Mount, joints: Joints): Frame =>
  type === Mounting.fixed
    ? composed(flangeAt(joints), frameOf(BOARD_ON_FLANGE))
    : frameOf(BOARD_ON_TABLE)
