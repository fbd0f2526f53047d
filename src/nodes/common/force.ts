import type { RobotConfiguration } from '@/shared/robot/robot-default'

/** The greatest force that a node may ask for, in N, and torque, in N·m. */
export const forceBound = ({ Payload }: Pick<RobotConfiguration, 'Payload'>) =>
  1.2 * Payload.mass * 9.8 * 4
