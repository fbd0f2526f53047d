import { expect, test } from 'vitest'
import { viewFrame } from './view-frame'

const quarter = Math.PI / 2

test.each([
  ['from the front', [4.5, 0, 0], [0, 0, 1], [0, 0, 0]],
  ['a quarter round, against the clock', [0, 4.5, 0], [0, 0, 1], [0, 0, quarter]],
  ['an arm that hangs from the ceiling', [4.5, 0, 0], [0, 0, -1], [Math.PI, 0, 0]],
  ['an arm on a wall', [0, 2, 0], [1, 0, 0], [quarter, 0, quarter]],
])('%s', (_name, eye, up, angles) => {
  const [x, y, z, ...turns] = viewFrame(eye, up)
  expect([x, y, z]).toEqual([0, 0, 0])
  turns.forEach((turn, axis) => expect(turn).toBeCloseTo(angles[axis]))
})
