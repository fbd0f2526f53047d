import { setMaxListeners } from 'node:events'
import { afterAll, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { ask } from '@/kit/ask'
import type { ControllerInfo } from '@/shared/robot/machine'
import { robotDefault } from '@/shared/robot/robot-default'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { armIsReady } from '@/store/getters'
import { backendWs } from '../socket/backend-socket'
import { bothConnect, bothDisConnect, connectRobotArmRes } from '.'
import { beforeLeaving } from './before-leaving'
import { checkConnect } from './supervisor'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/ask', () => ({ ask: vi.fn(), tell: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.stubGlobal('sessionStorage', { getItem: () => null, setItem() {}, removeItem() {} })
vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })

setMaxListeners(50) // as many requests end with the connection

const backend = fakeBackend()
backend.answer = {
  'POST /api/robot/connect': 1,
  'POST /api/robot/select': {}, // newer boxes say no more
  'GET /api/settings/robot-name/arm': 'Left',
  'GET /api/settings/robot-name/info': { runStatus: 'Running' },
}
robot.answer = {
  login: true,
  getRobotNames: ['rob1', 'rob2', 'rob3'],
  getControlBoxType: 'VB1-07',
  getRobotType: 'VR5',
  'getRobotInterface("rob2").getRobotConfig().getRobotType()': new Error('no answer'),
}
robot.topics = { robot_mode: 'PowerOff' }
afterAll(() => bothDisConnect())

const arms = () =>
  state.ipConnect.robotInfoList.map(({ index, name, access }) => [index, name, access])

test('an arm keeps its index when another one cannot be described', async () => {
  await bothConnect({ ip: '127.0.0.1', interfaceVersion: '1.42.0' } as ControllerInfo)
  expect(arms()).toEqual([
    [0, 'rob1', true],
    [2, 'rob3', false],
  ])
  expect(state.data.controlBoxCnType).toBe('Improved box')

  dispatch('newProgramTree/isConsistent', true)
  const isSwitched = connectRobotArmRes(2)
  expect(armIsReady.value).toBe(false) // the backend still works with the first one
  expect(await isSwitched).toBe(true)
  expect(armIsReady.value).toBe(true)
  expect(robot.calls).toContain('selectRobot(2)')
  expect(backend.given['POST /api/robot/select']).toMatchObject({ robotName: 'rob3', status: 2 })
  expect(arms().at(-1)).toEqual([2, 'rob3', true])
})

test('unsaved changes keep the arm, unless the operator gives them up', async () => {
  dispatch('data/installationDataIsChange', true)
  vi.mocked(ask).mockResolvedValueOnce('no')
  await connectRobotArmRes(0)
  expect([state.ipConnect.selectRobotArmIndex, state.data.installationDataIsChange]).toEqual([
    2,
    true,
  ])

  vi.mocked(ask).mockResolvedValueOnce('yes')
  await connectRobotArmRes(0)
  expect([state.ipConnect.selectRobotArmIndex, state.data.installationDataIsChange]).toEqual([
    0,
    false,
  ])
})

test('the way to where the start-up program begins waits for an arm that can move', async () => {
  const startWaypointInfo = { name: 'Ready', position: [1, 2] }
  const STARTUP = 'GET /api/installation/general/startup/v2'
  backend.answer[STARTUP] = { needAppStartup: true, startWaypointInfo }
  robot.answer.forwardKinematics = [[0.1, 0.2, 0.3, 0, 0, 0], 0]
  const openMove = vi.fn()
  on('openMove', openMove)
  await connectRobotArmRes(2)
  await expect.poll(() => backend.asked).toContain(STARTUP)
  await new Promise((done) => setTimeout(done, 50))
  expect(openMove).not.toHaveBeenCalled()

  dispatch('data/robotStatusNow', 'Running')
  await expect.poll(() => openMove).toHaveBeenCalledOnce()
  expect(openMove.mock.calls[0][0]).toMatchObject({
    targetJointPositions: [1, 2],
    curName: 'Ready',
  })
})

test('while another arm is refused, nothing of the one before shows as live', async () => {
  robot.answer['selectRobot(0)'] = -1
  watch(
    () => state.data.robotStatusNow,
    () => delete robot.answer['selectRobot(0)'],
    { once: true, flush: 'sync' },
  )
  expect(await connectRobotArmRes(0)).toBe(true)
  expect(state.ipConnect.controlWsRes).toBe(true)
})

test('a link that is lost while the page puts the arm back before it leaves stays closed', async () => {
  vi.useFakeTimers()
  const open = vi.spyOn(backendWs, 'connect')
  const toPutBack = [new Promise<boolean>(() => {})]
  beforeLeaving(() => toPutBack.pop())
  const isLeft = bothDisConnect()
  dispatch('ipConnect/backendWsRes', false)
  checkConnect()
  await vi.advanceTimersByTimeAsync(5000)
  await isLeft
  expect(open).not.toHaveBeenCalled()
  vi.useRealTimers()
})

test('an installation that was left unsaved is that of its box, until that is started anew', async () => {
  async function isUnsavedAt(ip: string, serverId = ip) {
    robot.serverId = serverId
    await bothConnect({ ip, interfaceVersion: '1.42.0' } as ControllerInfo)
    return state.data.installationDataIsChange
  }
  await isUnsavedAt('127.0.0.1')
  dispatch('data/installationDataIsChange', true)
  expect([await isUnsavedAt('127.0.0.2'), await isUnsavedAt('127.0.0.1')]).toEqual([false, true])
  expect([await isUnsavedAt('127.0.0.2'), await isUnsavedAt('127.0.0.1', 'new')]).toEqual([
    false,
    false,
  ])
})

test('a box that was still starting is asked for its edition again', async () => {
  vi.spyOn(backendWs, 'connect').mockImplementationOnce(async () => {
    backend.answer['GET /api/settings/system/customization'] = { enableWelding: 1 }
    return true
  })
  await bothConnect({ ip: '127.0.0.1', interfaceVersion: '1.42.0' } as ControllerInfo)
  expect(state.data.customizationData.enableWelding).toBe(1)
})

test('an arm that the network keeps out of reach is accessed again, one that is refused is not', async () => {
  const connect = () => bothConnect({ ip: '127.0.0.1' } as ControllerInfo)
  backend.answer['POST /api/robot/select'] = robotDefault
  const ask = fetch
  vi.stubGlobal('fetch', (url: string, request: object) => {
    if (!url.endsWith('/select')) return ask(url, request)
    vi.stubGlobal('fetch', ask)
    return Promise.reject(new TypeError('Failed to fetch'))
  })
  expect([await connect(), armIsReady.value]).toEqual([true, true])

  dispatch('ipConnect/connectSwitch', 'input')
  delete backend.answer['POST /api/robot/select']
  expect(await connect()).toBe(false)
})
