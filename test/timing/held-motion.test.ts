/*
 * Plays an operator's page against one simulated box. An order stamped an hour behind the box's
 * clock has to be refused, one stamped by that clock has to start the motion, and from then on
 * heartbeats alone keep it going until they cease.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, expect, test } from 'vitest'
import { AlertCodeEnum, MsgTypeEnum } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box/box'

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { connect } = clientOf(box)
afterAll(box.stop)

test('a held motion needs fresh orders and ends in silence', async () => {
  await powerUp(box)
  const page = await connect()
  const order = (timeStamp: number) =>
    page.say(MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG, {
      moveType: 'speedJoint',
      needStopProgram: true,
      args: [[0.02, 0, 0, 0, 0, 0], 1.5, 100],
      timeStamp,
    })
  // The offset is one hour in ms, so an order stamped with plain Date.now() reaches the box
  // 3,600,000 ms old.
  box.clock.offset = 3_600_000
  order(Date.now())
  expect(await page.hear(MsgTypeEnum.ALERT_MSG)).toMatchObject({
    code: AlertCodeEnum.StartMoveMsgOverdue,
  })
  expect(box.arm.motion.isSteady).toBe(true)

  order(box.clock.now())
  let lastBeat = 0
  // Three waits of 300 ms make 900 ms, longer than the 550 ms granted below, so the arm still
  // moves at the last look only if the beats count.
  for (let beat = 0; beat < 3; beat++) {
    await wait(300)
    expect(box.arm.motion.isSteady).toBe(false)
    page.say(MsgTypeEnum.MOVE_HEART_MSG, { msgType: 1, moveType: 2 })
    lastBeat = performance.now()
  }
  while (!box.arm.motion.isSteady) await wait(5)
  expect(performance.now() - lastBeat).toBeLessThan(550)
  await page.leave()
  box.clock.offset = 0
})
