/*
 * Checks which values a limit cell accepts and which other limits move along when one is changed.
 * Cases are written in degrees, turned into radians by `limits` for the tested functions, and
 * rounded back by `inDegrees` for comparison.
 */
import { expect, test } from 'vitest'
import type { JointLimitSet, RobotLimitSet } from '../wire/safety'
import {
  jointLimitBounds,
  mapJointLimits,
  robotLimitBounds,
  withJointLimit,
  type JointLimitName,
} from './limit-entries'

const DEGREE = Math.PI / 180
type Degrees = Partial<Record<JointLimitName, number>>

/** Two joints that are alike. */
function limits(changed: Degrees) {
  const degrees = {
    jointMinPositions: -360,
    jointMaxPositions: 360,
    jointMaxVelocity: 180,
    normalMin: -170,
    normalMax: 170,
    reducedMin: -100,
    reducedMax: 100,
    speedlimitNormal: 120,
    speedlimitReduced: 60,
    ...changed,
  }
  // Both joints get the same value, so a change that reached the wrong joint would show.
  const lists = Object.entries(degrees).map(([name, value]) => [
    name,
    Array(2).fill(value * DEGREE),
  ])
  return { ...Object.fromEntries(lists), reducedModeDisable: true } as JointLimitSet
}
/**
 * Rounding to whole degrees hides the floating-point error of the conversion.
 */
const inDegrees = (set: JointLimitSet, joint: number) =>
  mapJointLimits(set, (list) => Math.round(list[joint] / DEGREE))

// Columns: changes to the defaults, the limit set, its new value, and the limits that follow. In
// the first case -168 lies below -160, so `reducedMin` becomes -160 and `reducedMax` is pushed to
// -160 + 7 = -153.
test.each<[Degrees, JointLimitName, number, Degrees]>([
  [
    { reducedMin: -168, reducedMax: -165 },
    'normalMin',
    -160,
    { reducedMin: -160, reducedMax: -153 },
  ],
  [{ normalMin: -100 }, 'normalMin', -170, { reducedMin: -170 }],
  [{}, 'normalMin', -150, {}],
  [{ reducedMin: 90 }, 'normalMax', 92, { reducedMin: 85, reducedMax: 92 }],
  [{ normalMax: 100 }, 'normalMax', 150, { reducedMax: 150 }],
  [{}, 'normalMax', 150, {}],
  [{}, 'speedlimitNormal', 40, { speedlimitReduced: 40 }],
  [{ speedlimitNormal: 60 }, 'speedlimitNormal', 90, { speedlimitReduced: 90 }],
  [{}, 'speedlimitNormal', 90, {}],
  [{ normalMax: 100 }, 'reducedMax', 50, {}],
])('with %j, %s = %d moves %j, and no other joint', (before, name, value, moved) => {
  const after = withJointLimit(limits(before), name, 1, value * DEGREE)
  expect(inDegrees(after, 1)).toEqual(inDegrees(limits({ ...before, ...moved, [name]: value }), 1))
  expect(inDegrees(after, 0)).toEqual(inDegrees(limits(before), 0))
})

// The span of 7 degrees shows in the bounds: `normalMin` ends at 170 - 7 = 163.
test.each<[JointLimitName, number, number]>([
  ['normalMin', -360, 163],
  ['normalMax', -163, 360],
  ['reducedMin', -170, 93],
  ['reducedMax', -93, 170],
  ['speedlimitNormal', 15, 180],
  ['speedlimitReduced', 1, 120],
])('%s is typed from %d to %d', (name, ...bounds) => {
  const { min, max } = jointLimitBounds(limits({}), name, 0)
  expect([min, max].map((bound) => Math.round(bound / DEGREE))).toEqual(bounds)
})

test('a robot limit is bounded by that of the other mode, unless that one is out of range', () => {
  const set = {
    limitRange: { min: [10, 10], max: [600, 600] },
    current: { normal: [300, 700], reduced: [100, 5] },
  } as RobotLimitSet
  // Order: row 0 normal, row 0 reduced, then row 1 likewise. In row 1 both 700 and 5 lie outside
  // 10 to 600, so neither narrows the other.
  const bounds = [0, 1].flatMap((row) =>
    (['normal', 'reduced'] as const).map((mode) => Object.values(robotLimitBounds(set, mode, row))),
  )
  expect(bounds.join(' ')).toBe('100,600 10,300 10,600 10,600')
})
