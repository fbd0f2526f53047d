/*
 * Starts a whole box and sends three jogs through the held-motion handler, the last two at once,
 * to check that releasing the button brakes whichever order is moving the arm.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { MoveStatusEnum, MsgTypeEnum } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { until } from '@test/helpers/programs'
import { startBox } from '../box'
import { holdMotion } from './held-motion'

const PACE = 20

test('an order that overtakes another is braked like any other', async () => {
  const box = await startBox({ address: await freeAddress(), pace: PACE })
  onTestFinished(box.stop)
  const { arm } = box
  arm.power.on()
  // start() is refused until the arm is Idle, so it is tried again until it returns 0.
  await until(() => arm.power.start() === 0)
  await until(() => arm.power.mode === 'Running')
  const alert = vi.spyOn(box.clients, 'alert')
  const { start, hear } = holdMotion(box)
  const jog = (speed: number) =>
    start(MsgTypeEnum.START_MOVE_MSG, {
      moveType: 'speedJoint',
      needStopProgram: true,
      args: [[speed, 0, 0, 0, 0, 0], 1.5, 100],
    })

  await jog(0.05)
  await until(() => arm.motion.speeds[0] > 0)
  await Promise.all([jog(0.04), jog(-0.02)]) // the first still waits for the arm to brake
  expect(arm.motion.isSteady).toBe(false)

  hear({ msgType: MoveStatusEnum.STOP, moveType: 2 })
  // A jog that nobody stops runs on to the limit and ends with true; false shows that it was
  // broken off.
  expect(await arm.motion.ended).toBe(false) // not at the joint's limit
  expect(alert).not.toHaveBeenCalled()
})
