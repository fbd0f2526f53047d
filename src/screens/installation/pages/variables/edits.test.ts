/*
 * Checks the edits of a variable as plain values: how its range makes room for the value, what a
 * new type fills in, which fields are sent, and which feature a taught waypoint gets.
 */
import { expect, test } from 'vitest'
import { editBody, rangeEdit, typeEdit } from './edits'
import { taughtWaypoint, waypointOf } from './waypoint'

// With the value 5.5, a maximum of 8 pulls the minimum 7 down to floor(5.5) = 5, and a minimum of
// 0 lifts the maximum 3 to 6. A bound that shuts the value out gives undefined.
test.each([
  ['3', [0, 9], 'minimum', 4, undefined],
  ['3', [0, 9], 'maximum', 2, undefined],
  ['10', [0, 20], 'minimum', 9, [9, 20]], // as texts, "9" is the larger
  ['5.5', [7, 10_000], 'maximum', 8, [5, 8]],
  ['5.5', [-10_000, 3], 'minimum', 0, [0, 6]],
] as const)('%s in %j with the %s %d', (value, [minimum, maximum], bound, number, range) => {
  expect(rangeEdit({ name: 'a', value, minimum, maximum }, bound, number)).toEqual(
    range && { minimum: range[0], maximum: range[1] },
  )
})

test('another type brings its first value, Any keeps the old one, and only known fields are sent', () => {
  const old = { name: 'a', value: '7', defaultValue: '6', minimum: 1, maximum: 9, hide: 0 }
  // The strict comparison would also fail on a `sync` key that is present but undefined.
  expect(editBody({ ...old, ...typeEdit('Any', 6) })).toStrictEqual({
    name: 'a',
    persistVariableType: 'Any',
    value: '7',
    defaultValue: '6',
    minimum: 0,
    maximum: 0,
  })
  expect(waypointOf({ ...old, ...typeEdit('Waypoint', 7) })?.joint).toEqual(Array(7).fill(0))
})

test('a pose that was taught in the base does not keep the feature of before', () => {
  const pose = [1, 2, 3, 0, 0, 0]
  const before = { pose, joint: pose, tcpOffset: pose, feature: pose, featureId: 'table' }
  const answer = { changePose: pose, changeJointPositions: pose, changeFeatureName: 'Base' }
  expect(taughtWaypoint(answer, before)).toMatchObject({
    featureId: undefined,
    feature: [0, 0, 0, 0, 0, 0],
  })
})
