/*
 * Drives the STOP button with fake timers against a fake robot that notes the calls it gets. A tap
 * goes through `tapStop` to the orders for the arms, and the tests read the outcome from the
 * store, the open dialogs and the toasts. Whether a further tap stops again or releases depends on
 * the arm's mode, on a recent refusal and on whether the first STOP has arrived.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { MoveStatusEnum, MoveTypeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { backendWs } from '../socket/backend-socket'
import { releaseStop, repeatStop, tapStop } from './soft-stop'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
// The toast has to give back a function: the STOP keeps it as the sign that an arm has refused,
// and calls it before the next attempt.
vi.mock('@/kit/toast', () => ({ toast: vi.fn(() => () => {}) }))

const off = (arm: string) => `getRobotInterface("${arm}").getRobotManage().poweroff()`
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  robot.calls = []
  robot.answer = { poweroff: 0 }
  // This releases nothing while a STOP is still under way, so each test has to bring its own to an
  // end.
  releaseStop()
  dispatch('data/robotStatusNow', 'Running')
  dispatch('ipConnect/backendIP', '127.0.0.2')
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/robotArmNameList', ['rob1', 'rob2'])
})
afterEach(() => vi.useRealTimers())

test.each([-1, new Error('absent')])(
  'every arm is turned off, one with %s is named',
  async (failure) => {
    dispatch('data/freeDriveMode', true)
    // An answer under the whole chain goes before the one under `poweroff`, so only the second arm
    // fails.
    robot.answer[off('rob2')] = failure
    tapStop()
    await after(2000)
    expect(robot.calls.filter((call) => !call.includes('freedrive(false)'))).toEqual([
      off('rob1'),
      off('rob2'),
      'getRuntimeMachine().abort()',
    ])
    expect([state.data.freeDriveMode, dialogs.value]).toEqual([false, []])
    expect(vi.mocked(toast).mock.lastCall![0]).toContain('rob2')

    // With the chosen arm off, a tap would normally release STOP. The refusal is only 2 of its 10
    // seconds old, so the tap goes to the arms again.
    dispatch('data/robotStatusNow', 'PowerOff')
    robot.calls = []
    tapStop()
    await after(2000)
    expect(robot.calls).toContain(off('rob2'))
  },
)

test.each([new Error('no link'), -1])(
  'after %s it is sent again, told of after a second, and released by nothing until it has arrived',
  async (failure) => {
    robot.answer.poweroff = failure
    tapStop()
    await after(900)
    expect(dialogs.value).toHaveLength(0)
    // Neither a second tap nor a release counts while the order is under way.
    tapStop()
    releaseStop()
    await after(2000)
    expect([state.data.isStopPressed, dialogs.value.length]).toEqual([true, 1])

    robot.answer.poweroff = 0
    await after(300)
    expect([state.data.isStopPressed, dialogs.value.length]).toEqual([true, 0])
    dispatch('data/robotStatusNow', 'PowerOff')
    tapStop()
    expect(state.data.isStopPressed).toBe(false)
  },
)

test.each<[RobotModeType, isStopped: boolean]>([
  ['Running', true],
  ['Booting', true], // an input has turned it on again
  ['PowerOffing', false],
  ['Error', false],
  ['NoController', false],
])('a tap on a pressed STOP, with an arm in %s, stops again: %s', async (mode, isStopped) => {
  tapStop()
  await after(0)
  robot.calls = []
  dispatch('data/robotStatusNow', mode)
  tapStop()
  await after(0)
  // Both go together: either the order goes out and STOP stays pressed, or nothing goes out and it
  // is released.
  expect([robot.calls.includes(off('rob1')), state.data.isStopPressed]).toEqual(
    Array(2).fill(isStopped),
  )
})

test('without the controller the backend is asked to end what moves', () => {
  const tellBackend = vi.spyOn(backendWs, 'sendMoveMonitor')
  dispatch('ipConnect/controlWsRes', false)
  tapStop()
  expect(tellBackend).toHaveBeenCalledExactlyOnceWith(MoveStatusEnum.STOP, MoveTypeEnum.MOVE_JOINT)
})

test('one that has arrived does not go out again, and is not pressed at another control box', async () => {
  tapStop()
  await after(0)
  robot.calls = []
  // At the same address nothing is left to send, and STOP stays pressed. At another address it is
  // released, still without a call.
  repeatStop()
  expect(state.data.isStopPressed).toBe(true)
  dispatch('ipConnect/backendIP', '127.0.0.3')
  repeatStop()
  await after(0)
  expect([robot.calls, state.data.isStopPressed]).toEqual([[], false])
})

test.each<[age: number, calls: string[], lost: string[]]>([
  [
    50_000,
    [
      'getRuntimeMachine().abort()',
      'getRobotManage().poweroff()',
      'getMotionControl().stopLine(10,10)',
    ],
    ['127.0.0.9'],
  ],
  [61_000, [], ['127.0.0.2', '127.0.0.9']],
])(
  'what was tapped %i ms ago, before the page was loaded anew, goes on for the rest of its minute',
  async (age, calls, lost) => {
    // At 50 seconds the three stops of the present control box go out again, while the one for the
    // other address is lost at once. At 61 seconds all are too old. An address is listed once,
    // however many of its stops were lost.
    dispatch('data/lostStops', [])
    dispatch('data/stoppedAt', Date.now() - age)
    dispatch('data/unconfirmedStops', [
      { address: '127.0.0.2', arm: 0, name: 'program' },
      { address: '127.0.0.2', arm: 0, name: 'power' },
      { address: '127.0.0.2', arm: 0, name: 'move', move: MoveTypeEnum.MOVE_LINE },
      { address: '127.0.0.9', arm: 0, name: 'program' },
    ])
    // The abort is never confirmed, so after 12 more seconds, at 62 in all, it is lost too.
    robot.answer.abort = new Error('nobody has logged in')
    dispatch('ipConnect/controlWsRes', false)
    repeatStop()
    await after(0)
    expect([robot.calls, state.data.lostStops]).toEqual([calls, lost])
    await after(12_000)
    expect([state.data.unconfirmedStops, state.data.lostStops.length]).toEqual([[], 2])
  },
)

test('one that has never arrived is not pressed any more once it is given up', async () => {
  robot.answer.poweroff = new Error('no link')
  tapStop()
  await after(50_000)
  // The second tap starts the minute anew: at 100 seconds STOP is still pressed, and it is given
  // up at 110, before the last look at 112.
  tapStop()
  await after(50_000)
  expect([state.data.isStopPressed, dialogs.value.length]).toEqual([true, 1])
  await after(12_000)
  expect([state.data.isStopPressed, dialogs.value]).toEqual([false, []])
})
