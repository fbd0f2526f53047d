import type { Box } from '../../box'
import { subject } from '../../subject'
import { lists } from './lists'
import { outputCalls } from './outputs'
import { pins } from './pins'
import { registers } from './registers'
import { setup } from './setup'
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
    /** What the general-purpose registers hold, by their pins. */
    registerValues: Map<string, number>
  }
  interface Hooks {
    signalRenamed(from: string, to: string): void
    /** At once, so that no short pulse is missed. */
    inputSet(): void
  }
  interface Switches {
    setInput(name: string, value: number | boolean): void
    /** On and off are 1 and 0. */
    getSignal(name: string): number
  }
}

export default subject({
  installation: { signals: {} },
  live: (box) => ({ signals: new Signals(box), registerValues: new Map() }),
  signals: (box) => [...pins(box), ...registers(box)],
  names: ({ signals }) => ({ signal: () => signals.all.map(({ name }) => name) }),
  switches: ({ signals }) => ({
    setInput: (name, value) => signals.set(name, 'input', value),
    getSignal: (name) => signals.named(name).read(),
  }),
  routes: (box) => ({ ...lists(box), ...setup(box) }),
  sdk: outputCalls,
  since: {
    ioSignalTypes: ['/api/installation/general/io/query-list-for-keyboard'],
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
    handle_status: () => 0,
  }),
})
