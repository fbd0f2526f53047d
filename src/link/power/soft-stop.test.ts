import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { MoveStatusEnum, MoveTypeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { endConnection } from '../connection/connection'
import { backendWs } from '../socket/backend-socket'
import { releaseStop, repeatStop, tapStop } from './soft-stop'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn(() => () => {}) }))

const off = (arm: string) => `getRobotInterface("${arm}").getRobotManage().poweroff()`
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  robot.calls = []
  robot.answer = { poweroff: 0 }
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

test('a new link to its control box gets it again, a link to another one does not', async () => {
  tapStop()
  await after(0)
  robot.calls = []
  repeatStop()
  await after(0)
  expect(robot.calls[0]).toBe(off('rob1'))

  robot.calls = []
  dispatch('ipConnect/backendIP', '127.0.0.3')
  repeatStop()
  await after(0)
  expect([robot.calls, state.data.isStopPressed]).toEqual([[], false])
})

test('what was under way when the page was loaded anew is ended again, at its control box only', async () => {
  releaseStop()
  dispatch('data/unconfirmedStops', [
    { address: '127.0.0.2', arm: 0, name: 'program' },
    { address: '127.0.0.2', arm: 0 },
    { address: '127.0.0.9', arm: 0, name: 'program' },
  ])
  repeatStop()
  await after(0)
  expect([robot.calls, state.data.unconfirmedStops]).toEqual([['getRuntimeMachine().abort()'], []])
})

test('one that has never arrived is warned of until another control box is connected', async () => {
  robot.answer.poweroff = new Error('no link')
  tapStop()
  await after(2000)
  endConnection()
  await after(0)
  expect(dialogs.value).toHaveLength(1)
  dispatch('ipConnect/backendIP', '127.0.0.3')
  repeatStop()
  await after(0)
  expect([state.data.isStopPressed, dialogs.value]).toEqual([false, []])
})
