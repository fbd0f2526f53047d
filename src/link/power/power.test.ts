/*
 * Runs the power orders against a fake robot, which notes each chain of calls as text in
 * `robot.calls` and answers with what stands in `robot.answer`. The tests dispatch the arm's mode
 * and the program's state themselves, so an order that is answered changes neither. An order to
 * turn off can outlive its test, so those that leave one open have to end it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import type { RobotModeType, RuntimeState } from '@/shared/robot/constants'
import type { ControllerInfo } from '@/shared/robot/machine'
import { toast } from '@/kit/toast'
import { dispatch } from '@/store'
import { beginAction, endAction } from '../actions'
import { isStopping, resendStops } from '../motion/until-confirmed'
import { beginConnection, endConnection } from '../connection/connection'
import { powerOff, powerOffAndWait, powerOn, releaseBrakes } from './power'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

beforeEach(() => {
  robot.calls = []
  robot.answer = { setPayload: 0 }
  dispatch('data/isStopPressed', false)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('data/robotStatusNow', 'PowerOff')
})

const off = 'getRobotManage().poweroff()'
const abort = 'getRuntimeMachine().abort()'
// The first two modes mean that there is no arm to reach, so nothing goes out even while a program
// runs. Otherwise only `Stopped` spares the abort: `Idle` gets one as well.
test.each<[RobotModeType, RuntimeState, string[]]>([
  ['NoController', 'Running', []],
  ['Disconnected', 'Running', []],
  ['Booting', 'Stopped', [off]],
  ['BrakeReleasing', 'Stopped', [off]],
  ['Running', 'Paused', [off, abort]],
  ['Running', 'Idle', [off, abort]],
])('off in the mode %s with a program that is %s', async (mode, runtime, calls) => {
  dispatch('data/robotStatusNow', mode)
  dispatch('data/runStatusNow', runtime)
  powerOff()
  await vi.waitUntil(() => !isStopping())
  expect(robot.calls).toEqual(calls)
})

test.each([
  ['is refused', -1, 1],
  ['gets no answer', new Promise(() => {}), 0], // it goes out again
])('only a refused order to turn off is told as failed: one that %s', async (_, answer, times) => {
  vi.mocked(toast).mockClear()
  dispatch('data/robotStatusNow', 'Running')
  robot.answer.poweroff = answer
  powerOff()
  await new Promise((done) => setTimeout(done, 1500))
  // A refusal, -1, ends the order and shows one toast: [false, 1]. Without an answer it stays
  // under way and silent: [true, 0].
  expect([isStopping(), vi.mocked(toast).mock.calls.length]).toEqual([!times, times])
  // Lets the order that is still open be answered, or it would run on into the next test.
  robot.answer.poweroff = 0
  resendStops()
  await vi.waitUntil(() => !isStopping())
})

test.each([
  [0, undefined],
  [-211, 'Bad state: Robot is not in required safety mode'],
  [new Error('no link'), 'Unexpected error in robot data access, please try again later'],
])('after %s to a startup the operator reads: %s', async (answer, text) => {
  vi.mocked(toast).mockClear()
  robot.answer.startup = answer
  await releaseBrakes()
  expect(vi.mocked(toast).mock.calls[0]?.[0]).toBe(text)
})

test('all who wait for the arm to be off share one order, and hear when it stays on', async () => {
  vi.useFakeTimers()
  dispatch('data/robotStatusNow', 'Running')
  const both = Promise.all([powerOffAndWait(), powerOffAndWait()])
  // The arm is looked at every 500 ms. The look at 500 still finds it running, the mode changes at
  // 700, and the look at 1000 sees it.
  await vi.advanceTimersByTimeAsync(700)
  dispatch('data/robotStatusNow', 'PowerOff')
  await vi.advanceTimersByTimeAsync(500)
  expect(await both).toEqual([true, true])
  expect(robot.calls).toEqual([off])

  dispatch('data/robotStatusNow', 'Running')
  const stuck = powerOffAndWait()
  // 20 looks, 500 ms apart, take 10 seconds before the wait gives up.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await stuck).toBe(false)
  vi.useRealTimers()
})

test('an arm that is chosen meanwhile, and is off, does not count', async () => {
  dispatch('data/robotStatusNow', 'Running')
  const waiting = powerOffAndWait()
  // The wait holds the signal of the arm it began with, so it rejects although the store says
  // `PowerOff` by the next look.
  endConnection()
  dispatch('data/robotStatusNow', 'PowerOff')
  await expect(waiting).rejects.toThrow('The connection was given up')
  beginConnection({} as ControllerInfo, 0)
  resendStops()
})

test('an arm whose payload is refused, or that is stopped meanwhile, gets no power', async () => {
  const payload = 'getRobotConfig().setPayload(2,[0,0,0],[0,0,0],[0,0,0,0,0,0])'
  robot.answer.setPayload = -5
  const start = () => beginAction((action) => powerOn(action, { mass: 2 }))
  expect(await start()).toBe(-5)
  expect(robot.calls).toEqual([payload])

  robot.answer.setPayload = 0
  const started = start()
  // Pressed and released before the payload is answered: the action stays called off, so no
  // `poweron` follows.
  dispatch('data/isStopPressed', true)
  dispatch('data/isStopPressed', false)
  await expect(started).rejects.toThrow('called off')
  expect(robot.calls).toEqual([payload, payload])

  // Ended before `powerOn` begins, so not even the payload goes out.
  const calledOff = beginAction((action) => (endAction(), powerOn(action, { mass: 2 })))
  await expect(calledOff).rejects.toThrow('called off')
  expect(robot.calls).toEqual([payload, payload])

  // In an emergency stop the payload is skipped and counts as accepted, so `poweron` is the only
  // new call after the two payloads.
  dispatch('data/safetyModeTypeNow', 'RobotEmergencyStop')
  await start()
  expect(robot.calls.slice(2)).toEqual(['getRobotManage().poweron()'])
})
