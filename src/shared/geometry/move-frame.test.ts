/*
 * Pins how poses, speeds and steps pass between the base and a chosen frame. The frames below are
 * shared: `DOWN` turns y and z round, `TABLE` lays its x along the base's y, and each row gives
 * what the base should see.
 */
import { expect, test } from 'vitest'
import { jogSpeeds, seenFrom, stepped, type MoveAxis } from './move-frame'
import { pose_trans } from './pose'

const QUARTER = Math.PI / 2
const BASE = [0, 0, 0, 0, 0, 0]
const DOWN = [0.4, 0, 0.3, Math.PI, 0, 0]
const TABLE = [0.5, -0.2, 0.1, 0, 0, QUARTER]

/**
 * Only the places of `wanted` are compared, to within 5e-10 and angle by angle, so the same
 * orientation written with other angles would fail.
 */
const expectPose = (pose: number[], wanted: number[]) =>
  wanted.forEach((value, i) => expect(pose[i]).toBeCloseTo(value, 9))

test.each([
  ['the base', BASE, [0.1, 0, 0.4, 0, 0, 1], [0.1, 0, 0.4, 0, 0, 1]],
  ['a tool that points down', DOWN, [0, 0.1, 0.2, 0, 0, 0], [0.4, -0.1, 0.1, Math.PI, 0, 0]],
  ['a table turned by 90°', TABLE, [0.1, 0, 0, 0, 0, 0], [0.5, -0.1, 0.1, 0, 0, QUARTER]],
])('a pose typed in the frame of %s', (_name, frame, typed, inBase) => {
  expectPose(pose_trans(frame, typed), inBase)
  expectPose(seenFrom(frame, inBase), typed)
})

test.each<[string, number[], MoveAxis, number[]]>([
  ['X of the base', BASE, 0, [0.05, 0, 0, 0, 0, 0]],
  ['X of the table', TABLE, 0, [0, 0.05, 0, 0, 0, 0]],
  ['Z of the tool', DOWN, 2, [0, 0, -0.05, 0, 0, 0]],
  ['RZ of the tool', DOWN, 5, [0, 0, 0, 0, 0, -0.05]],
  ['RX of the table', TABLE, 3, [0, 0, 0, 0, 0.05, 0]],
])('a held button for %s moves the arm in the base', (_name, frame, axis, speeds) => {
  // Exact equality works because `jogSpeeds` rounds: for X of the table, 0.05·cos(π/2) would
  // otherwise leave about 3e-18 at x.
  expect(jogSpeeds(frame, axis, 0.05)).toEqual(speeds)
})

test.each<[string, number[], MoveAxis, number, number[]]>([
  ['X of the base', BASE, 0, 0.001, [0.401, 0, 0.3, Math.PI, 0, 0]],
  ['X of the table', TABLE, 0, 0.001, [0.4, 0.001, 0.3, Math.PI, 0, 0]],
  ['Z of the tool', DOWN, 2, 0.001, [0.4, 0, 0.299, Math.PI, 0, 0]],
  ['RZ of the tool', DOWN, 5, 0.1, [0.4, 0, 0.3, Math.PI, 0, -0.1]],
  ['RX of the table', TABLE, 3, 0.1, [0.4, 0, 0.3, -Math.PI, 0.1, 0]],
])('a step along or about %s', (_name, frame, axis, size, wanted) => {
  const target = stepped(frame, DOWN, axis, size)
  // Composing both with zeros writes them in the same kind of angles, whichever of π and -π the
  // row uses.
  expectPose(pose_trans(target, BASE), pose_trans(wanted, BASE))
})
