/*
 * Checks when a tapped action is called off and whether a toast tells of it. `tap` begins an
 * action that stays pending until the test answers it; then time, a dialog or a changed state acts
 * on it, and its signal and the toasts are read. Store, dialogs and toasts are shared between the
 * tests, so what one changes has to be put back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tell } from '@/kit/ask'
import { dialogs } from '@/kit/dialogs/open'
import { passing } from '@/kit/toasts/passing'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import { beginAction, endAction, type Action } from './actions'
import { beginConnection } from './connection/connection'
import { warnOfLateStop } from './motion/late-stop'
import { noteHeard } from './sdk/heard'

vi.mock('./carriers', () => import('@test/helpers/fake-robot'))

/**
 * The async form lets promises settle between timers, which a loop of awaited pauses needs to go
 * on.
 */
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const shown = () => [...passing.values()].length

beforeEach(() => {
  vi.useFakeTimers()
  passing.clear()
  dispatch('data/isStopPressed', false)
  dispatch('data/runStatusNow', 'Stopped')
})
afterEach(() => void vi.useRealTimers())

/** A tap whose answer is long in coming. */
function tap(expectedFor?: number) {
  // Set before `tap` returns, since `beginAction` calls its work before its first wait.
  let action!: Action
  let answer = () => {}
  const flow = beginAction((mine) => {
    action = mine
    return new Promise<void>((resolve) => (answer = resolve))
  }, expectedFor)
  return { action, answer: () => (answer(), flow) }
}

test.each<[string, () => unknown, isTold: boolean]>([
  ['a later tap', () => tap(), false],
  ['another choice', endAction, false],
  ['STOP', () => dispatch('data/isStopPressed', true), false],
  ['another control box', () => beginConnection({} as ControllerInfo, 0), false],
  ['a program that starts', () => dispatch('data/runStatusNow', 'Running'), true],
  ['an answer that is late', () => after(5500), true],
])('%s ends what a tap has begun, unless it has taken effect', async (_, happens, isTold) => {
  const { action } = tap()
  await happens()
  expect([action.signal.aborted, shown()]).toEqual([true, Number(isTold)])

  passing.clear()
  // Any change of this value ends an action, a release too, so the reset comes before the next
  // tap.
  dispatch('data/isStopPressed', false)
  dispatch('data/runStatusNow', 'Stopped')
  const effective = tap().action
  effective.done()
  await happens()
  expect([effective.signal.aborted, shown()]).toEqual([false, 0])
  endAction()
})

test('who is asked something meanwhile takes his time', async () => {
  const { action, answer } = tap()
  void tell('Stop the program?')
  // Each look, 250 ms apart, finds the new dialog and gives the full time again.
  await after(20_000)
  expect(action.signal.aborted).toBe(false)
  dialogs.value[0].answer()
  const arrived = new AbortController()
  void warnOfLateStop(arrived.signal) // asks nothing
  await after(5500)
  arrived.abort()
  expect(action.signal.aborted).toBe(true)
  await answer()
})

test('a step asks nothing: a notice that opens meanwhile gives it no more time', async () => {
  const { action, answer } = tap(1500)
  void tell('The battery is low.')
  // 1500 ms are six looks of 250 ms, so the limit has passed by 2000.
  await after(2000)
  expect(action.signal.aborted).toBe(true)
  dialogs.value[0].answer()
  await answer()
})

test('a silence of the controller ends it sooner, slow answers do not', async () => {
  // Comes before the tap, because whether a silence counts is decided once, when the action
  // begins.
  dispatch('ipConnect/controlWsRes', true)
  const topics = setInterval(noteHeard, 100)
  const { action, answer } = tap()
  await after(4000)
  expect(action.signal.aborted).toBe(false)
  clearInterval(topics)
  await after(1500)
  expect([action.signal.aborted, shown()]).toEqual([true, 1])
  dispatch('ipConnect/controlWsRes', false)
  await answer()
})
