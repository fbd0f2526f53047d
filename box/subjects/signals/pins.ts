/*
 * Knows which terminals each design of control box has and turns them into sources for the signal
 * table. `terminalsOf` picks the names and ranges by the box's options, and `pins` builds a source
 * for each, whose `read` and `write` go to the controller's `io`. No value is stored here, so a
 * change made at the controller shows at the next read.
 */
import { IoType } from '@/shared/robot/constants'
import { controlBoxModel, ioDesignOf, controlBoxType } from '@/shared/robot/control-boxes'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import type { BoxOptions } from '../../subject'
import type { Side, SignalSource } from './table'

export const SIDES: Side[] = ['input', 'output']
export type PinGroup = 'standard' | 'tool' | 'configurable' | 'link'

/**
 * `as const` keeps `vaType` the literal 1 or 2, as `SignalSource` demands.
 */
const VOLTAGE = { min: 0, max: 10, vaType: 1 } as const
const CURRENT = { min: 4, max: 20, vaType: 2 } as const

/**
 * Pads to two digits: 3 gives "DI03", 13 gives "DI13".
 */
export const pinName = (prefix: string, index: number) => prefix + String(index).padStart(2, '0')

type Names = Record<Side, string[]>
/** A second row of terminals is numbered from 10 on. */
function numbered(input: string, output: string, length: number, inRow = length): Names {
  // With 16 pins in rows of 8, index 7 is CI07, index 8 is CI10 and index 15 is CI17. By default
  // the row is as long as the list, so the names simply count on.
  const names = (prefix: string) =>
    Array.from({ length }, (_, index) =>
      pinName(prefix, index < inRow ? index : index - inRow + 10),
    )
  return { input: names(input), output: names(output) }
}
const NONE: Names = { input: [], output: [] }

/** The names of the digital pins, and the ranges of the analog ones. */
interface Terminals extends Record<PinGroup, Names> {
  /**
   * One entry for each analog input, and the same again for each analog output.
   */
  analog: (typeof VOLTAGE | typeof CURRENT)[]
  /** A digital output whose pin works as an input. */
  turnedPin?: string
}

const universal: Terminals = {
  standard: numbered('DI', 'DO', 16),
  configurable: numbered('CI', 'CO', 16, 8),
  tool: numbered('TI', 'TO', 4),
  link: numbered('LI', 'LO', 4),
  analog: [VOLTAGE, VOLTAGE, CURRENT, CURRENT],
}
/**
 * Keeps the configurable, tool and link pins of the universal design, with half the standard
 * digital pins and two analog ranges.
 */
const small = { ...universal, standard: numbered('DI', 'DO', 8), analog: [VOLTAGE, VOLTAGE] }

/**
 * The keys must match what `ioDesignOf` returns. The last design has two rows of four configurable
 * pins, CI00 to CI03 and CI10 to CI13.
 */
const TERMINALS = {
  universal,
  safetyOnly: { ...universal, standard: NONE, link: NONE, analog: [] },
  linkInput: {
    ...small,
    link: { ...NONE, input: ['EI0', 'EI1', 'SI0', 'SI1', 'RMTON', 'RMTOFF'] },
  },
  standard: { ...small, configurable: numbered('CI', 'CO', 8, 4), link: NONE, turnedPin: 'DO07' },
}

/**
 * Hands out the shared constants, not copies, so callers must only read them. A change would reach
 * every box of that design.
 */
export const terminalsOf = (options: BoxOptions): Terminals =>
  TERMINALS[ioDesignOf(controlBoxType(controlBoxModel(options.controlBoxType)))]

/**
 * Link pins have no view, which keeps them out of the I/O view and the keyboards, though they are
 * in the table. The order of the keys is the order of the groups there.
 */
const VIEWS = { standard: 'Digital', configurable: 'Configurable', tool: 'Tool', link: undefined }

/** The terminals of the control box and the tool. Their values are the controller's. */
export function pins(box: Box) {
  const terminals = terminalsOf(box.options)
  return [...digitalPins(box, terminals), ...analogPins(box, terminals)]
}

/**
 * `index` is the place in the group's list and the address at the controller, so the order of the
 * names matters.
 */
const digitalPins = ({ io }: Box, terminals: Terminals) =>
  (Object.keys(VIEWS) as PinGroup[]).flatMap((group) =>
    SIDES.flatMap((side) =>
      terminals[group][side].map((defaultName, index): SignalSource => ({
        defaultName,
        side,
        type: IoType.DIGITAL,
        interfaceType: InterfaceType[group],
        index,
        view: VIEWS[group],
        read: () => Number(io.read(group, side, index)),
        // Only 1 switches the pin on; any other number switches it off.
        write: (value) => io.write(group, side, index, value === 1),
      })),
    ),
  )

/**
 * The tool has analog inputs but no analog outputs among the signals, and its two ranges are the
 * same for every box.
 */
function analogPins({ io }: Box, { analog }: Terminals) {
  const kinds = [
    { group: 'standard', view: 'Analog', side: 'input', prefix: 'AI', ranges: analog },
    { group: 'standard', view: 'Analog', side: 'output', prefix: 'AO', ranges: analog },
    { group: 'tool', view: 'Tool', side: 'input', prefix: 'TAI', ranges: [VOLTAGE, VOLTAGE] },
  ] as const
  return kinds.flatMap(({ group, view, side, prefix, ranges }) =>
    ranges.map((range, index): SignalSource => ({
      defaultName: pinName(prefix, index),
      side,
      type: IoType.ANALOG,
      interfaceType: InterfaceType[group],
      index,
      view,
      range,
      // The array is looked up at each call and not kept, so the value is the controller's current
      // one.
      read: () => io.analog[group][side][index],
      write: (value) => void (io.analog[group][side][index] = value),
    })),
  )
}
