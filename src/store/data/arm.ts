import type { RobotModeType, RuntimeState, SafetyModeType } from '@/shared/robot/constants'
import type { ControllerMessage } from '@/shared/wire/messages'
import { lasting, live, ofBox, ofLink } from '../key'

/** What the arm reports. In SI units, unless another is named. */
export const arm = live({
  // None of these has a value that means "unknown". Their first one would be a lie: a program may well run on.
  runStatusNow: ofBox<RuntimeState>('Stopped'),
  CURRENT_JOINT_POSITIONS: ofBox<number[]>([]),
  CURRENT_TCP_POSE: ofBox<number[]>([]),
  runLineNumberNow: ofBox(-1),
  actual_payload: ofBox<number[]>([]), // its first value is the mass
  collision_level: ofBox(-1),
  isNormalType: ofBox(true), // false in simulation
  target_speed_fraction: ofBox(100), // %

  robotStatusNow: ofLink<RobotModeType>('NoController'),
  safetyModeTypeNow: ofLink<SafetyModeType>('Undefined'),
  recPlayProgress: ofLink(0),
  controlMessage: ofLink<ControllerMessage[]>([]),

  joint_temperatures: ofLink([0, 0, 0, 0, 0, 0]),
  joint_mode: ofLink(Array<string>(6).fill('Poweroff')),
  actual_joint_voltage: ofLink([0, 0, 0, 0, 0, 0]),
  actual_main_voltage: ofLink(0),
  actual_robot_voltage: ofLink(0),
  robotActualCurrent: ofLink<number[]>([]),
  actual_robot_current: ofLink(0),
  masterboard_temperature: ofLink(0),
  controlbox_humidity: ofLink(0),
  actual_TCP_speed: ofLink(0), // mm/s

  hasJointTorqueSensor: lasting(false),
  joint_torque_sensor: ofLink([0, 0, 0, 0, 0, 0]), // measured
  joint_torque: ofLink([0, 0, 0, 0, 0, 0]), // as the model has them
})
