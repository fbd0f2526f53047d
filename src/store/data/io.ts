import type { ActionTable } from '@/shared/robot/io-actions'
import type { Topics } from '@/shared/wire/topics'
import { key, live } from '../key'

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

type IoData = { [Topic in (typeof IO_TOPICS)[number]]: Topics[Topic] | null }

interface IoAssignment {
  value: boolean
  ioNum: number
}

export const io = {
  ...live({
    ioData: key(Object.fromEntries(IO_TOPICS.map((topic) => [topic, null])) as IoData),
    refreshIOData: key(false), // an output was written: take the next report even if it is the same
  }),

  ioOperationalMode: key<IoAssignment>({ value: false, ioNum: -1 }, { value: false, ioNum: -1 }),
  StandardInputAction: key<ActionTable>({}, {}),
  StandardOutputAction: key<ActionTable>({}, {}),
  SafetyInputAction: key<ActionTable>({}, {}),
  SafetyOutputAction: key<ActionTable>({}, {}),

  sensorInnerOnoff: key(false, false), // a built-in force sensor
  sensorInnerConnection: key<0 | 1>(0, 0),
  innerForceAxis: key(0, 0),
  sensor485Onoff: key(false, false), // a force sensor on the tool's RS485 port
  sensorRs485Connection: key<0 | 1>(0, 0),
  sensorRecordingStatus: key(false),
  icmIsConnected: key(false),
}
