import { builtInActions, type ActionTable } from '@/shared/robot/io-actions'
import type { Box } from '../../box'
import { subject } from '../../subject'
import { lists } from './lists'
import { pins } from './pins'
import { Signals, type SignalSetting, type SignalSource } from './table'

declare module '../../subject' {
  interface Subject {
    /** Its inputs and outputs as they are now. */
    signals?: (box: Box) => SignalSource[]
  }
  interface InstallationData {
    /** By their pins, where they differ from a signal that nobody has set up. */
    signals: Record<string, Partial<SignalSetting> | undefined>
  }
  interface LiveState {
    signals: Signals
  }
  interface Hooks {
    signalRenamed(from: string, to: string): void
  }
  interface Switches {
    setInput(name: string, value: number | boolean): void
    /** On and off are 1 and 0. */
    getSignal(name: string): number
  }
}

const actions = (table: ActionTable) =>
  Object.entries(table)
    .filter(([, name]) => typeof name === 'string')
    .map(([number, name]) => ({ actionNum: Number(number), actionName: String(name) }))

export default subject({
  installation: { signals: {} },
  live: (box) => ({ signals: new Signals(box) }),
  signals: pins,
  names: ({ signals }) => ({ signal: () => signals.all.map(({ name }) => name) }),
  switches: ({ signals }) => ({
    setInput: (name, value) => signals.set(name, 'input', value),
    getSignal: (name) => signals.named(name).read(),
  }),
  routes: (box) => ({
    ...lists(box),
    'GET /api/installation/general/io/action-list': () => ({
      inputActions: actions(builtInActions.inputActions),
      outputActions: actions(builtInActions.outputActions),
      safetyInputActions: actions(builtInActions.safetyInputActions),
      safetyOutputActions: actions(builtInActions.safetyOutputActions),
    }),
  }),
  since: {
    ioSignalTypes: ['/api/installation/general/io/query-list-for-keyboard'],
    ioActionList: ['/api/installation/general/io/action-list'],
  },
  topics: ({ io }) => ({
    standard_digital_input_bits: () => `${io.bits('standard', 'input')}`,
    tool_digital_input_bits: () => `${io.bits('tool', 'input')}`,
    configurable_digital_input_bits: () => `${io.bits('configurable', 'input')}`,
    link_digital_input_bits: () => `${io.bits('link', 'input')}`,
    standard_digital_output_bits: () => `${io.bits('standard', 'output')}`,
    tool_digital_output_bits: () => `${io.bits('tool', 'output')}`,
    configurable_digital_output_bits: () => `${io.bits('configurable', 'output')}`,
    link_digital_output_bits: () => `${io.bits('link', 'output')}`,
    standard_analog_input_values: () => io.analog.standard.input,
    tool_analog_input_values: () => io.analog.tool.input,
    standard_analog_output_values: () => io.analog.standard.output,
    tool_analog_output_values: () => io.analog.tool.output,
    modbus_signals: () => [],
    modbus_signals_errors: () => [],
    handle_status: () => 0,
  }),
})
