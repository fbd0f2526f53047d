/*
 * Plays recorded tracks on a real box and checks the courses that the arm plans for them: their
 * duration, the return after a pause, the drawn path and the failure on a damaged file. The tests
 * share one box, so each finds the arm where the one before left it. `notePlans` listens in on
 * `arm.follow` and only sees courses that begin after it was called.
 */
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { startBox } from '../box'
import { endOf, startOf, timeOf, tipAt, type Course, type Leg } from '../controller/arm-course'
import { track } from '../examples/handling'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, reaches, runProgram, startProgram } from '@test/helpers/programs'
import { samplesOf } from './tracks'
import { strokesOf } from './ways/preview'

const box = await startBox({ address: await freeAddress(), pace: 50 })
afterAll(() => box.stop())
await powerUp(box)
afterEach(() => vi.restoreAllMocks())

/** Grows with the legs of each course that the arm begins. */
function notePlans() {
  const planned: Leg[][] = []
  const follow = box.arm.follow.bind(box.arm)
  vi.spyOn(box.arm, 'follow').mockImplementation((plan) =>
    follow(() => {
      // The course is noted when the arm asks for it, not when `follow` is called, and is passed
      // on unchanged.
      const course = plan() as Course
      planned.push(course.legs)
      return course
    }),
  )
  return planned
}

test('after a move to its first sample, a track takes one interval for each', async () => {
  // Takes the arm away from the first sample, so that the move to it has a duration to measure.
  await box.arm.moveJoint(box.arm.joints.with(0, 0.5), 20, 3)
  await box.arm.motion.ended
  const planned = notePlans()
  await runProgram(box, main(track('wave.rec'), track('wave.rec', 200)))
  expect(timeOf(planned[0])).toBeGreaterThan(0)
  // The wave has 61 samples and so 60 intervals: 6 s as recorded, and 12 s at 200 ms each. The 0
  // between them is the second track's move to its first sample, where the first track has just
  // ended.
  expect(planned.slice(1).map(timeOf).map(Math.round)).toEqual([6, 0, 12])
})

test('after a pause the arm returns to where it left the track, and goes the rest', async () => {
  const { arm, program } = box
  const [start] = samplesOf(box, 'wave.rec')
  const { stopBetween } = arm.motion
  // Pauses in the middle of the track: the first joint swings down by 0.8, and the pause comes
  // when the next position is more than 0.2 below the start. The method is put back first, so this
  // happens once.
  arm.motion.stopBetween = (from, next) => {
    if (start[0] - next[0] > 0.2) {
      arm.motion.stopBetween = stopBetween
      program.pause()
    }
    return stopBetween(from, next)
  }
  const { ended } = startProgram(box, main(track('wave.rec', 400)))
  await reaches(box, 'Paused')
  const left = arm.joints.map((angle) => expect.closeTo(angle, 4))
  // Moves the paused arm to the other side of the start, so that resuming needs a real way back.
  expect(await arm.moveJoint(start.with(0, start[0] + 0.5), 20, 3)).toBe(0)
  await arm.motion.ended

  const planned = notePlans()
  program.resume()
  await ended
  // The first course after the pause has two legs: back to where the arm left the track, and from
  // there to its end.
  const [back, rest] = planned[0]
  expect([endOf([back]), startOf([rest])]).toEqual([left, left])
  // At 400 ms the 60 intervals take 24 s. The swing passes 0.2 after a sixth of that, at 4 s, so
  // about 20 s are left.
  expect(timeOf([rest])).toBeLessThan(24 - 3)
  expect(arm.joints).toEqual(start.map((angle) => expect.closeTo(angle, 4)))
})

test('its path is drawn', () => {
  openProgram(box, main(track('wave.rec')))
  const drawn = [...strokesOf(box, box.tree.nodes)].flatMap(({ line }) => line)
  expect(drawn).toEqual(samplesOf(box, 'wave.rec').map((joints) => tipAt(joints, NO_OFFSET)))
})

test('a broken file is an error before the arm moves', async () => {
  const { joints } = box.arm
  await expect(runProgram(box, main(track('broken.rec')))).rejects.toThrow('is damaged')
  // `toBe` compares identity: the arm still holds the very same array of joints, so it has not
  // moved at all.
  expect(box.arm.joints).toBe(joints)
})
