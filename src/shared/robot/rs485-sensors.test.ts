/*
 * Checks that a sensor's name is looked up within its type at any depth, and that ids stand in for
 * names not found.
 */
import { expect, test } from 'vitest'
import { rs485Name } from './rs485-sensors'

/**
 * `b1` comes twice: a search that ignored the type would find the gripper's first.
 */
const choices = [
  { id: 'gripper', children: [{ id: 'b1', disPlayName: 'Not this one' }] },
  {
    id: 'force',
    children: [
      { id: 'six', children: [{ id: 'b1', disPlayName: 'Feel', children: [{ id: 'm1' }] }] },
      { id: 'b2', children: [{ id: 'm2', disPlayName: 'Touch 2' }] },
    ],
  },
]

test.each([
  [{ type: 'force', brand: 'b1', model: 'm1' }, 'Feel/m1'],
  [{ type: 'force', brand: 'b2', model: 'm2' }, 'b2/Touch 2'],
  [{ type: 'force', brand: 'b9', model: 'm2' }, 'b9/m2'],
  [{ type: 'force', brand: 'b1' }, 'Feel'],
  [{}, ''],
])('%j is called "%s"', (sensor, name) =>
  expect(rs485Name(choices, { isActivate: true, ...sensor })).toBe(name),
)
