/*
 * Checks the arm's kinematics in both directions: joints give a pose, and the postures found for
 * that pose must lead back to it.
 */
import { expect, test } from 'vitest'
import { forwardKinematics, inverseKinematics, armPostures } from './kinematics'
import { pose_inverse, pose_trans } from './pose'

const HOME = [0, -15, 100, 25, 90, 0].map((angle) => (angle * Math.PI) / 180)

test('at home the tool points down in front of the arm', () => {
  const [x, , , ...angles] = forwardKinematics(HOME)
  expect(x).toBeGreaterThan(0.4)
  expect(angles).toEqual([Math.PI, expect.closeTo(0), expect.closeTo(0)])
})

test('every posture found for a pose holds that pose, and one of them is the one it came from', () => {
  // A fixed seed gives the same 500 postures on every run.
  let seed = 1
  const random = () => (seed = (seed * 16807) % 2147483647) / 2147483647
  const tool = [0.02, -0.03, 0.15, 0.3, -0.2, 0.4]
  for (let i = 0; i < 500; i++) {
    // Staying within ±3.05, short of π, keeps the angles comparable with results from -π to π.
    const joints = HOME.map(() => (random() * 2 - 1) * 3.05)
    const pose = forwardKinematics(joints, tool)
    const postures = armPostures(joints, pose, tool)
    for (const posture of postures) {
      // The pose left between the two is zero in place and angles when they agree.
      const error = pose_trans(pose_inverse(pose), forwardKinematics(posture, tool))
      expect(Math.hypot(...error)).toBeLessThan(1e-6)
    }
    const [found] = inverseKinematics(joints, pose, tool)
    expect(found).toEqual(joints.map((angle) => expect.closeTo(angle, 5)))
  }
})
