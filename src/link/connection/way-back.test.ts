/*
 * Tests the way back after a lost link or a disconnect, with a faked robot and backend on a fake
 * clock. Requests under way may end only when no answer can come any more, unsaved edits and the
 * sensor's state must fit the box that is found again, and a STOP goes on until it is confirmed,
 * even without a connection. Tests mostly start an operation without awaiting it, move the clock,
 * and then read the store or the order of the robot's calls.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import type { ControllerInfo, RobotArmEntry } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { departuresNow } from '../api/departures'
import { duringLongRequest } from '../api/long-requests'
import { isStopping } from '../motion/until-confirmed'
import { stopProgram } from '../motion/stop-program'
import { tapStop } from '../power/soft-stop'
import { backendWs } from '../socket/backend-socket'
import { bothConnect, bothDisConnect } from '.'
import { backend, relyOnBackend } from './backend'
import { finishLastStop, forgetLastVisit } from './bring-stops'
import { beginConnection, endConnection, type Connection } from './connection'
import { controller } from './controller'
import { forgetConnection } from './forget-connection'
import { judgeDepartures } from './judge-departures'

// Vitest moves these mocks ahead of the imports, so the modules under test get the fake robot from
// the start.
vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.stubGlobal('sessionStorage', { getItem: () => null, removeItem() {} })

fakeBackend()
/**
 * What `connect` resolves to when the box has no place left, where an opened link gives true.
 */
const FULL = 4001
const info = { ip: '127.0.0.1', interfaceVersion: '1.42.0' } as ControllerInfo
/**
 * Also lets promises settle between the timers, which the chains of waits under test need.
 */
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
let connection: Connection

beforeEach(() => {
  vi.useFakeTimers()
  connection = beginConnection(info, 0)
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  dispatch('ipConnect/backendIP', info.ip)
})
afterEach(() => {
  endConnection()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('a full box may still hold the lost link: only after a minute has another client got it', async () => {
  // The box refuses throughout, and the socket says that the place may still be taken by the
  // page's own lost link.
  const connect = vi.spyOn(backendWs, 'connect').mockResolvedValue(FULL)
  const mayHoldUs = vi.spyOn(backendWs, 'mayHoldUs').mockReturnValue(true)
  const isSeized = () => expect(backend.open(connection)).rejects.toThrow('seized')
  for (let second = 0; second < 60; second += 10) {
    // Six refusals from 0 to 50 s count as an ordinary failure, to be tried again. The one at 61 s
    // is past the minute and rejects.
    expect(await backend.open(connection)).toBe(false)
    await after(10_000)
  }
  await after(1000)
  await isSeized()

  // A success in between starts the minute anew: the very next refusal is an ordinary failure
  // again.
  connect.mockResolvedValueOnce(true)
  expect(await backend.open(connection)).toBe(true)
  expect(await backend.open(connection)).toBe(false)
  // Once the old link can't be the one that holds the place, the same refusal rejects without any
  // wait.
  mayHoldUs.mockReturnValue(false) // it has let us go by its own word
  await isSeized()
})

test('only another id is another backend; one that comes late is waited for', async () => {
  dispatch('ipConnect/backendServerId', 'server 1')
  const id = vi.spyOn(backendWs, 'getServerId')
  const isUp = async (...ids: string[]) => {
    backend.down()
    // The ids are queued, one for each time that the id is asked for.
    for (const one of ids) id.mockResolvedValueOnce(one)
    // `up` and the clock have to run side by side: awaited alone, a wait inside `up` would never
    // end, as the fake clock stands still.
    await Promise.all([backend.up(connection), after(1000)])
    return state.ipConnect.backendWsRes
  }
  expect(await isUp('', '', 'server 1')).toBe(true)
  // When the socket is found gone while the id is awaited, the link stays down but nothing
  // rejects, so it can be tried again.
  vi.spyOn(backendWs, 'hasConnected').mockResolvedValueOnce(false)
  expect(await isUp('')).toBe(false)
  // Another id ends in a rejection instead of a further attempt: what the page knows belongs to a
  // backend that is gone.
  await expect(isUp('server 2')).rejects.toThrow('9106')
})

// Two probes decide: whether the socket still has a connection, and whether the services answer.
// Only a dead socket beside answering services proves that the requests were lost. If the services
// are silent too, the box may just be busy.
test.each([
  { socket: false, services: true, ends: true, what: 'died with the link' },
  { socket: false, services: false, ends: false, what: 'wait for a busy box' },
  { socket: true, services: true, ends: false, what: 'have outlived the link' },
])('a controller that is back ends requests only if they $what', async ({ socket, ...box }) => {
  vi.spyOn(backendWs, 'hasConnected').mockResolvedValue(socket)
  vi.stubGlobal('fetch', async () => {
    // `fetch` rejects with a TypeError when it gets no response, which is how a box out of reach
    // looks to the page.
    if (!box.services) throw new TypeError('Failed to fetch')
    return Response.json({ code: 200 })
  })
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  const departures = departuresNow()
  // A request that never settles keeps the backend busy for as long as the test needs.
  void duringLongRequest(new Promise(() => {}), departures)
  expect(backend.isBusy!()).toBe(true)
  controller.down()
  // The loss of the controller takes away the excuse of a long request, so that a silent backend
  // is looked at again.
  expect(backend.isBusy!()).toBe(false)

  dispatch('ipConnect/controlWsRes', true)
  judgeDepartures(connection).catch(() => {})
  await after(900)
  // The verdict has to leave time for an answer that is merely late: after 0.9 s nothing may be
  // cut off yet.
  expect(departures.life.signal.aborted, 'a late answer may come').toBe(false)
  await after(3000)
  // Ending the requests goes together with taking the backend's link down; where they live on, it
  // stays up.
  expect([departures.life.signal.aborted, backend.isUp()]).toEqual([box.ends, !box.ends])
  // Whatever the verdict, requests that leave from now on must not be born aborted.
  expect(departuresNow().life.signal.aborted).toBe(false)
})

test('what leaves once the backend is back stays, also if the controller is lost only then', async () => {
  dispatch('ipConnect/backendServerId', 'server')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  const before = departuresNow()
  backend.down()
  // Three sets are taken: before the loss, in the gap, and after the return. The signals are read
  // only at the end, so the later loss of the controller has had its chance to end the wrong one.
  const meanwhile = departuresNow()
  await backend.up(connection)
  const since = departuresNow()
  controller.down()
  await after(2000)
  const sets = [before, meanwhile, since]
  expect(sets.map(({ life }) => life.signal.aborted)).toEqual([true, true, false])
})

test('a force sensor that was lost in a gap, or has come back, is shown so', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: {} }))
  // Without this, `noteSensor` would store 0 whatever the sensor answers.
  dispatch('data/sensorInnerOnoff', true)
  // First a sensor that has come back, then one that was lost; each time the news came while no
  // message could be heard.
  for (const isAnswering of [true, false]) {
    controller.down()
    robot.answer = { getTcpForceSensorStatus: isAnswering }
    void controller.up(connection).catch(() => {})
    await after(3000)
    expect(state.data.sensorInnerConnection).toBe(isAnswering ? 1 : 0)
  }
})

