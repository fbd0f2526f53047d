/*
 * Picks the box's pins out of the signal table by kind and answers the two routes that list them.
 * A kind stands for a pin group, a type and a side. `signalsOfKind` filters the table by these
 * three, and `channelsOf` turns the matches into entries for the wire. The SDK's output calls and
 * the stirring of inputs use the same filter.
 */
import { IoType } from '@/shared/robot/constants'
import type { IoChannel, IoKind } from '@/shared/wire/io'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { safetyActionOf } from '../safety-io/pins'
import { entryOf } from './lists'
import { terminalsOf, type PinGroup } from './pins'
import type { Side } from './table'

const { ANALOG, DIGITAL } = IoType

/**
 * `safetyInput`, for one, means the digital inputs of the configurable group. The `Record` type
 * makes the compiler demand a row for every `IoKind`.
 */
const KINDS: Record<IoKind, [PinGroup, IoType, Side]> = {
  analogInput: ['standard', ANALOG, 'input'],
  analogOutput: ['standard', ANALOG, 'output'],
  digitalInput: ['standard', DIGITAL, 'input'],
  digitalOutput: ['standard', DIGITAL, 'output'],
  toolAnalogInput: ['tool', ANALOG, 'input'],
  toolDigitalInput: ['tool', DIGITAL, 'input'],
  toolDigitalOutput: ['tool', DIGITAL, 'output'],
  safetyInput: ['configurable', DIGITAL, 'input'],
  safetyOutput: ['configurable', DIGITAL, 'output'],
  linkInput: ['link', DIGITAL, 'input'],
  linkOutput: ['link', DIGITAL, 'output'],
}

export function signalsOfKind({ signals }: Box, kind: IoKind) {
  const [group, type, side] = KINDS[kind]
  return signals.all.filter(
    (one) => one.interfaceType === InterfaceType[group] && one.type === type && one.side === side,
  )
}

/**
 * Spreading `false` adds no field, so `safety_action` appears just on configurable pins and
 * `hasInput` just on the turned pin. Where a box has no turned pin, `turnedPin` is undefined and
 * matches no name.
 */
export const channelsOf = (box: Box, kind: IoKind) =>
  signalsOfKind(box, kind).map((signal): IoChannel => ({
    ...entryOf(box, signal),
    index: signal.index,
    ...(KINDS[kind][0] === 'configurable' && { safety_action: safetyActionOf(box, signal) }),
    ...(signal.defaultName === terminalsOf(box.options).turnedPin && { hasInput: true }),
  }))

/** The pins by their kinds, as the I/O screen shows them. */
export function channels(box: Box): Routes {
  // A kind without pins still gets its key, with an empty list.
  const lists = (...kinds: IoKind[]) =>
    Object.fromEntries(kinds.map((kind) => [kind, channelsOf(box, kind)]))
  return {
    'GET /api/io/robot': () =>
      lists(
        'analogInput',
        'analogOutput',
        'digitalInput',
        'digitalOutput',
        'toolAnalogInput',
        'toolDigitalInput',
        'toolDigitalOutput',
      ),
    'GET /api/io/linkIoList': () => lists('safetyInput', 'safetyOutput', 'linkInput', 'linkOutput'),
  }
}
