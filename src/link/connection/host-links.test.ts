/*
 * Checks how the page follows what its host says about the links to the backend and the
 * controller. A fake bridge stands in for the host: report sends a state change through it, and
 * links reads what the store then holds. Before each test both links are set as up and a new
 * connection is followed, while errors that do not count as handled are collected in failures. The
 * later tests run the whole of bothConnect and bothDisConnect on the same fakes.
 */
import { setMaxListeners } from 'node:events'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { incoming } from '@/host/bridge'
import type { ConnectState } from '@/host/methods'
import type { ControllerInfo } from '@/shared/robot/machine'
import { robotDefault } from '@/shared/robot/robot-default'
import { isHandled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { departuresNow } from '../api/departures'
import { isStopping } from '../motion/until-confirmed'
import { tapStop } from '../power/soft-stop'
import { backendWs } from '../socket/backend-socket'
import { bothConnect } from './connect'
import { beginConnection, endConnection } from './connection'
import { bothDisConnect } from './disconnect'
import { followHost } from './host-links'

/**
 * An object rather than a plain string, so that a test can change the ip that later replies of the
 * host carry.
 */
const device = vi.hoisted(() => ({ ip: '127.0.0.1' }))
/**
 * Hoisted, so that the bridge and webConfig exist before the imported modules are evaluated.
 */
const asked = vi.hoisted(() => {
  const methods: string[] = []
  globalThis.vuroJsBridge = {
    webToNativeRpcBridge(message) {
      const { method, id } = JSON.parse(message)
      methods.push(method)
      // Other methods are only recorded and get no reply, so whoever waits for one of them waits
      // in vain.
      if (method !== 'currentConnectedDevice') return
      const reply = JSON.stringify({ request: false, method, id, params: device })
      // The reply comes after the call has returned and repeats the id of the request. The
      // receiving function is looked up only then, as the page's own code has to install it first.
      setTimeout(() => vuroJsBridge!.nativeToWebRpcBridge!(reply))
    },
  }
  globalThis.webConfig = { sdkType: 'nativeSdk', showIpDialog: 'native' }
  return methods
})
vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
// Reading gives null and writing keeps nothing, so no test finds anything stored by an earlier
// visit.
vi.stubGlobal('sessionStorage', { getItem: () => null, removeItem() {} })
vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })

setMaxListeners(50) // as many requests end with the connection

const box = fakeBackend()
box.answer = { 'POST /api/robot/connect': 2 }
robot.answer = { login: true, getRobotNames: ['rob1'] }
robot.topics = { robot_mode: 'Idle' }

let failures: unknown[]
/**
 * Each call begins a new connection. Handled errors, such as those of a search that was ended on
 * purpose, are left out of failures.
 */
const follow = () =>
  followHost(
    beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0),
    (task) => task().catch((error) => isHandled(error) || failures.push(error)),
    async () => {},
  )

/** What the host says of the backend, of the controller and with which code. */
async function report(backendConnectState: boolean, sdkConnectState: boolean, closeCode = 0) {
  const params: ConnectState = { backendConnectState, sdkConnectState, closeCode }
  const call = { request: true, method: 'connectStateChange', params, id: '1' }
  globalThis.vuroJsBridge!.nativeToWebRpcBridge!(JSON.stringify(call))
  // Gives the page time to work off the message before a test looks at the store.
  await new Promise((resolve) => setTimeout(resolve, 20))
}
const links = () => {
  const { backendWsRes, controlWsRes, connectMaskType } = state.ipConnect
  return [backendWsRes, controlWsRes, connectMaskType]
}

// The mask type is not reset here, so a test that leaves one behind has to clear it.
beforeEach(() => {
  failures = []
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  follow()
})

test('the operator hears of a lost link when the host keeps saying so, and when it is back', async () => {
  // Eight reports change the link but show no mask; the ninth in a row brings '9102'. A single
  // good report then takes it away.
  for (let count = 1; count <= 8; count++) await report(true, false)
  expect(links()).toEqual([true, false, ''])
  await report(true, false)
  expect(links()).toEqual([true, false, '9102'])
  await report(true, true)
  expect(links()).toEqual([true, true, ''])
})

test('during a long request a lost controller counts at once, a silent backend only afterwards', async () => {
  // While this is set, the false for the backend is held back and backendWsRes stays true, but the
  // controller's state is taken over from each report.
  dispatch('ipConnect/apiCausingPause', true)
  await report(false, false)
  expect(links()).toEqual([true, false, ''])
  await report(false, true)
  expect(links()).toEqual([true, true, ''])
  dispatch('ipConnect/apiCausingPause', false) // the host has nothing new to tell
  // The held back false of the last report takes effect once the flag is gone, without a further
  // message.
  await expect.poll(() => links()).toEqual([false, true, ''])
})

