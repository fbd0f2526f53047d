/*
 * Pins down how missing numbers, bit masks, float registers, times, names and addresses turn into
 * text or back. Each test feeds literal input to the helpers and shares no state with the others.
 * The cases sit mostly at edges: ties in rounding, empty text, signs, leading zeros.
 */
import { expect, test } from 'vitest'
import { isValidIP } from './addresses'
import { bitsOf, floatToRegisterPair, registerPairToFloat } from './bits'
import {
  camelCaseToTitle,
  filterNumToFixed,
  filterNumToFixedNum,
  filterWaypointNum,
} from './format'
import { escapeVariableName, nextFreeName, unescapeVariableName } from './names'
import { formatDate, secondsToDurationParts } from './times'

test('numbers that may be missing', () => {
  const values = [0, '1.005', 0.125, -0.001, 'abc', '', undefined, 'nil']
  // The arrow is needed, since `map` would pass its index as `digits`. 0.125 is an exact tie and
  // goes up; 1.005 is held slightly below that value and goes down.
  expect(values.map((value) => filterNumToFixed(value))).toEqual([
    '0.00',
    '1.00',
    '0.13',
    '0.00',
    'NaN',
    ' ',
    'nil',
    'nil',
  ])
  // "100.00" loses only ".00": the zeros must reach the end of the text, so those before the point
  // stay.
  expect([100, 1.5, 0, undefined].map(filterNumToFixedNum)).toEqual(['100', '1.5', '0', 'nil'])
})

test.each([
  ['"0.9876543"', 0.987654],
  ['-1.000001', -1.000001],
  [1.5e-7, 0],
  ['', 0],
  ['x', NaN],
])('a pose value %s is cut to %d', (value, expected) => {
  // `toBe` tells -0 from 0 and takes NaN as equal to NaN.
  expect(filterWaypointNum(value)).toBe(expected)
})

test('masks keep all 64 bits', () => {
  const high = (mask: string | number) => bitsOf(mask).flatMap((bit, i) => (bit ? [i] : []))
  // 2 ** 63 + 1 has to come as text: a number would round it and lose bit 0.
  expect(high('9223372036854775809')).toEqual([0, 63])
  expect(high(2 ** 40 + 2)).toEqual([1, 40])
  expect(bitsOf('')).toEqual(Array(64).fill(false))
})

test('a float fills two signed registers', () => {
  expect([1, -1, 3.14].map(floatToRegisterPair)).toEqual([
    [16256, 0],
    [-16512, 0],
    [16456, -2621],
  ])
  // The low word may be signed or unsigned: 62915 - 65536 = -2621.
  for (const low of [-2621, 62915]) expect(registerPairToFloat(16456, low)).toBe(Math.fround(3.14))
  expect(registerPairToFloat(-16512, NaN)).toBe(-1)
})

test('remaining times begin with the largest part that counts', () => {
  const text = (seconds: number) =>
    secondsToDurationParts(seconds)
      .map(({ count, unit }) => unit.replace('%1', `${count}`))
      .join(' ')
  // 0.2 is raised to one second. Zeros after the first part that counts stay, in the singular.
  expect([0.2, 59, 3600, 3725].map(text)).toEqual([
    '1 second',
    '59 seconds',
    '1 hour 0 minute 0 second',
    '1 hour 2 minutes 5 seconds',
  ])
})

test('dates fill the runs of a pattern', () => {
  const date = new Date(2024, 2, 5, 7, 8, 9)
  expect(formatDate(date, 'yyyy/MM/dd HH:mm:ss')).toBe('2024/03/05 07:08:09')
  expect(formatDate(date, 'd/M')).toBe('5/3')
})

test('names of variables, groups and actions', () => {
  expect(escapeVariableName('a b|c^d 机器')).toBe('a_b_c_d_u673au5668')
  expect(unescapeVariableName('u673au5668_Undo')).toBe('机器_Undo')
  // "_03" counts as 3, and "Other_2" has another prefix, so 2 is free.
  expect(nextFreeName(['Axis Group_1', 'Axis Group_03', 'Other_2'], 'Axis Group')).toBe(
    'Axis Group_2',
  )
  expect(camelCaseToTitle('digitalInput')).toBe('Digital Input')
})

test('addresses', () => {
  const texts = ['192.168.001.010', '256.1.1.1', '1.2.3', '1.2.3.4 ', '1.2.3.4\n', '1.2.3.']
  expect(texts.filter(isValidIP)).toEqual(['192.168.001.010'])
})
