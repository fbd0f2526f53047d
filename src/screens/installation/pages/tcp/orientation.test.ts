/*
 * Checks how the angles of a tool offset are shown, typed and taught. The cases go through each
 * unit in both directions, then through vectors that mean the same turn, and last through teaching
 * with and without a tool.
 */
import { expect, test } from 'vitest'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_trans, poseAngleDistance } from '@/shared/geometry/pose'
import { near } from '@test/helpers/near'
import { anglesAlong, ORIENTATION_UNITS, shownOrientation, withOrientation } from './orientation'

// A quarter turn about x and one about z are a third of a turn about (1, 1, 1).
const OFFSET = [0.1, 0.2, 0.3, Math.PI / 2, 0, Math.PI / 2]

// A third of a turn is 2.0944 rad or 120°, and divided by √3 it gives 1.2092 or 69.282 for each
// axis. The RPY rows show the stored angles themselves.
test.each([
  [0, [1.2092, 1.2092, 1.2092]],
  [1, [69.282, 69.282, 69.282]],
  [2, [1.5708, 0, 1.5708]],
  [3, [90, 0, 90]],
])('unit %i shows %j, and what is typed changes only itself', (index, shown) => {
  const unit = ORIENTATION_UNITS[index]
  expect(shownOrientation(OFFSET, unit)).toEqual(near(shown))
  // `with` makes a copy, so `shown` still has its old middle value.
  const typed = withOrientation(OFFSET, { unit, values: shown.with(1, 0.5) })
  expect(shownOrientation(typed, unit)).toEqual(near(shown.with(1, 0.5)))
  // Typing an orientation must leave the position alone.
  expect(typed.slice(0, 3)).toEqual(OFFSET.slice(0, 3))
})

test('of the vectors that say the same, the typed one stays until another orientation is stored', () => {
  const [, unit] = ORIENTATION_UNITS
  const typed = { unit, values: [180, 180, 0] }
  const stored = withOrientation(OFFSET, typed)
  // The typed vector is about 254.56° long, so the shorter way round, near [-74.56, -74.56, 0],
  // says the same.
  expect(shownOrientation(stored, unit)).not.toEqual(near(typed.values))
  // It stands first in the list but means another turn, so the search has to go past it.
  const refused = { unit, values: [180, 90, 0] }
  expect(shownOrientation(stored, unit, [refused, typed])).toEqual(typed.values)
  expect(shownOrientation(OFFSET, unit, [typed])).toEqual(near([69.282, 69.282, 69.282]))
})

test.each([[NO_OFFSET], [OFFSET]])('taught with the tool %j, it lies along the feature', (tool) => {
  const [flange, feature] = [
    [0.4, 0.1, 0.3, 2.5, 0.3, -1],
    [1, 1, 0, 0.2, -0.4, 0.7],
  ]
  // The taught pose is that of the tool's tip: the flange's pose followed by the tool's offset.
  const angles = anglesAlong(feature, {
    changePose: pose_trans(flange, tool),
    changeTcpOffset: tool,
  })
  // Only the angle between the two is measured, so the zero position has no effect.
  expect(poseAngleDistance(pose_trans(flange, [0, 0, 0, ...angles]), feature)).toBeCloseTo(0, 6)
})
