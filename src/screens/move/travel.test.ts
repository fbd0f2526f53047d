/*
 * Checks when a travel counts as being at its end, and how its bar is laid out in percent.
 */
import { expect, test } from 'vitest'
import { angle } from '@/shared/formats/units'
import { isAtEnd, travelBar, type Travel } from './travel'

const travel = (value?: number, margin?: number): Travel => ({
  name: '',
  value,
  margin,
  quantity: angle,
  range: { min: 1, max: 3 },
  reach: { min: -4, max: 4 },
  minus: () => undefined,
  plus: () => undefined,
})

// With a margin of 0.005 the upper end begins at 3 - 0.005 = 2.995, so 2.996 is there; without one
// it isn't.
test.each([
  [undefined, undefined, true, true],
  [1, undefined, true, false],
  [2.996, 0.005, false, true],
  [2.996, undefined, false, false],
])('%s with a margin of %s can go no lower: %s, no higher: %s', (value, margin, low, high) => {
  expect(isAtEnd(travel(value, margin), -1)).toBe(low)
  expect(isAtEnd(travel(value, margin), 1)).toBe(high)
})

test('the bar shows value and range within the reach', () => {
  // The reach is 8 wide: the range starts at (1 + 4) / 8 = 62.5% and takes up 2 / 8 = 25%.
  expect(travelBar(travel(0))).toEqual({ left: '62.50%', width: '25.00%', place: '50.00%' })
  expect(travelBar(travel(-5)).place).toBe('0.00%')
})
