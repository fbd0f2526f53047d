/*
 * Checks how external axes are turned into move commands, singly and as a group. The installed
 * group and the controller's report differ in order and content on purpose, so a mix-up of their
 * indexes shows as a wrong position or a wrong argument. The last tests cover axes without a known
 * position and the limit of a step.
 */
import { expect, test } from 'vitest'
import type { ExternalAxisRecord } from '@/shared/wire/installation'
import { jogAxis, moveAxis, movingGroup, stepTarget } from './moves'

const record = (name: string, more: Partial<ExternalAxisRecord> = {}) =>
  ({
    id: `${name}-id`,
    name,
    type: 0,
    minDistance: -1,
    maxDistance: 0.51,
    ...more,
  }) as ExternalAxisRecord

/**
 * `Spare` is marked as not defined and must not turn up among the moving axes.
 */
const installed = {
  groupId: 'cell',
  groupName: 'Cell',
  primaryAxisName: 'Table',
  children: [record('Table'), record('Lift'), record('Spare', { hasDefined: false })],
}
/**
 * `Rail` belongs to no installed group, and the other two stand in reverse order: `Table` has to
 * find 0.2 at index 2.
 */
const heard = { names: ['Rail', 'Lift', 'Table'], positions: [9, 0.1, 0.2] }

const group = (isTogether: boolean, controller = heard) =>
  movingGroup(installed, controller, isTogether)

test('an axis is moved by name, or with its group, which leaves the others where they are', () => {
  const single = group(false)
  const [table, lift] = single.axes
  expect(single.axes.map(({ name, position }) => [name, position])).toEqual([
    ['Table', 0.2],
    ['Lift', 0.1],
  ])
  expect(jogAxis(single, lift, -1)).toEqual({
    command: 'speedExtJoint',
    args: [-0.2, 1.5, 100],
    axis: 'Lift',
  })
  expect(moveAxis(single, table, 0.5)).toEqual({
    command: 'moveExtJoint',
    args: [0.5, 0.2, 1.5, 0],
    axis: 'Table',
  })

  const together = group(true)
  // Speeds in the group's order: `Table` gets 0, so only `Lift` moves.
  expect(jogAxis(together, lift, -1)?.args).toEqual(['Cell', [0, -0.2], 1.5, 10000])
  // A group move needs a target for each axis, so `Lift` is given its present 0.1.
  expect(moveAxis(together, table, 0.5)?.args).toEqual(['Cell', [0.5, 0.1], 1.5, 0.2])
})

test.each([
  ['before the first positions', { ...heard, positions: [] }, [false, false], [false, false]],
  [
    'with an axis that the controller has not',
    { names: ['Table'], positions: [0.2] },
    [true, false],
    [false, false],
  ],
])('%s only what has a place is moved', (_when, controller, alone, withGroup) => {
  // With `Lift` unknown to the controller, `Table` still moves alone, but the group command would
  // lack a place for `Lift`, so neither axis may move with the group.
  for (const [isTogether, expected] of [
    [false, alone],
    [true, withGroup],
  ] as const) {
    const moving = group(isTogether, controller)
    expect(moving.axes.map((axis) => !!jogAxis(moving, axis, 1))).toEqual(expected)
    expect(moving.axes.map((axis) => !!moveAxis(moving, axis, 0))).toEqual(expected)
  }
})

test('a step ends at the limit', () => {
  const [table] = group(false).axes
  // One degree is about 0.017, and 0.5 + 0.017 would pass the maximum of 0.51.
  expect(stepTarget({ ...table, position: 0.5 }, Math.PI / 180)).toBe(0.51)
  expect(stepTarget(table, -0.1)).toBeCloseTo(0.1)
})
