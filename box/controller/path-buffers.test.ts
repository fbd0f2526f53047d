/*
 * Checks that a joint path becomes valid only within its position, speed and acceleration limits,
 * and that the arm runs a valid one only from where the path begins. The tests share one arm and
 * one buffer name, and each load replaces the path before it.
 */
import { expect, test } from 'vitest'
import { pause } from '@/shared/waiting/pause'
import { Arm } from './arm'
import { Refused } from './arm-codes'
import { PathBuffers } from './path-buffers'
import { Reports } from './reports'

const arm = new Arm(new Reports(), 20)
const buffers = new PathBuffers(arm)

/** The first joint goes through these angles, counted from where it stands. */
function load(turns: number[]) {
  buffers.alloc('path', turns.length)
  buffers.append(
    'path',
    turns.map((turn) => arm.joints.with(0, arm.joints[0] + turn)),
  )
  buffers.evaluate('path', Array(6).fill(5), Array(6).fill(1), 0.1)
  return buffers.isValid('path')
}

// At 0.1 s a step, 0.11 rad means 1.1 rad/s, over the limit of 1. Going from 0 to 0.6 rad/s in one
// step means 6 rad/s², over 5. The pair of nines stands still, so only its position can fail.
test.each([
  ['too fast', [0, 0.11]],
  ['too sudden', [0, 0, 0.06]],
  ['beyond a joint limit', [9, 9]],
])('a path that is %s never becomes valid', (_, turns) => expect(load(turns)).toBe(false))

test('the arm follows a path only from its start', async () => {
  arm.power.on()
  while (arm.power.start()) await pause(20)
  while (arm.power.refusal) await pause(20)
  load([0.1, 0.12])
  expect(await buffers.move('path')).toBe(Refused.awayFromStart)

  const [before] = arm.joints
  load([0, 0.02, 0.05])
  expect(await buffers.move('path')).toBe(0)
  await arm.motion.ended
  expect(arm.joints[0]).toBeCloseTo(before + 0.05, 6)
})
