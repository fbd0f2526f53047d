/*
 * Checks the box's clock as it is counted on and written out, from times told with AM, with PM or
 * in 24 hours.
 */
import { expect, test } from 'vitest'
import { clockAfter, dateOf, dateText, timeText } from './clock-texts'

// 2500 ms after 11:59:59 PM it is 00:00:01.5 on the next day, and the half second is cut off.
test.each([
  ['12:30:00AM', 0, '2022-12-31 00:30:00', '12:30:00 AM'],
  ['12:30:00PM', 0, '2022-12-31 12:30:00', '12:30:00 PM'],
  ['11:59:59AM', 1000, '2022-12-31 12:00:00', '12:00:00 PM'],
  ['11:59:59 PM', 2500, '2023-01-01 00:00:01', '12:00:01 AM'],
  ['15:15:42  ', 0, '2022-12-31 15:15:42', '03:15:42 PM'],
])('"%s" and %i ms later it is %s', (told, elapsed, whole, twelveHour) => {
  const { date, time } = clockAfter({ date: '2022-12-31', time: told }, elapsed)
  expect(`${date} ${time}`).toBe(whole)
  expect(timeText(time, '12')).toBe(twelveHour)
})

// Day 31 of February 2024 becomes 29, the length of that month in a leap year.
test('a date is written by language and format, and picked only within its month', () => {
  expect(dateText('2022-10-04', 'yyyy-MM-dd', 'en')).toBe('Oct 4, 2022')
  expect(dateText('2022-10-04', 'yy-MM-dd', 'en')).toBe('Oct 4, 22')
  expect(dateText('2022-10-04', 'yy-MM-dd', 'zh_CN')).toBe('22年10月04日')
  expect(dateOf([2024, 2, 31])).toBe('2024-02-29')
})
