import answerForms from 'virtual:forms/robot'
import topicForms from 'virtual:forms/topics'
import { anything, flag, number, numbers, text, word } from '@/shared/wire/shape'
import type { Shape } from '@/shared/wire/shape'
import type { ProgramEvents, Topics } from '@/shared/wire/topics'
import { isFit, withoutMisfits } from '../fit'
import { asNumber, inForm, isNothing, lacksRecord } from '../form'

export type Heard = Topics & ProgramEvents

const bits = (value: unknown): value is string => text(value) && /^\d+$/.test(value)
const beginsWith =
  <List>(first: (value: unknown) => boolean) =>
  (value: unknown): value is List =>
    Array.isArray(value) && first(value[0])

const topicShapes: { [Name in keyof Heard]: Shape<Heard[Name]> } = {
  message: [{ code: number, level: word }],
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

/** Brings the value of a delivery into the page's form. Nothing when it can't be used. */
export function readTopic(name: keyof Heard, told: unknown) {
  if (lacksRecord(topicForms, name, told)) return undefined
  const shape = topicShapes[name] as Shape<unknown>
  const value = withoutMisfits(name, inForm(topicForms, name, told), shape)
  return isFit(name, value, shape) ? value : undefined
}

/** What the arm may be sent to stands before its code, unless there is none. */
const solution =
  (least: number) =>
  (value: unknown): value is unknown[] =>
    Array.isArray(value) && (!!value[1] || numbers(least)(value[0]))

/** The answers that the connection stores or the arm goes to, by the last name of their chain. */
const answerShapes: Record<string, Shape<any> | undefined> = {
  forwardKinematics: solution(6),
  inverseKinematics: solution(1),
  inverseToolKinematics: solution(1),
  getInterfaceVersionCode: number,
  getControlSystemTime: number,
  getRobotNames: [text],
  modbusGetSignalNames: [text],
  isFreedriveEnabled: flag,
  getOperationalMode: word,
  getSlowDownLevel: number,
  getSlowDownFraction: number,
  getMasterBoardFirmwareVersion: number,
  getSafetyParametersCheckSum: number,
}

/** The same for the answer to a chain of calls. One that can't be used is a failure, as is no list where one is due. */
export function readAnswer(name: string, told: unknown) {
  const form = answerForms.forms[name]
  const isList = /^[[(]/.test(form ?? '')
  const isReadable = form ? isList === Array.isArray(told) : typeof told === 'string'
  const answer = !isReadable ? told : form ? inForm(answerForms, name, told) : asNumber(told)
  const shape = answerShapes[name]
  // That isn't "no", nor 0.
  const isMissing = shape ? isNothing(told) : lacksRecord(answerForms, name, told)
  if (!isMissing && isFit(name, answer, shape ?? anything)) return answer
  throw new Error(`Malformed answer to ${name}`)
}
