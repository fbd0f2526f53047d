/*
 * Holds the latest I/O values beside the actions assigned to inputs and outputs and the state of
 * the force sensors. The topic list drives both the type and the starting value of `ioData`, so a
 * topic added there gets its slot in both.
 */
import type { ActionTable } from '@/shared/robot/io-actions'
import type { Topics } from '@/shared/wire/topics'
import { lasting, live, ofBox, ofLink } from '../key'

/**
 * `as const` keeps the literal names that `IoData` is built from, and `satisfies` rejects a name
 * that the wire's topics don't have.
 */
export const IO_TOPICS = [
  'standard_digital_input_bits',
  'tool_digital_input_bits',
  'configurable_digital_input_bits',
  'link_digital_input_bits',
  'standard_digital_output_bits',
  'tool_digital_output_bits',
  'configurable_digital_output_bits',
  'link_digital_output_bits',
  'standard_analog_input_values',
  'tool_analog_input_values',
  'standard_analog_output_values',
  'tool_analog_output_values',
  'modbus_signals',
  'modbus_signals_errors',
  'handle_status',
] as const satisfies (keyof Topics)[]

/**
 * A topic is null until a value is stored for it, so readers must allow for that.
 */
type IoData = { [Topic in (typeof IO_TOPICS)[number]]: Topics[Topic] | null }

interface IoAssignment {
  value: boolean
  ioNum: number
}

export const io = {
  ...live({
    ioData: ofLink(Object.fromEntries(IO_TOPICS.map((topic) => [topic, null])) as IoData),
    refreshIOData: lasting(false), // an output was written: take the next report even if it is the same
  }),

  ioOperationalMode: ofBox<IoAssignment>({ value: false, ioNum: -1 }),
  StandardInputAction: ofBox<ActionTable>({}),
  StandardOutputAction: ofBox<ActionTable>({}),
  SafetyInputAction: ofBox<ActionTable>({}),
  SafetyOutputAction: ofBox<ActionTable>({}),

  sensorInnerOnoff: ofBox(false), // a built-in force sensor
  sensorInnerConnection: ofBox<0 | 1>(0),
  innerForceAxis: ofBox(0),
  sensor485Onoff: ofBox(false), // a force sensor on the tool's RS485 port
  sensorRs485Connection: ofBox<0 | 1>(0),
  sensorRecordingStatus: lasting(false),
  icmIsConnected: ofLink(false),
}
