/*
 * Checks the switch between clock and gap in the log's times, and the reading of variables from
 * text or from a list.
 */
import { expect, test } from 'vitest'
import type { RunLogEntry } from '@/shared/wire/run-log'
import { displayTimes, variablesOf } from './entries'

const NOON = new Date(2025, 0, 1, 12).getTime()

test('the clock is shown at first, after ten gaps and after a long one', () => {
  const next = displayTimes()
  const times = Array.from({ length: 22 }, (_, count) => next(NOON + 1250 * count))
  expect(times.flatMap((time, place) => (time.startsWith('+') ? [] : place + 1))).toEqual([
    1, 11, 22,
  ])
  expect(times.slice(0, 2)).toEqual(['12:00:00.000', '+1.250 s'])
  // A gap of exactly 600,000 ms is still shown as a gap; one millisecond more brings the clock.
  expect([next(NOON + 26_250 + 600_000), next(NOON + 26_250 + 1_200_001)]).toEqual([
    '+600.000 s',
    '12:20:26.251',
  ])
})

// The repeated `a` keeps its first place but takes its last value. Broken JSON and an object,
// which `Map` can't iterate, both give no rows.
test.each([
  [
    '[["a",1],["u4e2d",[3]],["a","two"]]',
    [
      { zhName: 'a', value: 'two' },
      { zhName: '中', value: '[3]' },
    ],
  ],
  [[{ zhName: 'a', value: false }], [{ zhName: 'a', value: 'false' }]],
  ['[["a",', []],
  ['{"a":1}', []],
])('the variables of %j', (variables, rows) => {
  expect(variablesOf({ variables } as RunLogEntry)).toEqual(rows)
})
