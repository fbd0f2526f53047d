/*
 * Presses a button on a fake page and checks what is sent to the backend, whether the button
 * counts as held, and how often the operator is told something. The carriers, the toast and the
 * pointer handling are replaced, and time is faked, so a press lasts until the code under test
 * ends it. Each test starts with a connected arm that is running and a program that is stopped.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { createApp } from '@test/helpers/no-page'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { AlertCodeEnum, MsgTypeEnum } from '@/shared/wire/socket'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { hearBackend } from '../socket/backend-messages'
import { hold, type HoldConditions } from './hold'
import { moveOrder } from './move-orders'

/**
 * The factories of `vi.mock` run before the rest of the module, so what they use has to be hoisted
 * with them.
 */
const { toast, said } = vi.hoisted(() => ({ toast: vi.fn(), said: [] as unknown[] }))
vi.mock('@/kit/toast', () => ({ toast }))
vi.mock('@/kit/press', () => ({ LONG_PRESS: 350, pressOn: () => new AbortController() }))
vi.mock('../carriers', async () => ({
  ...(await import('@test/helpers/fake-robot')),
  backendCarrier: () => ({
    // A message with a `msgType` is noted by that number and a move by its type, so a whole press
    // reads as `speedJoint`, 1, 2.
    send: ({ data }: { data: { moveType: unknown; msgType?: number } }) =>
      said.push(data.msgType ?? data.moveType),
  }),
}))
const GO_ON = 1
const STOP = 2

beforeEach(() => {
  vi.useFakeTimers()
  // Emptied in place, because the fake carrier keeps pushing to this same array.
  said.length = 0
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/runStatusNow', 'Stopped')
})
afterEach(() => void vi.useRealTimers())

/** A finger is put on a button, and stays. */
async function press(conditions?: HoldConditions) {
  let button!: ReturnType<typeof hold>
  const setup = () => {
    button = hold(() => moveOrder('speedJoint', [0.2]), conditions)
    return () => null
  }
  createApp({ setup }).mount({})
  button.begin({ button: 0 } as PointerEvent)
  // Twice the faked `LONG_PRESS` of 350 ms, so a press that gets through is under way when this
  // returns.
  await vi.advanceTimersByTimeAsync(700)
  return button
}

test('a button is lit only while it moves the arm, and one that came too late says so', async () => {
  // A `prepare` that says no keeps the move from being sent, but the stop goes out all the same.
  const refused = await press({ prepare: () => false })
  expect([refused.isHeld.value, state.data.buttonIsPress, said]).toEqual([false, false, [STOP]])

  said.length = 0
  const late = await press()
  expect([late.isHeld.value, said]).toEqual([true, ['speedJoint', GO_ON]])
  const data = { type: 1, subType: 3, code: AlertCodeEnum.StartMoveMsgOverdue, msg: '', args: [] }
  hearBackend({ type: MsgTypeEnum.ALERT_MSG, data })
  // A whole second passes after the alert, to show that nothing more is sent once the stop is out.
  await vi.advanceTimersByTimeAsync(1000)
  expect([late.isHeld.value, said]).toEqual([false, ['speedJoint', GO_ON, STOP]])
  expect(toast).toHaveBeenCalledOnce()
})

test('an answer from behind a silence moves nothing, though the button is still held', async () => {
  // The mock counts across tests, and the one before has used it.
  toast.mockClear()
  // The preparation does agree, but only after 3000 ms. No move may follow then, just the stop and
  // one message to the operator.
  await press({ prepare: () => pause(3000).then(() => true) })
  await vi.advanceTimersByTimeAsync(5000)
  expect(said).toEqual([STOP])
  expect(toast).toHaveBeenCalledOnce()
})

test('a program that somebody starts while a button moves the arm ends at once, and so does the move', async () => {
  const button = await press()
  dispatch('data/runStatusNow', 'Running')
  // No time passes here, only what is already due runs: the stop may not wait for a timer.
  await vi.advanceTimersByTimeAsync(0)
  expect([button.isHeld.value, said.at(-1)]).toEqual([false, STOP])
  expect(robot.calls).toContain('getRuntimeMachine().abort()')
})
