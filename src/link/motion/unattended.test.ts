/*
 * Runs `useUnattendedRun` inside a mounted component, with a fake robot, fake timers and the
 * store. `begin` starts a run of two moves and halts the clock while the first is under way. A
 * test then changes the store, a flag or the robot's answers, and reads the outcome together with
 * the orders that reached the robot. `beforeEach` sets up an arm that may move, so that a test
 * spoils just what it is about.
 */
import { h, KeepAlive, nextTick, shallowRef, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { passing } from '@/kit/toasts/passing'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import { createApp } from '@test/helpers/no-page'
import { putArmBack } from '../connection/before-leaving'
import { resendStops } from './until-confirmed'
import { useUnattendedRun } from './unattended'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

const [HERE, FIRST, SECOND] = [0, 1, 2].map((angle) => Array<number>(6).fill(angle))
const PACE = { acceleration: 1.5, speed: 0.2 }
const isLocked = shallowRef(false)
const isShown = shallowRef(true)
let app: App
let run: ReturnType<typeof useUnattendedRun>

const Wizard = {
  setup() {
    run = useUnattendedRun({ isLocked: () => isLocked.value })
    return () => null
  },
}

beforeEach(() => {
  vi.useFakeTimers()
  isLocked.value = false
  isShown.value = true
  robot.calls = []
  // Exec id 1 is a motion that goes on: `stands` wants -1, so a move waits until a test calls
  // `standAt`.
  robot.answer = {
    getJointPositions: HERE,
    getExecId: 1,
    isSteady: true,
    moveJoint: 0,
    stopJoint: 0,
  }
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/safetyModeTypeNow', 'Normal')
  dispatch('data/runStatusNow', 'Stopped')
  // Within `KeepAlive` a hidden `Wizard` is deactivated, not unmounted, so `isShown` tries the
  // screen that is kept.
  app = createApp(() => h(KeepAlive, () => isShown.value && h(Wizard)))
  app.mount({})
})
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const orders = () => robot.calls.flatMap((call) => /abort|moveJoint|stopJoint/.exec(call) ?? [])
const standAt = (joints: number[]) =>
  Object.assign(robot.answer, { getJointPositions: joints, getExecId: -1 })

/** Gives, once the arm is on its first way, what waits for the end. */
async function begin() {
  const outcome = run.start(async ({ goTo }) => [await goTo(FIRST, PACE), await goTo(SECOND, PACE)])
  await vi.advanceTimersByTimeAsync(300)
  // A function, since `await begin()` would wait for a bare promise of the outcome too, and never
  // return during the first way.
  return async () => (await vi.advanceTimersByTimeAsync(5000), outcome)
}

test('it ends a running program, and goes on only from where the joints have settled', async () => {
  dispatch('data/runStatusNow', 'Running')
  const end = await begin()
  expect(orders()).toEqual(['abort', 'moveJoint'])
  standAt(FIRST)
  // Two looks of 50 ms: the second move must be ordered before the joints read `SECOND`, or `goTo`
  // finds the arm there already and gives false.
  await vi.advanceTimersByTimeAsync(100)
  standAt(SECOND)
  expect(await end()).toEqual({ end: 'done', result: [true, true] })
  expect(orders()).toEqual(['abort', 'moveJoint', 'moveJoint'])
})

test.each<[string, () => unknown, string]>([
  ['Stop', () => run.stop(), 'stopped'],
  ['a hidden screen', () => ((isShown.value = false), nextTick()), 'left'],
  ['the way to another arm', () => void putArmBack(), 'left'],
  ['a lock', () => (isLocked.value = true), 'robot'],
  ['a protective stop', () => dispatch('data/safetyModeTypeNow', 'ProtectiveStop'), 'robot'],
  ['a program that starts', () => dispatch('data/runStatusNow', 'Running'), 'robot'],
  ['a lost link', () => dispatch('ipConnect/backendWsRes', false), 'link'],
])('%s stops the arm at once, and no move follows', async (_, act, why) => {
  const end = await begin()
  await act()
  // Lets promises run without time passing: the stop may wait for no timer.
  await vi.advanceTimersByTimeAsync(0)
  expect(orders()).toEqual(['moveJoint', 'stopJoint'])
  standAt(FIRST)
  expect(await end()).toEqual({ end: why })
  expect(orders()).toHaveLength(2)
})

test('a motion that ends beside its target is no arrival', async () => {
  const end = await begin()
  // One joint is 0.002 rad off. 12 looks of 50 ms find the arm steady but elsewhere, so after
  // about 600 ms `untilSettled` throws and the arm is stopped.
  standAt(FIRST.with(2, 0.998))
  expect((await end()).end).toBe('move')
  expect(orders()).toEqual(['moveJoint', 'stopJoint'])
})

test.each<[string, () => unknown]>([
  ['on a locked page', () => (isLocked.value = true)],
  ['without power', () => dispatch('data/robotStatusNow', 'Idle')],
])('it does not begin %s', async (_, act) => {
  act()
  expect((await (await begin())()).end).toBe('notReady')
  expect(robot.calls).toEqual([])
})

test('it does not begin behind a silence, but goes on behind a later one', async () => {
  const late = () => new Promise((tell) => setTimeout(tell, 3000, HERE))
  robot.answer.getJointPositions = late()
  expect((await (await begin())()).end).toBe('link')
  expect(orders()).toEqual([])

  robot.answer.getJointPositions = HERE
  const end = await begin()
  // The first move has ended the watch for silence, so 3 s without an answer are only waited out.
  // What then comes is not -1 and counts as still moving.
  robot.answer.getExecId = late()
  await vi.advanceTimersByTimeAsync(3000)
  standAt(FIRST)
  await vi.advanceTimersByTimeAsync(100)
  standAt(SECOND)
  expect((await end()).end).toBe('done')
})

test('the operator hears of a stop that does not get through until it does, by the next link', async () => {
  const end = await begin()
  robot.answer.stopJoint = new Error('closed')
  dispatch('ipConnect/controlWsRes', false)
  // 11 attempts with 100 ms between them fail in about a second. The run ends then, while the stop
  // stays noted and the dialog open.
  expect(await end()).toEqual({ end: 'link' })
  expect(dialogs.value).toHaveLength(1)
  robot.answer.stopJoint = 0
  resendStops()
  await vi.advanceTimersByTimeAsync(0)
  expect(dialogs.value).toHaveLength(0)
})

test('a stop that the controller refuses is told, but not for ever', async () => {
  const end = await begin()
  robot.answer.stopJoint = -1
  isLocked.value = true
  // The control link is up, so after the 11 attempts the refusal is final: a toast of 10 s, and
  // nothing is left to resend.
  await vi.advanceTimersByTimeAsync(3000)
  expect([...passing.values()]).toMatchObject([
    { text: expect.stringContaining('may still be moving') },
  ])
  expect(await end()).toEqual({ end: 'robot' })
  expect(dialogs.value).toHaveLength(0)
})