test('a controller that is lost long after the backend is no longer shown as there', async () => {
  for (let count = 1; count <= 9; count++) await report(false, true)
  // Nine reports without the backend came before, so one that also lacks the controller is enough
  // for '9103', and controlWsRes must turn false with it.
  await report(false, false)
  expect(links()).toEqual([false, false, '9103'])
  // The next test expects no mask.
  dispatch('ipConnect/connectMaskType', '')
})

test('a control box that was handed over is left, and the next one is followed again', async () => {
  // This close code ends in an error that does not count as handled, hence the one entry in
  // failures. After that the box has to be followed anew.
  await report(false, false, 4005)
  expect(failures).toHaveLength(1)
  follow()
  await report(false, true)
  expect(links()).toEqual([false, true, ''])
})

test.each([
  ['stays, if the host has kept its link to the backend', 'client', false],
  ['ends, if the host has opened that link anew unseen', 'client before', true],
])('what had left before the controller was lost %s', async (_, id, ends) => {
  dispatch('ipConnect/curWsId', id)
  // Taken before the loss, so this is the signal of what had already left by then.
  const { signal } = departuresNow().life
  await report(true, false)
  await report(true, true)
  // Neither row has aborted anything right after the return; whether the backend link is still the
  // same one is settled only later.
  expect([links(), signal.aborted]).toEqual([[true, true, ''], false])
  await new Promise((resolve) => setTimeout(resolve, 1600)) // a late answer may come
  expect(signal.aborted).toBe(ends)
})

test('with a controller that is back the open document stays, and no notice comes again', async () => {
  const [select, open] = ['POST /api/robot/select', 'POST /api/file/new']
  Object.assign(box.answer, {
    [select]: robotDefault,
    [open]: 'Untitled',
    'GET /api/settings/robot-name/arm': 'Left',
  })
  Object.assign(robot.answer, { getControlBoxType: 'VB1', getRobotType: 'VR5' })
  await bothConnect({ ip: '127.0.0.1', interfaceVersion: '1.10.0' } as ControllerInfo)
  dispatch('data/finishOperaMode', true)
  // Waits for the first document to be asked for, so that the list can be emptied without a late
  // request of the first connect getting into it.
  await expect.poll(() => box.asked).toContain(open)
  const isNotice = (path: string) => /callBootstrapFun|get-time-interVal/.test(path)
  // Bus notices go into the same list as requests, so one filter finds both kinds.
  on('callBootstrapFun', () => box.asked.push('callBootstrapFun'))

  box.asked.length = 0
  await report(true, false)
  await report(true, true)
  incoming.topic({ topic: 'robot_mode', params: 'Idle' })
  // Shows that the work after the controller's return has got this far; checking earlier could
  // miss a request still to come.
  await expect.poll(() => box.asked).toContain('GET /api/robot/unique-func')
  await report(true, true)
  // The robot is selected again, but no new program is asked for, which would replace the open
  // one.
  expect([box.asked.includes(select), box.asked.includes(open)]).toEqual([true, false])
  expect(box.asked.filter(isNotice)).toEqual([])
})

test('a control box is connected also while the host does not tell the ids of its links', async () => {
  // Fails once only. The box declared below is the controller to connect to and hides the fake
  // backend of the same name.
  vi.spyOn(backendWs, 'getServerId').mockRejectedValueOnce(new Error('reply timeout'))
  const box = { ip: '127.0.0.1', interfaceVersion: '1.10.0' } as ControllerInfo
  expect(await bothConnect(box)).toBe(true)
})

test('a STOP outlasts who leaves for a host that then names no control box', async () => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/controlWsRes', false)
  // With this error the STOP stays unconfirmed and has to be sent again.
  robot.answer.poweroff = new Error('silence')
  tapStop()
  device.ip = ''
  await bothDisConnect()
  await new Promise((resolve) => setTimeout(resolve, 100))
  // The power-off can succeed only from here on, after the page has left, so the STOP must still
  // be repeated for the old address.
  robot.answer.poweroff = 0
  await expect.poll(() => isStopping('127.0.0.1')).toBe(false)
})

test('who waits for a control box sees that, and can choose another one in the host', async () => {
  dispatch('data/robotStatusNow', 'Running') // from before the page was loaded again
  // The page's connect call gets 0 and bothConnect stays pending, which leaves time to look at the
  // waiting state.
  vi.spyOn(backendWs, 'connect').mockResolvedValue(0)
  const outcome = bothConnect({ ip: '127.0.0.1' } as ControllerInfo)
  await expect.poll(() => asked).toContain('jumpSearchDeviceActivity')
  expect(asked).toContain('closeSplashView')
  expect(links()).toEqual([false, false, 'connecting'])
  // The status from before must not last while no controller is there.
  expect(state.data.robotStatusNow).toBe('NoController')
  // Ending the connection is what settles the pending bothConnect, with false instead of an error.
  endConnection()
  expect(await outcome).toBe(false)
})
