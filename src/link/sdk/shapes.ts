import type { ControllerMessage } from '@/shared/wire/messages'
import { anything, flag, number, numbers, optional, text, word } from '@/shared/wire/shape'
import type { Shape } from '@/shared/wire/shape'
import type { ProgramEvents, Topics } from '@/shared/wire/topics'
import { isFit } from '../fit'

export type Heard = Topics & ProgramEvents
type Value = Exclude<keyof Heard, 'message'>

const bits = (value: unknown): value is string => text(value) && /^\d+$/.test(value)
const beginsWith =
  <List>(first: (value: unknown) => boolean) =>
  (value: unknown): value is List =>
    Array.isArray(value) && first(value[0])

const topicShapes: { [Name in Value]: Shape<Heard[Name]> } = {
  runtime_state: word,
  robot_mode: word,
  safety_mode: word,
  actual_q: numbers(1),
  actual_TCP_pose: numbers(6),
  actual_TCP_speed: numbers(3),
  target_speed_fraction: number,
  line_number: number,
  motion_progress: number,
  actual_payload: beginsWith(number),
  joint_temperatures: [number],
  joint_mode: [text],
  actual_joint_voltage: [number],
  actual_main_voltage: number,
  actual_robot_voltage: number,
  actual_current: [number],
  masterboard_temperature: number,
  controlbox_humidity: number,
  actual_robot_current: number,
  collision_level: number,
  is_simulation_enabled: flag,
  standard_digital_input_bits: bits,
  tool_digital_input_bits: bits,
  configurable_digital_input_bits: bits,
  link_digital_input_bits: bits,
  standard_digital_output_bits: bits,
  tool_digital_output_bits: bits,
  configurable_digital_output_bits: bits,
  link_digital_output_bits: bits,
  standard_analog_input_values: [number],
  tool_analog_input_values: [number],
  standard_analog_output_values: [number],
  tool_analog_output_values: [number],
  modbus_signals: [number],
  modbus_signals_errors: [number],
  gripper_status: [{ name: text, status_code: number }],
  eip_input_int16_registers320_to_351: [number],
  eip_input_int16_registers352_to_383: [number],
  enc_tick_count: numbers(1),
  handle_status: number,
  handle_dev_state: text,
  axis_actual_positions: [number],
  joint_torque_sensor: numbers(1),
  joint_torque: numbers(1),
  actual_TCP_force_sensor: [number],
  actual_TCP_force: [number],
  ProgramScriptVariableChangeTopic: beginsWith(text),
  ProgramScriptErrorTopic: { data: text, traceback: text },
}

/** A controller may give a number or a flag where the others give its text. */
const argument = (value: unknown) => text(value) || number(value) || flag(value)
type SentMessage = Omit<ControllerMessage, 'args'> & { args: (string | number | boolean)[] }
const message: Shape<SentMessage> = { code: number, level: word, source: text, args: [argument] }

/** A message that is malformed keeps nothing from the others of its batch. */
function readMessages(batch: unknown): ControllerMessage[] | undefined {
  if (!isFit<unknown[]>('messages', batch, [anything])) return undefined
  return batch
    .filter((sent) => isFit<SentMessage>('message', sent, message))
    .map((sent) => ({ ...sent, args: sent.args.map(String) }))
}

/** The value of a delivery, or nothing when it can't be used. */
export function readTopic(name: keyof Heard, value: unknown) {
  if (name === 'message') return readMessages(value)
  return isFit(name, value, topicShapes[name] as Shape<unknown>) ? value : undefined
}

/** The answers that the connection stores, by the last name of their chain. */
export const answerShapes = new Map(
  Object.entries({
    getInterfaceVersionCode: number,
    getControlSystemTime: number,
    getRobotNames: [text],
    modbusGetSignalNames: [text],
    getControlBoxType: text,
    getRobotType: text,
    getRobotSubType: optional<string>(text),
    isFreedriveEnabled: flag,
    getSlowDownLevel: number,
    getSlowDownFraction: number,
    getMasterBoardFirmwareVersion: number,
    getSafetyParametersCheckSum: number,
  }) as [string, Shape<unknown>][],
)
