import { floatToRegisterPair, registerPairToFloat } from './bits'

export const REGISTER_FORMATS = ['UInt16', 'Int16', 'BIN', 'HEX', 'Float', 'FloatSwap'] as const
export type RegisterValueFormat = (typeof REGISTER_FORMATS)[number]

export const toInt16 = (word: number) => (word > 32767 ? word - 65536 : word)
export const toUint16 = (value: number) => (value < 0 ? value + 65536 : value)
export const toBinary16 = (value: number) => (value & 0xffff).toString(2).padStart(16, '0')

/** Whether a value spans the signal's own register and the next one. */
export const isFloatFormat = (format?: string) => format === 'Float' || format === 'FloatSwap'

/** The signal's own register and, for the Float formats, the next one. One that isn't known counts 0. */
export type Words = readonly [own: number, next?: number]

interface Format {
  show(words: Words): string | number
  read(typed: string): number[]
  /** Of those that are typed as text: a keypad checks the others. */
  range?: { text: string; has(typed: string): boolean }
}

const showFloat = (high = 0, low = 0) => Number(registerPairToFloat(high, low).toPrecision(6))
/** Only a text that is a number as a whole: "0,5" isn't 0. */
const decimal = (typed: string) => (typed.trim() ? Number(typed) : NaN)
const hexadecimal = (typed: string) => Number(`0x${typed.trim().replace(/^0x/i, '')}`)
const readFloat = (typed: string) => floatToRegisterPair(decimal(typed)).map(toUint16)
const floatRange = {
  text: '-3.4E38 ~ 3.4E38',
  has: (typed: string) => Math.abs(decimal(typed)) <= 3.4e38,
}

const FORMATS: Record<RegisterValueFormat, Format> = {
  UInt16: { show: ([own]) => own, read: (typed) => [Number(typed)] },
  Int16: { show: ([own]) => toInt16(own), read: (typed) => [toUint16(Number(typed))] },
  BIN: { show: ([own]) => toBinary16(own), read: (typed) => [parseInt(typed, 2)] },
  HEX: {
    show: ([own]) => (own ? `0x${own.toString(16)}` : '0'),
    read: (typed) => [hexadecimal(typed)],
    range: {
      text: '0 ~ FFFF (HEX)',
      has: (typed) => hexadecimal(typed) <= 0xffff,
    },
  },
  Float: { show: ([own, next]) => showFloat(own, next), read: readFloat, range: floatRange },
  FloatSwap: {
    show: ([own, next]) => showFloat(next, own),
    read: (typed) => readFloat(typed).reverse(),
    range: floatRange,
  },
}

const formatNamed = (name = '') =>
  Object.hasOwn(FORMATS, name) ? FORMATS[name as RegisterValueFormat] : undefined

/** What unsigned words show as. An unknown format shows nothing. */
export const formatRegisterValue = (words: Words, format?: string) =>
  formatNamed(format)?.show(words).toString()

/** The unsigned words to write, the own register's first. */
export const parseRegisterValue = (typed: string, format?: string) =>
  formatNamed(format)?.read(typed)

/** The range that a typed text lies outside of, as it is told to the operator. */
export function missedRange(typed: string, format?: string) {
  const range = formatNamed(format)?.range
  return range?.has(typed) ? undefined : range?.text
}
