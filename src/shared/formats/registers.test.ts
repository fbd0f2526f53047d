/*
 * Checks how register words become text and back, what may be typed, and how signals are arranged
 * in rows. For the rows, `arrange` packs the result into one string: "^" marks a second half, "?"
 * a Float without one, and "+" names the partner.
 */
import { expect, test } from 'vitest'
import { registerRows, type RowOrder } from './register-rows'
import { formatRegisterValue, missedRange, parseRegisterValue } from './registers'

test.each<[string, [number, number?], string]>([
  ['UInt16', [65535], '65535'],
  ['Int16', [32767], '32767'],
  ['Int16', [32768], '-32768'],
  ['BIN', [5], '0000000000000101'],
  ['HEX', [0], '0'],
  ['HEX', [4106], '0x100a'],
  ['Float', [16457, 4048], '3.14159'],
  ['Float', [49024, 0], '-1'],
  ['FloatSwap', [0, 16256], '1'],
])('%s shows %j as %s, which is typed as those words', (format, words, text) => {
  expect(formatRegisterValue(words, format)).toBe(text)
  // Reading back gives the same words because six digits are enough for these floats. Formats of
  // one register return a single word.
  expect(parseRegisterValue(text, format)).toEqual(words)
})

test('odd words and formats', () => {
  // The missing next word counts 0, so 0x7fc0 alone decides on NaN, and 0x8000 is a negative zero
  // shown without its sign.
  const floats = [0x7fc0, 0xff80, 0x8000].map((own) => formatRegisterValue([own], 'Float'))
  expect(floats).toEqual(['NaN', '-Infinity', '0'])
  expect(formatRegisterValue([16457, 4048], 'FloatSwap')).toBe('2.05351e-29')
  // Names are case-sensitive, and "toString", which every object inherits, must not pass for a
  // format.
  expect([formatRegisterValue([1], 'hex'), parseRegisterValue('1', 'toString')]).toEqual([
    undefined,
    undefined,
  ])
})

test.each([
  ['HEX', ['FFFF', '0x00ff'], ['10000', '-1', '', '12G']],
  ['Float', ['3.4E38', '-3.4e38'], ['3.41e38', 'Infinity', '0,5', '']],
])('what may be typed as %s', (format, good, bad) => {
  // Text that is no number becomes NaN, which fails the `<=` of the range just as 0x10000 does.
  expect([...good, ...bad].filter((typed) => missedRange(typed, format))).toEqual(bad)
})

type Signal = [name: string, area: string, address: number | undefined, format?: string]
const arrange = (signals: Signal[], order?: RowOrder<Signal>) =>
  registerRows(signals, ([, area, address, format]) => ({ area, address, format }), order)
    .map(({ signal, isSecondHalf, lacksSecondHalf, partner }) =>
      [isSecondHalf && '^', signal[0], lacksSecondHalf && '?', partner && `+${partner[0]}`]
        .filter(Boolean)
        .join(''),
    )
    .join(' ')

const SIGNALS: Signal[] = [
  ['s11', 'a', 11, 'Float'],
  ['s12', 'a', 12, 'FloatSwap'],
  ['s10', 'a', 10, 'Float'],
  ['other', 'b', 13],
  ['s2', 'a', 10],
]

test('a register’s signals stand together, and a second half takes none of its own', () => {
  // Register 10 is handled first and takes 11, so s11 can't claim s12. That leaves s12 alone, as
  // 13 lies in another area.
  expect(arrange(SIGNALS)).toBe('s12? s10+s11 s2 ^s11 other')
  const unplaced: Signal[] = [
    ['x', 'a', undefined, 'Float'],
    ['y', 'a', 1],
    ['z', 'a', undefined],
  ]
  // Signals without an address each get a key of their own, so x and z stay apart.
  expect(arrange(unplaced)).toBe('x? y z')
})

test('sorting counts as people do, and keeps a second half under its Float', () => {
  const byName = (isDescending: boolean) =>
    arrange(SIGNALS, { cellOf: ([name]) => name, isDescending })
  // Each register sorts its own signals first and then stands by the first of them: s2 here, s10
  // when descending.
  expect(byName(false)).toBe('other s2 s10+s11 ^s11 s12?')
  expect(byName(true)).toBe('s12? s10+s11 s2 ^s11 other')
})
