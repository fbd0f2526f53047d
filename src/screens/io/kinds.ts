/*
 * Ties each kind of I/O to the store field with its live values, the SDK call that sets it, if it
 * has one, and the function that names a channel's action. The labels read the standard actions
 * from the store at each call, so they follow what was last dispatched there. The two safety kinds
 * go through `configurable`, which chooses between the safety name and the standard one.
 */
import {
  standardInputActionInfo,
  standardOutputActionInfo,
  variantOf,
} from '@/shared/robot/io-actions/catalog'
import { safetyInputName, safetyOutputName } from '@/shared/robot/io-actions/safety'
import type { IoChannel, IoKind } from '@/shared/wire/io'
import type { IoControl } from '@/shared/wire/robot'
import { state } from '@/store'

export interface Kind {
  /** The field of `ioData` with the live values. */
  topic: keyof typeof state.data.ioData & `${string}_${'bits' | 'values'}`
  /** Sets a channel. Without one the kind is only shown. */
  call?: keyof IoControl
  /** The English name of what a channel does. */
  label(channel: IoChannel): string
}

const outputInfo = (channel: IoChannel) =>
  standardOutputActionInfo(channel, state.data.StandardOutputAction)

const input = (channel: IoChannel) =>
  standardInputActionInfo(channel, state.data.StandardInputAction).tableName
const output = (channel: IoChannel) => outputInfo(channel).tableName
/**
 * Takes the action's analog name, for instance 'Prog-Stop-Min' for the built-in action 1.
 */
const analogOutput = (channel: IoChannel) => outputInfo(channel).tableAoName

/** A safety function holds over a standard action. */
const configurable =
  (standard: Kind['label'], safetyName: typeof safetyInputName) => (channel: IoChannel) => {
    // Missing numbers count as 0. Action 3 alone gets the standard label; action 3 with safety
    // action 2, or both at 0, goes to `safetyName`.
    const { safety_action = 0, action = 0 } = channel
    if (action && !safety_action) return standard(channel)
    return safetyName({ ...channel, safety_action, action }, 'safety_action')
  }

/**
 * The type demands an entry for every `IoKind`. `linkOutput` has no `call`, so although it is an
 * output it can't be set through this table.
 */
export const KINDS: Record<IoKind, Kind> = {
  analogInput: { topic: 'standard_analog_input_values', label: input },
  analogOutput: {
    topic: 'standard_analog_output_values',
    call: 'setStandardAnalogOutput',
    label: analogOutput,
  },
  digitalInput: { topic: 'standard_digital_input_bits', label: input },
  digitalOutput: {
    topic: 'standard_digital_output_bits',
    call: 'setStandardDigitalOutput',
    label: output,
  },
  toolAnalogInput: { topic: 'tool_analog_input_values', label: input },
  toolDigitalInput: { topic: 'tool_digital_input_bits', label: input },
  toolDigitalOutput: {
    topic: 'tool_digital_output_bits',
    call: 'setToolDigitalOutput',
    label: output,
  },
  linkInput: { topic: 'link_digital_input_bits', label: input },
  linkOutput: { topic: 'link_digital_output_bits', label: output },
  safetyInput: {
    topic: 'configurable_digital_input_bits',
    label: configurable(input, safetyInputName),
  },
  safetyOutput: {
    topic: 'configurable_digital_output_bits',
    call: 'setConfigurableDigitalOutput',
    label: configurable(
      (channel) => variantOf(outputInfo(channel), channel.type).tableName,
      safetyOutputName,
    ),
  },
}

/**
 * Relies on the suffix that the type of `topic` enforces: 'tool_analog_input_values' gives true,
 * 'link_digital_input_bits' false.
 */
export const isAnalog = (kind: IoKind) => KINDS[kind].topic.endsWith('_values')

/**
 * Anything but 2, a missing `vaType` included, is shown in volts.
 */
export const unitOf = ({ vaType }: IoChannel) => (vaType === 2 ? 'mA' : 'V')

/** The second column takes the odd one. */
export function inTwoColumns<One>(list: readonly One[]) {
  // Rounded down, so 5 items split into 2 and 3, and a single item leaves the first column empty.
  const half = Math.floor(list.length / 2)
  return [list.slice(0, half), list.slice(half)]
}
