/*
 * Joins the parts of the signals subject: its table, its settings in the installation, its topics,
 * switches, routes and SDK calls. The pins and the registers are the sources that it adds to the
 * table, and the lists, names and switches read them back from there. The topics take their values
 * straight from the controller's `io` instead. While inputs are stirred, telling an input topic
 * first changes the inputs of its kind.
 */
import { builtInActions } from '@/shared/robot/io-actions'
import type { IoKind, Wiring } from '@/shared/wire/io'
import type { Box } from '../../box'
import { subject, type TopicSources } from '../../subject'
import { channels } from './channels'
import { lists } from './lists'
import { outputCalls } from './outputs'
import { pins, terminalsOf, type PinGroup } from './pins'
import { registers } from './registers'
import { setup } from './setup'
import { changeInputs } from './change-inputs'
import { Signals, type Side, type SignalSetting, type SignalSource } from './table'

declare module '../../subject' {
  interface Subject {
    /** The subject's inputs and outputs as they are now. */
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
  interface LastingState {
    terminals: { wiring: Wiring; areInputsStirred: boolean }
  }
  interface Hooks {
    /**
     * Sent once the installation holds the new name, and not when a change leaves the name as it
     * was.
     */
    signalRenamed(from: string, to: string): void
    /** At once, so that no short pulse is missed. */
    inputSet(): void
  }
  interface Switches {
    /**
     * It throws a refusal when no input has the name or pin, or when the input can't have the
     * value.
     */
    setInput(name: string, value: number | boolean): void
    /** On and off are 1 and 0. */
    getSignal(name: string): number
    /** A page reads it when it shows the I/O. */
    setWiring(wiring: Wiring): void
    /** Every input without a function changes at each delivery. */
    stirInputs(isOn: boolean): void
  }
}

const { inputActions, outputActions } = builtInActions

/** A signal of each kind, on pins that the examples leave free. */
const FACTORY: Record<string, Partial<SignalSetting>> = {
  DI13: { name: 'Workpiece_ready' },
  DI14: { inputAction: Number(inputActions.PopupDismiss) },
  DO11: { outputAction: Number(outputActions.RobotOperable) },
  DO13: { enableStatus: 1 },
  DO14: { enableStatus: 2 },
}

/**
 * A group counts as present on a side as soon as it has one pin there.
 */
const presence = (pins: Record<Side, unknown[]>) => ({
  input: pins.input.length > 0,
  output: pins.output.length > 0,
})

function topics(box: Box): TopicSources {
  const { io, terminals } = box
  // The result is a function, so the bits are read at each delivery. They travel as a decimal
  // string: with only pin 2 on, it is "4".
  const bits = (group: PinGroup, side: Side) => () => `${io.bits(group, side)}`
  // Wraps the reading of an input topic, so that stirring happens as part of the delivery.
  const inputs =
    <Value>(kind: IoKind, tell: () => Value) =>
    () => {
      // The change comes before the reading, so this delivery already carries it. Only the topic's
      // own kind changes, so each input topic moves its inputs at its own pace.
      if (terminals.areInputsStirred) changeInputs(box, kind)
      return tell()
    }
  return {
    standard_digital_input_bits: inputs('digitalInput', bits('standard', 'input')),
    tool_digital_input_bits: inputs('toolDigitalInput', bits('tool', 'input')),
    configurable_digital_input_bits: inputs('safetyInput', bits('configurable', 'input')),
    link_digital_input_bits: inputs('linkInput', bits('link', 'input')),
    standard_digital_output_bits: bits('standard', 'output'),
    tool_digital_output_bits: bits('tool', 'output'),
    configurable_digital_output_bits: bits('configurable', 'output'),
    link_digital_output_bits: bits('link', 'output'),
    standard_analog_input_values: inputs('analogInput', () => io.analog.standard.input),
    tool_analog_input_values: inputs('toolAnalogInput', () => io.analog.tool.input),
    // Outputs are told as they are, without `inputs`, since stirring must not touch them.
    standard_analog_output_values: () => io.analog.standard.output,
    tool_analog_output_values: () => io.analog.tool.output,
  }
}

export default subject({
  installation: { signals: FACTORY },
  // Derived from the same terminals as the pins, so the two can't disagree. Analog inputs and
  // outputs share one list of ranges, hence the same list for both sides. With an empty list, both
  // flags are false.
  capabilities(options) {
    const { standard, configurable, link, analog } = terminalsOf(options)
    return {
      hasSafetyIo: presence(configurable),
      hasStandardDigitalIo: presence(standard),
      hasStandardAnalogIo: presence({ input: analog, output: analog }),
      hasLinkDigitalIo: presence(link),
    }
  },
  lasting: () => ({ terminals: { wiring: 'NPN', areInputsStirred: false } }),
  // `Signals` only keeps the box here and builds its table when it is first read. The map can
  // start empty because a register without a value reads as 0.
  live: (box) => ({ signals: new Signals(box), registerValues: new Map() }),
  // This order is the order in the table, and so in the lists made from it.
  signals: (box) => [...pins(box), ...registers(box)],
  // The names are collected at each call, so a renamed signal appears under its new name.
  names({ signals }) {
    const namesOf = (...sides: Side[]) =>
      signals.all.filter(({ side }) => sides.includes(side)).map(({ name }) => name)
    return {
      signal: () => namesOf('input', 'output'),
      input: () => namesOf('input'),
      output: () => namesOf('output'),
    }
  },
  switches: ({ signals, terminals }) => ({
    setInput: (name, value) => signals.set(name, 'input', value),
    // No side is given, so where an input and an output share a name, the one that comes first in
    // the table answers.
    getSignal: (name) => signals.named(name).read(),
    setWiring: (wiring) => void (terminals.wiring = wiring),
    stirInputs: (isOn) => void (terminals.areInputsStirred = isOn),
  }),
  // The objects are merged by path. A path that two of them had would be answered by the later
  // one.
  routes: (box) => ({ ...lists(box), ...setup(box), ...channels(box) }),
  sdk: outputCalls,
  since: {
    ioSignalTypes: ['/api/installation/general/io/query-list-for-keyboard'],
  },
  topics,
})
