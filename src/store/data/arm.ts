import type { RobotModeType, RuntimeState, SafetyModeType } from '@/shared/robot/constants'
import type { ControllerMessage } from '@/shared/wire/messages'
import { key } from '../key'

/** What the arm reports. In SI units, unless another is named. */
export const arm = {
  runStatusNow: key<RuntimeState>('Stopped', 'Stopped'),
  robotStatusNow: key<RobotModeType>('NoController', 'NoController'),
  safetyModeTypeNow: key<SafetyModeType>('Undefined', 'Undefined'),
  CURRENT_JOINT_POSITIONS: key<number[]>([], []),
  CURRENT_TCP_POSE: key<number[]>([], []),
  runLineNumberNow: key(-1, -1),
  recPlayProgress: key(0),
  actual_payload: key([0]), // its first value is the mass
  controlMessage: key<ControllerMessage[]>([]),

  joint_temperatures: key([0, 0, 0, 0, 0, 0]),
  joint_mode: key(Array<string>(6).fill('Poweroff')),
  actual_joint_voltage: key([0, 0, 0, 0, 0, 0]),
  actual_main_voltage: key(0),
  actual_robot_voltage: key(0),
  robotActualCurrent: key<number[]>([], []),
  actual_robot_current: key(0),
  masterboard_temperature: key(0),
  controlbox_humidity: key(0),
  collision_level: key(-1),
  isNormalType: key(true, true), // false in simulation
  target_speed_fraction: key(100), // %
  actual_TCP_speed: key(0), // mm/s

  hasJointTorqueSensor: key(false),
  joint_torque_sensor: key([0, 0, 0, 0, 0, 0]), // measured
  joint_torque: key([0, 0, 0, 0, 0, 0]), // as the model has them
}
