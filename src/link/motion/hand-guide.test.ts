/*
 * Guides a fake robot by hand, which records the calls it gets and answers as set by `answer`.
 * Time is faked as well, because an order counts only by what `isFreedriveEnabled` says 200 ms
 * later and, if that is not what was wanted, 500 ms after that. The advances of 200 and 700 ms
 * stand for the first look and for both.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { dispatch, state } from '@/store'
import { putArmBack } from '../connection/before-leaving'
import { NotSent } from '../sdk/until-heard'
import { beginGuiding, endGuiding, type GuideOrder } from './hand-guide'
import { isStopping } from './until-confirmed'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const guiding: GuideOrder = [Array(6).fill(1), [0, 0, 0, 0, 0, 0]]
/**
 * Questions about the state are left out, so that the tests compare just what was ordered, in its
 * order.
 */
const orders = () =>
  robot.calls
    .map((call) => call.replace('getRobotManage().', ''))
    .filter((call) => call !== 'isFreedriveEnabled()')

/** The controller ends up guided, or not. */
const answer = (isGuided: boolean) =>
  (robot.answer = {
    freedrive: 0,
    handguideMode: 0,
    exitHandguideMode: 0,
    isFreedriveEnabled: isGuided,
  })

beforeEach(() => {
  vi.useFakeTimers()
  robot.calls = []
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('ipConnect/controlWsRes', true)
})

// Without a sensor the version decides between `freedrive` and `handguideMode`; with one, even
// 1.24.0 is given directions. The way out has to match the way in.
test.each([
  ['1.29.0', false, 'freedrive(true)', 'freedrive(false)'],
  ['1.24.0', true, 'handguideMode([1,1,1,1,1,1],[0,0,0,0,0,0])', 'exitHandguideMode()'],
  ['1.30.0', false, 'handguideMode([],[0,0,0,0,0,0])', 'exitHandguideMode()'],
])('version %s, with a sensor: %s', async (version, hasSensor, on, off) => {
  dispatch('ipConnect/backendInterfaceVersion', version)
  answer(true)
  void beginGuiding(hasSensor ? guiding : [[], guiding[1]], hasSensor)
  await vi.advanceTimersByTimeAsync(200)
  expect(state.data.freeDriveMode).toBe(true)

  answer(false)
  void endGuiding(hasSensor)
  await vi.advanceTimersByTimeAsync(200)
  expect(state.data.freeDriveMode).toBe(false)
  expect(orders()).toEqual([on, off])
})

test('an arm that is not let go within 700 ms is held again, and one that can not be held is told of', async () => {
  answer(false)
  void beginGuiding(guiding, true)
  await vi.advanceTimersByTimeAsync(700)
  expect(orders().at(-1)).toBe('exitHandguideMode()')
  expect(dialogs.value).toHaveLength(1)
  dialogs.value[0].answer()
  // Lets the look after the holding order see an arm that is held. With the answer below already
  // set, it would take the arm for still guided.
  await vi.advanceTimersByTimeAsync(200)

  answer(true)
  void endGuiding(true)
  await vi.advanceTimersByTimeAsync(700)
  expect(dialogs.value).toHaveLength(1)
  dialogs.value[0].answer()
})

test('ended before it was verified, or told as not carried out, it has not failed', async () => {
  answer(false)
  void beginGuiding(guiding, true)
  // This raises `ends` while the beginning still waits for its looks, so their failure is no
  // longer told.
  void endGuiding()
  await vi.advanceTimersByTimeAsync(1000)
  robot.calls = []
  // `NotSent` counts as dealt with: no holding order follows and no dialog opens, which leaves the
  // one attempt to begin.
  robot.answer.handguideMode = Promise.reject(new NotSent('The controller is silent'))
  void beginGuiding(guiding, true)
  await vi.advanceTimersByTimeAsync(1000)
  expect([orders().length, dialogs.value]).toEqual([1, []])
})

test('a running program keeps its arm, but an arm can be held again at any time', async () => {
  answer(false)
  dispatch('data/runStatusNow', 'Running')
  dispatch('data/robotStatusNow', 'Idle')
  void beginGuiding(guiding, true)
  expect(orders()).toEqual([])
  void endGuiding(true)
  // After 100 ms the first look is still to come, yet the stop is over already, since `sendEnd`
  // waits for that look outside `endForSure`.
  await vi.advanceTimersByTimeAsync(100)
  expect([orders(), isStopping()]).toEqual([['exitHandguideMode()'], false]) // other orders may leave
})

test.each([
  ['follows the hand', () => dispatch('data/freeDriveMode', true)],
  ['was just told to follow the hand', () => void beginGuiding(guiding, true)],
])('an arm that %s is held before the page leaves it', async (_, guide) => {
  answer(false)
  guide()
  const isHeld = putArmBack()
  // In the second case the beginning has its own two looks to finish. Only after them is
  // `isBeginning` cleared, and `putArmBack` has nothing left to do.
  await vi.advanceTimersByTimeAsync(700)
  expect(await isHeld).toBe(true)
  expect(orders().at(-1)).toBe('exitHandguideMode()')
  expect(putArmBack()).toBe(undefined)
})
