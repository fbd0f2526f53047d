/*
 * Checks how a time in service is split into its parts and when the warranty counts as over.
 */
import { expect, test } from 'vitest'
import { ageParts, isWarrantyOver } from './age'

// 9,000,000 s are 104 full days and 14,400 s, which makes 4 hours.
test.each([
  [0, '00 00 00 00'],
  [100_000, '01 03 46 40'],
  [9_000_000, '104 04 00 00'],
  [-5, '00 00 00 00'], // the clocks differ a little
])('%i s in service show as %s', (seconds, shown) => {
  expect(ageParts(seconds * 1000).join(' ')).toBe(shown)
})

// Twelve months are exactly 31,536,000 s, and only more than that is over. A limit of 0 months
// never ends.
test.each([
  [true, 12, 31_536_000, false],
  [true, 12, 31_536_001, true],
  [false, 12, 99_999_999, false],
  [true, 0, 99_999_999, false],
])('checked: %s, %i months, after %i s: over %s', (check_use_age, use_age_limit, age, isOver) => {
  expect(isWarrantyOver({ check_use_age, use_age_limit }, age)).toBe(isOver)
})
