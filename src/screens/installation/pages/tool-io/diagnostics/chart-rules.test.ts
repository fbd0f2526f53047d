/*
 * Checks the rules of the force and torque charts: the frame a reading is seen from, the range
 * picked from a peak, and how typed bounds push each other.
 */
import { expect, test } from 'vitest'
import { pose_trans } from '@/shared/geometry/pose'
import type { ForceSensorChartSetting } from '@/shared/wire/tool-io'
import { autoRange, dataTypeOf, manualRange, readingFor, withBound } from './chart-rules'

test('a push along an axis of a frame that is turned about all three shows along that axis alone', () => {
  const frame = [0, 0, 0, 0.7, -0.5, 2.1]
  // Gives the base's view of a direction in the frame, so turning it back must leave one axis.
  const along = (...axis: number[]) => pose_trans(frame, [...axis, 0, 0, 0]).slice(0, 3)
  const latest = { raw: [], removed: [...along(0, 10, 0), ...along(0, 0, -2)] }
  const seen = [0, 10, 0, 0, 0, -2].map((value) => expect.closeTo(value))
  const typeOf = (name: string) => dataTypeOf('Offset-Removed', name)
  // The other frame gets a pose that isn't turned, so a mix-up of the two would show.
  const elsewhere = [1, 2, 3, 0, 0, 0]
  expect(readingFor(typeOf('Table'), latest, { feature: frame, tool: elsewhere })).toEqual(seen)
  expect(readingFor(typeOf('Tool'), latest, { feature: elsewhere, tool: frame })).toEqual(seen)
  // A feature that isn't known gives no reading, even with the tool's frame at hand.
  expect(readingFor(typeOf('Table'), latest, { tool: frame })).toBeUndefined()
})

// A torque of 0.07 is 0.7 tenths, rounded up to 1 and raised to the least of 3, hence 0.3; 1.11 is
// 11.1 tenths, hence 1.2.
test.each([
  ['force', 12.2, 13],
  ['force', 0.4, 3],
  ['torque', 0.07, 0.3],
  ['torque', 1.1, 1.1],
  ['torque', 1.11, 1.2],
] as const)('%s up to %d is shown to %d', (chart, peak, most) =>
  expect(autoRange(chart, peak)).toEqual([-most, most]),
)

/**
 * Without bounds for torque, both charts share those of the force.
 */
const oneRange: ForceSensorChartSetting = {
  dataSource: 'Raw',
  featureId: 'tool',
  forceControlSensorXLength: 5,
  forceControlSensorYMin: -3,
  forceControlSensorYMax: 3,
}
const twoRanges = { ...oneRange, torqueControlSensorYMin: -1, torqueControlSensorYMax: 1 }

// A minimum of 2.5 is only 0.5 below the maximum of 3, which moves to 3.5. In the last case a
// torque bound lands in the force range, so both charts change.
test.each([
  [twoRanges, 'force', 'Min', 2.5, [2.5, 3.5, -1, 1]],
  [twoRanges, 'torque', 'Max', -0.87, [-3, 3, -1.87, -0.87]],
  [oneRange, 'torque', 'Min', -3.456, [-3.46, 3, -3.46, 3]],
] as const)('a bound moves the other one, and a shared range (%#)', (was, chart, side, to, all) => {
  const now = withBound(was, chart, side, to)
  expect([...manualRange(now, 'force'), ...manualRange(now, 'torque')]).toEqual(all)
})