test('edits outlast a disconnect, but not a restart of the box meanwhile', async () => {
  vi.stubGlobal('localStorage', { setItem() {} })
  vi.spyOn(backendWs, 'getClientId').mockResolvedValue('client')
  // Forgets the connection as a disconnect does, then relies on a backend with the given id and
  // tells whether edits still count as unsaved.
  const areUnsavedAt = async (server: string) => {
    forgetConnection()
    vi.spyOn(backendWs, 'getServerId').mockResolvedValueOnce(server)
    await relyOnBackend(connection)
    return state.data.installationDataIsChange
  }
  await areUnsavedAt('server 1')
  dispatch('data/installationDataIsChange', true)
  // The calls run in this order at one address. `noteVisit` compares ids before addresses, so
  // "server 2" is another visit although the address is the same.
  expect([await areUnsavedAt('server 1'), await areUnsavedAt('server 2')]).toEqual([true, false])
})

/** STOP is tapped on a dead link, and the operator gives the connection up. */
async function stopAndLeave() {
  // The power-off has an error for its answer, so the STOP stays unconfirmed until a test sets the
  // answer to 0.
  robot.answer = { login: true, getRobotNames: ['rob1'], poweroff: new Error('silence') }
  dispatch('ipConnect/backendIP', info.ip)
  dispatch('ipConnect/curRobotInfo', info)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  tapStop()
  await bothDisConnect()
  await after(5000)
  // Five seconds after the disconnect it is still being tried: it depends on its address, not on a
  // connection.
  expect(isStopping(info.ip)).toBe(true)
}

