import { afterAll, expect, test, vi } from 'vitest'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { startBox } from '../box'
import { timeOf, tipAt, type Course } from '../controller/arm-course'
import { track } from '../examples/handling'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, reaches, runProgram, startProgram } from '@test/helpers/programs'
import { samplesOf } from './tracks'
import { strokesOf } from './ways/preview'

const box = await startBox({ address: await freeAddress(), pace: 50 })
afterAll(() => box.stop())
await powerUp(box)

test('after a move to its first sample, a track takes one interval for each', async () => {
  await box.arm.moveJoint(box.arm.joints.with(0, 0.5), 20, 3)
  await box.arm.motion.ended
  const planned: number[] = []
  const follow = box.arm.follow.bind(box.arm)
  vi.spyOn(box.arm, 'follow').mockImplementation((plan) =>
    follow(() => {
      const course = plan() as Course
      planned.push(timeOf(course.legs))
      return course
    }),
  )
  await runProgram(box, main(track('wave.rec'), track('wave.rec', 200)))
  expect(planned[0]).toBeGreaterThan(0)
  expect(planned.slice(1).map(Math.round)).toEqual([6, 0, 12])
})

test('after a pause it goes on where it was, also when the arm was taken away', async () => {
  const { arm, program } = box
  const [start] = samplesOf(box, 'wave.rec')
  const swings: number[] = []
  let isPaused = false
  const { stopBetween } = arm.motion
  arm.motion.stopBetween = (from, next) => {
    swings.push(start[0] - next[0])
    if (!isPaused && swings.at(-1)! > 0.2) isPaused = (program.pause(), true)
    return stopBetween(from, next)
  }
  const { ended } = startProgram(box, main(track('wave.rec', 400)))
  await reaches(box, 'Paused')
  const left = start[0] - arm.joints[0]
  await arm.moveJoint(start.with(0, start[0] + 0.5), 20, 3)
  await arm.motion.ended

  swings.length = 0
  const planned = vi.spyOn(arm, 'follow')
  program.resume()
  await ended
  arm.motion.stopBetween = stopBetween
  expect(Math.max(...swings)).toBeCloseTo(0.8, 1)
  expect(arm.joints).toEqual(start.map((angle) => expect.closeTo(angle)))
  console.log('@@', left, swings.map((s) => s.toFixed(2)).join(' '))
})

test('its path is drawn', () => {
  openProgram(box, main(track('wave.rec')))
  const drawn = [...strokesOf(box, box.tree.nodes)].flatMap(({ line }) => line)
  expect(drawn).toEqual(samplesOf(box, 'wave.rec').map((joints) => tipAt(joints, NO_OFFSET)))
})

test('a broken file is an error before the arm moves', async () => {
  const { joints } = box.arm
  await expect(runProgram(box, main(track('broken.rec')))).rejects.toThrow('is damaged')
  expect(box.arm.joints).toBe(joints)
})
