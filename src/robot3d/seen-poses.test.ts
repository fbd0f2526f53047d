/*
 * Compares `seenPoses` with poses worked out by hand, for the frames it knows by name and for
 * "Table", which takes the branch of the chosen feature.
 */
import { expect, test } from 'vitest'
import { seenPoses } from './seen-poses'

const turn = Math.PI / 2
/**
 * Rounds each number, however deep, to six decimals. A tiny negative rounds to −0, which `toEqual`
 * tells from 0, hence the `|| 0`.
 */
const rounded = (value: unknown) =>
  JSON.parse(JSON.stringify(value), (_key, part) =>
    typeof part === 'number' ? Math.round(part * 1e6) / 1e6 || 0 : part,
  )

test.each([
  ['View', [[0, -1, 0, 0, 0, -1.570796]], [[2, 0, 0, 0, 0, -1.570796]]],
  ['Base', [[1, 0, 0, 0, 0, 0]], [[0, 2, 0, 0, 0, 0]]],
  [
    'Tool',
    [
      [0, 0, 0, 0, 0, 0],
      [1, 0, 0, 0, 0, 0],
    ],
    [
      [-1, 2, 0, 0, 0, 0],
      [1, 0, 0, 0, 0, 0],
    ],
  ],
  [
    'Table',
    [
      [1, -1, 0, 0, 0, 0],
      [1, 0, 0, 0, 0, 0],
    ],
    [[0, 1, 0, 0, 0, 0], true],
  ],
])('what is seen in the frame "%s"', (frame, tcp, target) => {
  const poses = {
    view: [0, 0, 0, 0, 0, turn],
    feature: [0, 1, 0, 0, 0, 0],
    tcp: [1, 0, 0, 0, 0, 0],
    target: [0, 2, 0, 0, 0, 0],
  }
  expect(rounded(seenPoses(frame, poses))).toEqual({ tcp, target })
})