test.each(['', ', and the attempt to reach another control box'])(
  'a STOP outlasts its connection%s',
  async (attempt) => {
    await stopAndLeave()
    if (attempt) {
      vi.spyOn(backendWs, 'connect').mockResolvedValue(0)
      // Not awaited: the attempt at the other box is to be still under way when the first one
      // confirms the STOP.
      void bothConnect({ ...info, ip: '127.0.0.2' })
      await after(1000)
    }
    robot.answer.poweroff = 0
    await after(1000)
    // The robot does tell its arm names, but they must not appear in the store, because the page
    // isn't connected to that box.
    expect([isStopping(info.ip), state.ipConnect.robotArmNameList]).toEqual([false, []])
  },
)

test('a full box takes a STOP, and nobody has to wait for a place in it', async () => {
  await stopAndLeave()
  vi.spyOn(backendWs, 'connect').mockResolvedValue(FULL)
  vi.spyOn(backendWs, 'mayHoldUs').mockReturnValue(true)
  // Kept to be awaited at the end: a full box leaves it open until the disconnect settles it with
  // false.
  const outcome = bothConnect(info)
  await after(5000)
  // The mask shows that the page still waits for a place, while the STOP gets its confirmation
  // without one.
  expect([isStopping(info.ip), state.ipConnect.connectMaskType]).toEqual([true, '9113'])
  robot.answer.poweroff = 0
  await after(1000)
  expect(isStopping(info.ip)).toBe(false)
  await bothDisConnect()
  expect([await outcome, state.ipConnect.connectMaskType]).toEqual([false, ''])
})

test('a STOP waits for no answer of the backend, and ends the program of the chosen arm', async () => {
  vi.stubGlobal('localStorage', { setItem() {} })
  // Only the request to connect hangs; the others are answered. A STOP that waited for the backend
  // would thus never leave.
  vi.stubGlobal('fetch', async (url: string) =>
    url.endsWith('/connect') ? new Promise(() => {}) : Response.json({ code: 200, data: {} }),
  )
  robot.answer = { login: true, getRobotNames: ['rob1', 'rob2'], poweroff: 0 }
  void bothConnect({ ...info, lastRobotIndex: 1 })
  await after(1000)
  expect(state.ipConnect.backendWsRes).toBe(true)
  // From here on only what the STOP causes is recorded.
  robot.calls = []
  tapStop()
  await after(1000)
  expect(isStopping(info.ip)).toBe(false)
  const { calls } = robot
  // The arm has to be chosen after the login, so calls before it prove nothing and are left out.
  const sinceLogin = calls.slice(calls.findIndex((call) => call.startsWith('login')))
  expect(sinceLogin.filter((call) => /selectRobot|abort/.test(call))).toEqual([
    'selectRobot(1)',
    'selectRobot(1)', // the first one may have come too early
    'getRuntimeMachine().abort()',
  ])
})

test('a stop that is tapped while the page logs in ends the program of the chosen arm', async () => {
  // Answers after 1 s of the fake clock, which leaves a gap to tap the stop in.
  const login = new Promise((answer) => setTimeout(answer, 1000, true))
  robot.answer = { login, getRobotNames: ['rob1', 'rob2'] }
  dispatch('ipConnect/robotInfoList', [{} as RobotArmEntry])
  robot.calls = []
  void controller.open({ ...connection, arm: 1 })
  // Moves no time, but lets `open` get as far as the pending login.
  await after(0)
  void stopProgram('tapped', { mayHaveBegun: true })
  await after(1000)
  const orders = robot.calls.filter((call) => /selectRobot|abort/.test(call))
  // The order is what matters: an abort ahead of the selection could reach the program of another
  // arm. Later repeats are of no interest.
  expect(orders.slice(0, 2)).toEqual(['selectRobot(1)', 'getRuntimeMachine().abort()'])
})

// Each way in which a page can start has to take up the stop by itself, also where no connection
// is made.
test.each([
  { what: 'connects', act: () => void bothConnect(info) },
  { what: 'looks for its control box', act: () => forgetLastVisit(info.ip) },
  { what: 'lets the operator choose', act: finishLastStop },
])('a page that was loaded anew and $what goes on stopping the same arm', async ({ act }) => {
  robot.answer = { login: true, getRobotNames: ['rob1', 'rob2'] }
  robot.calls = []
  // Stands for what the earlier page left behind. It names arm 1, so a stop that falls back to the
  // first arm would be noticed.
  dispatch('data/unconfirmedStops', [{ address: info.ip, arm: 1, name: 'program' }])
  act()
  await after(1000)
  const orders = robot.calls.filter((call) => /selectRobot|abort/.test(call))
  expect(orders.slice(0, 2)).toEqual(['selectRobot(1)', 'getRuntimeMachine().abort()'])
})
