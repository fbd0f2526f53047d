/*
 * Checks `viewFrame` against angles worked out by hand, and `frontFrame` against what a real `Eye`
 * reports once it has been stood up.
 */
import { PerspectiveCamera } from 'three'
import { expect, test } from 'vitest'
import { frameOf } from '@/shared/geometry/frame'
import type { Pose } from '@/shared/wire/robot'
import { Eye } from './eye'
import { frontFrame, viewFrame } from './view-frame'

const quarter = Math.PI / 2

// Columns: the eye's place, up, and the expected angles. The frame's x points to the eye and its z
// up: on the wall, x becomes the base's y and z its x.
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

test.each([
  ['upright', [0, 0, 1]],
  ['on the ceiling', [0, 0, -1]],
  ['on a wall', [0, 1, 0]],
  ['on a slope', [0.6, 0, 0.8]],
  ['that points forward', [1, 0, 0]],
  ['that points backward', [-1, 0, 0]],
])('the frame of an arm %s is known before its view is there', (_name, up) => {
  const document = new EventTarget()
  // Stands in for the canvas, with just events, a style and an owner document.
  const node = Object.assign(new EventTarget(), { style: {}, ownerDocument: document })
  let seen: Pose = []
  const eye = new Eye(new PerspectiveCamera(), node as never, (frame) => (seen = frame))
  eye.stand(up)
  // Compares rotation matrices, since different angles can describe the same turn.
  const turned = (frame: Pose) => frameOf(frame).rotation.flat()
  turned(frontFrame(up)).forEach((value, i) => expect(value).toBeCloseTo(turned(seen)[i]))
})
