/*
 * Checks how the controller's time is written with 24 and with 12 hours: hour 0 must read 12 AM,
 * and 13 must read 01 PM.
 */
import { expect, test } from 'vitest'
import { clockText } from './clock'

test.each([
  ['24', 'yyyy-MM-dd', '2025-03-09 00:05:07', '2025-03-09 13:05:07'],
  ['12', 'yy-MM-dd', '25-03-09 12:05:07 AM', '25-03-09 01:05:07 PM'],
])('a clock of %s hours, %s', (timeFormat, dateFormat, night, day) => {
  const at = (hour: number) =>
    clockText(new Date(2025, 2, 9, hour, 5, 7), { timeFormat, dateFormat })
  expect([at(0), at(13)]).toEqual([night, day])
})
