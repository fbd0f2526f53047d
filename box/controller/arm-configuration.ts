import { armKinematics } from '@/shared/geometry/kinematics'
import { robotDefault, type RobotConfiguration } from '@/shared/robot/robot-default'

const { a, d, alpha } = armKinematics

/** What this arm is: a shape of its own, with the usual limits. */
export const armConfiguration: RobotConfiguration = {
  ...robotDefault,
  // Turned so far that who stands in front sees all of the arm.
  Geometry: { ...robotDefault.Geometry, q_home: [0.96, ...robotDefault.Geometry.q_home.slice(1)] },
  DH: { ...robotDefault.DH, a, d, alpha, joint_direction: [1, 1, 1, 1, 1, 1] },
}
