import type { RobotModeType, RuntimeState, SafetyModeType } from '../robot/constants'
import type { ControllerMessage } from './messages'

/** What the controller streams: each topic and its value, in SI units. */
export interface Topics {
  message: ControllerMessage[]
  runtime_state: RuntimeState
  robot_mode: RobotModeType
  safety_mode: SafetyModeType
  actual_q: number[]
  actual_TCP_pose: number[]
  actual_TCP_speed: number[]
  target_speed_fraction: number
  line_number: number
  motion_progress: number
  /** The first value is the mass. */
  actual_payload: number[]
  joint_temperatures: number[]
  joint_mode: string[]
  actual_joint_voltage: number[]
  actual_main_voltage: number
  actual_robot_voltage: number
  actual_current: number[]
  masterboard_temperature: number
  controlbox_humidity: number
  actual_robot_current: number
  collision_level: number
  is_simulation_enabled: boolean
  /** Masks have 64 bits: they travel as decimal text. */
  standard_digital_input_bits: string
  tool_digital_input_bits: string
  configurable_digital_input_bits: string
  link_digital_input_bits: string
  standard_digital_output_bits: string
  tool_digital_output_bits: string
  configurable_digital_output_bits: string
  link_digital_output_bits: string
  standard_analog_input_values: number[]
  tool_analog_input_values: number[]
  standard_analog_output_values: number[]
  tool_analog_output_values: number[]
  modbus_signals: number[]
  modbus_signals_errors: number[]
  handle_status: number
  /** See `HandheldState`; a controller may know more. */
  handle_dev_state: string
  axis_actual_positions: number[]
  joint_torque_sensor: number[]
  joint_torque: number[]
}
export type TopicName = keyof Topics

/** Events of the running program, delivered the same way. */
export interface ProgramEvents {
  ProgramScriptVariableChangeTopic: [name: string, type: string, value: unknown]
  ProgramScriptErrorTopic: { data: string; traceback: string }
}

/** What the page sends on the port of the topics. */
export type TopicRequest =
  | { type: 'subscribe'; robotIndex: number; topics: TopicName[]; interval: number }
  | { type: 'unsubscribe'; robotIndex: number; topics: TopicName[] }
  | { type: 'events'; names: (keyof ProgramEvents)[] }

/** A delivery of a topic, in the form in which a host relays it as well. */
export interface TopicDelivery {
  topic: TopicName | keyof ProgramEvents
  params: unknown
}
