import { afterAll, expect, test, vi } from 'vitest'
import { startBox } from '../box'
import { timeOf, type Course } from '../controller/arm-course'
import { track } from '../examples/handling'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { main, runProgram } from '@test/helpers/programs'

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

test('a broken file is an error before the arm moves', async () => {
  const { joints } = box.arm
  await expect(runProgram(box, main(track('broken.rec')))).rejects.toThrow('is damaged')
  expect(box.arm.joints).toBe(joints)
})
