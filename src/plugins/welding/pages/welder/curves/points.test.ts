/*
 * Checks on small tables of number pairs which limits `boundsOf` gives a cell, and where
 * `withPointAfter` finds room for a row.
 */
import { expect, test } from 'vitest'
import { boundsOf, withPointAfter } from './points'

const points = (...pairs: number[][]) =>
  pairs.map(([machine_value, welder_value]) => ({ machine_value, welder_value }))

test('a value stays between its neighbours, and only a voltage may be negative', () => {
  const three = points([2.3, 5], [4, 20], [8.2, 30])
  const range = (...args: Parameters<typeof boundsOf>) => Object.values(boundsOf(...args))
  const [volts, amperes] = [
    'actual_voltage_to_sim_voltage',
    'sim_voltage_to_actual_current',
  ] as const
  // Neighbours 2.3 and 8.2 each move inward by 0.01, which leaves 2.31 to 8.19.
  expect(range(volts, three, 1, 'machine_value')).toEqual([2.31, 8.19, true])
  expect(range(volts, three, 0, 'machine_value')).toEqual([0, 3.99, true])
  expect(range(volts, three, 2, 'machine_value')).toEqual([4.01, 10, true])
  expect(range(volts, three, 0, 'welder_value')).toEqual([-1000, 19.99, false])
  // The slice leaves one row without neighbours, so the column's own limits apply: 0 and 1000.
  expect(range(amperes, three.slice(2), 0, 'welder_value')).toEqual([0, 1000, true])
})

// An undefined row falls back to the last one, and an undefined result means that there was no
// room.
test.each([
  ['to an empty table', points(), undefined, points([0, 0])],
  ['at the end', points([2.3, 5]), undefined, points([2.3, 5], [2.31, 5.01])],
  ['after a row', points([1, 1], [2, 2]), 0, points([1, 1], [1.01, 1.01], [2, 2])],
  ['not beyond 10 V', points([10, 5]), undefined, undefined],
  ['not between close signals', points([2.3, 1], [2.31, 9]), 0, undefined],
  ['not between close values', points([1, 1], [2, 1.01]), 0, undefined],
])('a point is added %s', (_, before, row, after) => {
  expect(withPointAfter(before, row)).toEqual(after)
})
