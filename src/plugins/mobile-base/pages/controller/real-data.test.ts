/*
 * Pins down which values a live record may change, and the limits at which the battery's tone and
 * notice switch.
 */
import { expect, test } from 'vitest'
import { batteryTone, lowLevelOf, NO_REAL_DATA, realDataIn } from './real-data'

test('a record changes what it can tell, and what it lacks counts as nothing', () => {
  const runningInfo = { remainingVoltage: 40, blocked: true }
  expect(realDataIn({ pose: { x: 1 } })).toEqual({})
  // The position falls back to 0 because this record has running info but no pose.
  expect(realDataIn({ runningInfo })).toMatchObject({ batteryNum: 40, x: 0 })
  expect(realDataIn({ runningInfo })).not.toHaveProperty('blocked')
  expect(realDataIn({ runningInfo, navInfo: {} })).toEqual({
    ...NO_REAL_DATA,
    batteryNum: 40,
    blocked: true,
  })
})

// At 15 the tone is already "error", yet the notice still tells of 30; only below 15 does it tell
// of 15.
test.each([
  [31, true, 'success', undefined],
  [30, true, 'warning', undefined],
  [20, false, 'warning', undefined],
  [16, true, 'warning', 30],
  [15, true, 'error', 30],
  [14, true, 'error', 15],
])('a battery at %i, low: %s', (batteryNum, lowBattery, tone, level) =>
  expect([
    batteryTone(batteryNum),
    lowLevelOf({ ...NO_REAL_DATA, batteryNum, lowBattery }),
  ]).toEqual([tone, level]),
)
