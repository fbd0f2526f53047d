import { IoType } from '@/shared/robot/constants'
import type { Box } from '../../box'
import { pinName, SIDES } from './pins'
import type { SignalSource } from './table'

const COUNT = 8
const REGISTER = 6 // their interface type

const kinds = [
  { view: 'Boolean Register', type: IoType.BOOLEAN, input: 'BoolIn', output: 'BoolOut' },
  { view: 'Integer Register', type: IoType.INTEGER, input: 'IntIn', output: 'IntOut' },
  { view: 'Double Register', type: IoType.DOUBLE, input: 'DoubleIn', output: 'DoubleOut' },
] as const

/** The general-purpose registers. */
export const registers = ({ registerValues }: Box) =>
  kinds.flatMap(({ view, type, ...prefixes }) =>
    SIDES.flatMap((side) =>
      Array.from({ length: COUNT }, (_, index): SignalSource => {
        const defaultName = pinName(prefixes[side], index)
        return {
          defaultName,
          side,
          type,
          interfaceType: REGISTER,
          index,
          view,
          read: () => registerValues.get(defaultName) ?? 0,
          write: (value) => void registerValues.set(defaultName, value),
        }
      }),
    ),
  )
