/*
 * Checks the text that register words turn into, by a given type or by the row's own.
 */
import { expect, test } from 'vitest'
import { floatToRegisterPair } from '@/shared/formats/bits'
import { rowsOf } from '@/shared/profinet/layout'
import { formatWords } from './values'

const register = rowsOf(4).at(-2)!
const [x, joint] = [rowsOf(2)[0], rowsOf(2)[6]]
const [current, voltage] = [rowsOf(3)[0], rowsOf(3)[6]]

test('a word shows by its type', () => {
  const types = ['Signed', 'Unsigned', 'Hex'] as const
  // The same bits are 32768 without a sign, and 32768 - 65536 = -32768 with one.
  expect(types.map((type) => formatWords(register, [0x8000], type))).toEqual([
    '-32768',
    '32768',
    '0x8000',
  ])
  expect(formatWords(register, [10], 'Hex')).toBe('0x000A')
  // No type is given, so the row alone decides about the sign.
  expect([current, voltage].map((row) => formatWords(row, [0xffff]))).toEqual(['-1', '65535'])
})

// A small negative value rounds to zero and loses its sign, and 1e30 is beyond the limit for
// rounding, so it shows all digits of its 32-bit form.
test.each([
  [1.23456, '1.235', x],
  [-0.0001, '0.000', x],
  [90, '90.00', joint],
  [NaN, 'NaN', joint],
  [100, '100', register],
  [1 / 3, '0.333333', register],
  [-1e-7, '0', register],
  [1e30, '1.0000000150474662e+30', register],
  [-Infinity, '-Infinity', register],
])('the float %d shows as %s', (value, text, row) => {
  // Only the general register needs to be told that it holds a float.
  const type = row === register ? 'Float' : undefined
  expect(formatWords(row, floatToRegisterPair(value), type)).toBe(text)
})
