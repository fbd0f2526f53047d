import { armKinematics } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'

export interface MeasuredPoint {
  joints: Joints
  /** Only a point that was taught has a picture. */
  picture?: string
  /** The arm has been there. */
  isConfirmed: boolean
}

export const POSES = [
  {
    label: 'Pose 1',
    notes: ['Tool flange X-axis upward', 'Tool flange Z-axis forward'],
    joints: [0, -0.15843, 2.10682, 2.28952, 1.45994, 1.5708],
  },
  {
    label: 'Pose 2',
    notes: ['Tool flange X-axis downward', 'Tool flange Z-axis turning to one side'],
    joints: [0.52334, -0.40379, 1.77627, 0.54234, -0.10839, 0],
  },
  {
    label: 'Pose 3',
    notes: ['Tool flange Z-axis downward'],
    joints: [1.04667, -0.35064, 1.65411, -2.70216, -1.55018, 1.57],
  },
] as const

export const recommendedPoint = (index: number, robotDof: number): MeasuredPoint => ({
  joints: [...POSES[index].joints, ...(robotDof === 7 ? [0] : [])],
  isConfirmed: false,
})

/** The posture of an example's picture. Its notes count the last joint from the flange's X axis, the drawn arm doesn't. */
export function exampleOf(index: number) {
  const joints: readonly number[] = POSES[index].joints
  return joints.with(5, joints[5] - armKinematics.theta[5])
}
