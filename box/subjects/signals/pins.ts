import { IoType } from '@/shared/robot/constants'
import type { Box } from '../../box'
import type { Side, SignalSource } from './table'

export const SIDES: Side[] = ['input', 'output']
const INTERFACE_TYPES = { standard: 0, tool: 1, configurable: 2, link: 3 }

const VOLTAGE = { min: 0, max: 10, vaType: 1 } as const
const CURRENT = { min: 4, max: 20, vaType: 2 } as const

const digital = [
  { group: 'standard', view: 'Digital', input: 'DI', output: 'DO', count: 16 },
  { group: 'configurable', view: 'Configurable', input: 'CI', output: 'CO', count: 8 },
  { group: 'tool', view: 'Tool', input: 'TI', output: 'TO', count: 4 },
  { group: 'link', view: undefined, input: 'LI', output: 'LO', count: 4 },
] as const

const STANDARD = [VOLTAGE, VOLTAGE, CURRENT, CURRENT]
const analog = [
  { group: 'standard', view: 'Analog', side: 'input', prefix: 'AI', ranges: STANDARD },
  { group: 'standard', view: 'Analog', side: 'output', prefix: 'AO', ranges: STANDARD },
  { group: 'tool', view: 'Tool', side: 'input', prefix: 'TAI', ranges: [VOLTAGE, VOLTAGE] },
] as const

export const pinName = (prefix: string, index: number) => prefix + String(index).padStart(2, '0')

/** The terminals of the control box and the tool. Their values are the controller's. */
export const pins = (box: Box) => [...digitalPins(box), ...analogPins(box)]

const digitalPins = ({ io }: Box) =>
  digital.flatMap(({ group, view, count, ...prefixes }) =>
    SIDES.flatMap((side) =>
      Array.from({ length: count }, (_, index): SignalSource => ({
        defaultName: pinName(prefixes[side], index),
        side,
        type: IoType.DIGITAL,
        interfaceType: INTERFACE_TYPES[group],
        index,
        view,
        read: () => Number(io.read(group, side, index)),
        write: (value) => io.write(group, side, index, value === 1),
      })),
    ),
  )

const analogPins = ({ io }: Box) =>
  analog.flatMap(({ group, view, side, prefix, ranges }) =>
    ranges.map((range, index): SignalSource => ({
      defaultName: pinName(prefix, index),
      side,
      type: IoType.ANALOG,
      interfaceType: INTERFACE_TYPES[group],
      index,
      view,
      range,
      read: () => io.analog[group][side][index],
      write: (value) => void (io.analog[group][side][index] = value),
    })),
  )
