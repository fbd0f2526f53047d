/*
 * Checks how numbers are written as text, and that editing entries keeps the rest of the file.
 */
import { expect, test } from 'vitest'
import { decimalText, fileText, withValue } from './file'

test.each([
  [0.125, 1, '0.125'],
  [45, 1, '45.0'],
  [80.5, 2, '80.50'],
  [-1e-7, 1, '-0.0000001'],
])('%d with %i decimals at least', (value, least, text) =>
  expect(decimalText(value, least)).toBe(text),
)

test('what the page does not know goes back unchanged, and what the file lacks is not made up', () => {
  const file = { lamps: { red: [1] }, map: { zoom: [1, 'int', [0, 9]] }, charging: { empty: [] } }
  // The second entry is an empty list and the third is absent, so `withValue` changes neither.
  const places = [
    ['map', 'zoom'],
    ['charging', 'empty'],
    ['wheel_parameters', 'wheel_space'],
  ]
  // Known sections come first in their fixed order, hence "charging" before "map" and "lamps"
  // last.
  expect(
    fileText(
      places.reduce<Record<string, unknown>>((now, place) => withValue(now, place, '2.0'), file),
    ),
  ).toBe('{"charging":{"empty":[]},"map":{"zoom":["2.0","int",[0,9]]},"lamps":{"red":[1]}}')
})
