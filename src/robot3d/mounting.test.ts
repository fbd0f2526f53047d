import { expect, test } from 'vitest'
import { upFrom } from './mounting'

test.each([
  [
    [0, 0, -9.81],
    [0, 0, 1],
  ],
  [
    [9.81, 0, 0],
    [-1, 0, 0],
  ],
  [[0, -9.81], undefined], // the arm hasn't told all yet
  [[], undefined],
])('gravity %j', (gravity, up) => {
  expect(upFrom(gravity)).toEqual(up)
})
