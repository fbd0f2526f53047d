import { floatToRegisterPair, registerPairToFloat } from '@/shared/formats/bits'
import { isFloatFormat, toInt16, type RegisterValueFormat } from '@/shared/formats/registers'
import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { pinName, SIDES } from './pins'
import type { Side, SignalSource } from './table'

const COUNT = 8

const kinds = [
  { view: 'Boolean Register', type: IoType.BOOLEAN, input: 'BoolIn', output: 'BoolOut' },
  { view: 'Integer Register', type: IoType.INTEGER, input: 'IntIn', output: 'IntOut' },
  { view: 'Double Register', type: IoType.DOUBLE, input: 'DoubleIn', output: 'DoubleOut' },
] as const

type Cell = Pick<SignalSource, 'read' | 'write'>

const cell = ({ registerValues }: Box, pin: string): Cell => ({
  read: () => registerValues.get(pin) ?? 0,
  write: (value) => void registerValues.set(pin, value),
})

/** There are 64 boolean registers on each side; the first ones are signals of their own. */
export const boolRegister = (box: Box, side: Side, index: number) =>
  cell(box, pinName(kinds[0][side], index))

/** A 16-bit register in which the fieldbuses keep data. Its values come with or without a sign. */
export function wordRegister(box: Box, register: number): Cell {
  const { read, write } = cell(box, pinName('Word', register))
  return { read, write: (value) => write(value & 0xffff) }
}

export function bitOfRegister(box: Box, register: number, bit: number): Cell {
  const { read, write } = wordRegister(box, register)
  return {
    read: () => (read() >> bit) & 1,
    write: (value) => write((read() & ~(1 << bit)) | (value << bit)),
  }
}

/** A word register as a signal that is read in a format. A Float takes the next register with it. */
export function numberRegister(box: Box, register: number, format: RegisterValueFormat) {
  const [own, next] = [wordRegister(box, register), wordRegister(box, register + 1)]
  if (!isFloatFormat(format)) {
    const read = () => (format === 'Int16' ? toInt16(own.read()) : own.read())
    return { ...own, read, type: IoType.INTEGER, range: { min: -32768, max: 65535 } }
  }
  const [high, low] = format === 'Float' ? [own, next] : [next, own]
  return {
    type: IoType.DOUBLE,
    read: () => registerPairToFloat(high.read(), low.read()),
    write(value: number) {
      const words = floatToRegisterPair(value)
      high.write(words[0])
      low.write(words[1])
    },
  }
}

/** The general-purpose registers. */
export const registers = (box: Box) =>
  kinds.flatMap(({ view, type, ...prefixes }) =>
    SIDES.flatMap((side) =>
      Array.from({ length: COUNT }, (_, index): SignalSource => {
        const defaultName = pinName(prefixes[side], index)
        return {
          defaultName,
          side,
          type,
          interfaceType: InterfaceType.register,
          index,
          view,
          ...cell(box, defaultName),
        }
      }),
    ),
  )
