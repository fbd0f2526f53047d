/*
 * Drives the real `backendWs` over a socket to a small server that is started anew for each test.
 * The server answers pings and the request for its id, and keeps what is not a ping in `heard`,
 * where the tests look for what the page has sent. A test sets `welcome` before it connects, to
 * decide what the server does with a new socket, and uses `say` to push messages afterwards.
 * Messages cross a socket, so their effects are polled for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocketServer } from 'ws'
import { BrowserSocket } from '@test/helpers/browser-socket'
import { tell } from '@/kit/ask'
import type { RobotArmEntry } from '@/shared/robot/machine'
import type { BackendWsMessage } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { backendWs } from './backend-socket'
import { listDrives } from '../transfer/usb'
import { freeAddress, neighbourOf } from '@test/helpers/address'

vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))
// The mock has to return a promise, because the handler for drive lists chains `.catch` to the
// result.
vi.mock('../transfer/usb', () => ({ listDrives: vi.fn(async () => {}) }))
vi.stubGlobal('WebSocket', BrowserSocket)

const host = await freeAddress()
let server: WebSocketServer
let heard: (BackendWsMessage | string)[]
let welcome: (say: (frame: unknown) => void, close: (code: number) => void) => void

beforeEach(() => {
  heard = []
  welcome = () => {}
  server = new WebSocketServer({ host, port: 8091 })
  server.on('connection', (socket) => {
    socket.on('message', (data) => {
      const frame = String(data)
      // The rest of the frame goes back unchanged behind `__pong`. Pings stay out of `heard`, so
      // the exact comparisons below don't depend on them.
      if (frame.startsWith('__ping')) socket.send(frame.replace('ping', 'pong'))
      else heard.push(JSON.parse(frame))
      // Compares the raw text, so the order of the keys counts. The request has already gone into
      // `heard` by now, which lets a test count how often the id was asked for.
      if (frame === '{"type":3,"data":true}') socket.send('{"type":3,"data":"server 1"}')
    })
    // Runs once the message listener is in place. Strings go out as they are, anything else as
    // JSON.
    welcome(
      (frame) => socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame)),
      (code) => socket.close(code),
    )
  })
})
afterEach(async () => {
  await backendWs.close()
  // The callback of `server.close` waits for open connections, so sockets that are left over are
  // cut first.
  for (const socket of server.clients) socket.terminate()
  await new Promise((resolve) => server.close(resolve))
})

const say = (type: number, data?: unknown) =>
  server.clients.forEach((socket) => socket.send(JSON.stringify({ type, data })))

test('connecting gives true, or the code with which a full backend closes again', async () => {
  await expect(backendWs.connect(neighbourOf(host, 9))).rejects.toThrow('No connection')
  // Here the socket does open, and the server closes it at once: that resolves with the close
  // code, while an address without a server rejects.
  welcome = (_, close) => close(4001)
  expect(await backendWs.connect(host)).toBe(4001)
  expect(await backendWs.hasConnected()).toBe(false)
  expect(() => backendWs.introduce()).toThrow('can not send msg to serve')

  welcome = () => {}
  expect(await backendWs.connect(host)).toBe(true)
  backendWs.introduce()
  // `introduce` sends two messages, the version and the device info; just the first is compared.
  await expect.poll(() => heard).toHaveLength(2)
  expect(heard[0]).toEqual({ type: 6, data: '1.10.0' })
})

test('ids arrive by themselves or when they are asked for, and go with the socket', async () => {
  welcome = (hello) => hello({ type: 0, data: 'client 1' })
  await backendWs.connect(host)
  expect(await backendWs.getClientId()).toBe('client 1')
  expect(await backendWs.getServerId()).toBe('server 1')
  expect(await backendWs.getServerId()).toBe('server 1')
  // One request for two calls of `getServerId`: the second was answered from memory. The client's
  // id came with the welcome and needed no request.
  expect(heard).toEqual([{ type: 3, data: true }])

  // The server no longer greets, so an id kept from the socket before would show up here.
  welcome = () => {}
  await backendWs.connect(host)
  expect(await backendWs.getClientId(50)).toBe('')
})

test('the keep-alive measures the delay, and fails without a pong or with the link', async () => {
  await backendWs.connect(host)
  const sent = Date.now()
  // Two readings of the clock 40 ms apart make a round trip of 40, and the store gets half of it,
  // 20, as the delay one way.
  vi.spyOn(Date, 'now')
    .mockReturnValueOnce(sent)
    .mockReturnValueOnce(sent + 40)
  expect(await backendWs.hasConnected()).toBe(true)
  expect(state.ipConnect.socketDelayTime).toBe(20)
  vi.restoreAllMocks()

  // Without its listener the server stays connected but sends no pong, so the check has to run
  // into its 50 ms.
  server.clients.forEach((socket) => socket.removeAllListeners('message'))
  expect(await backendWs.hasConnected(50)).toBe(false)
  // Two checks wait at the same time when the link breaks, and both must be settled by it.
  const [left, lost] = [backendWs.hasConnected(), backendWs.hasConnected()]
  server.clients.forEach((socket) => socket.terminate())
  expect([await left, await lost]).toEqual([false, false])

  await backendWs.connect(host)
  server.clients.forEach((socket) => socket.removeAllListeners('message'))
  const meanwhile = backendWs.hasConnected()
  await backendWs.close()
  expect(await meanwhile).toBe(true) // nobody lost it
})

test('messages reach those who listen, and what nobody can read does no harm', async () => {
  const events: unknown[] = []
  const names = [
    'backendAlert',
    'replyOccupiedDialog',
    'connectionTaken',
    'trajectoryPoints',
  ] as const
  const stops = names.map((name) => on(name, (what) => events.push([name, what])))
  await backendWs.connect(host)
  // Neither this frame nor the unknown type 99 may keep the messages behind them from arriving.
  server.clients.forEach((socket) => socket.send('no JSON'))
  say(99)
  say(1)
  say(9, [{ name: 'stick', path: '/media/a' }])
  const device = { deviceName: 'Pad', appIp: '127.0.0.9', uuid: 'u' }
  say(11, device)
  say(12, device)
  say(13, device)
  const points = { hasFirstWaypoint: true, points: [], trajectoryPoints: [] }
  say(16, points)
  const refused = { code: 4, type: 1, subType: 3, msg: '', args: ['moveJoint', -5] }
  // Code 0 has no error text: the alert is emitted, but the operator is told nothing. Code -5 does
  // both.
  say(7, { ...refused, args: ['moveJoint', 0] })
  say(7, refused)
  // Three events from the device messages, one from the points and two from the alerts.
  await expect.poll(() => events).toHaveLength(6)
  for (const stop of stops) stop()

  // The answer to `say(1)`, which travels back to the server and so needs a poll of its own.
  await expect.poll(() => heard).toEqual([{ type: 1, data: true }])
  expect(listDrives).toHaveBeenCalledOnce()
  expect(events.slice(0, 4)).toEqual([
    ['replyOccupiedDialog', { ...device, visible: true }],
    ['replyOccupiedDialog', { ...device, visible: false }],
    ['connectionTaken', device],
    ['trajectoryPoints', points],
  ])
  expect(vi.mocked(tell).mock.calls.map(([text]) => text)).toEqual(['Invalid parameters'])
})

test('moves concern the arm that the backend works with, and carry the time of the box', async () => {
  await backendWs.connect(host)
  // With the box 3000 ms behind, a clock that stands at 10000 gives the time stamp 7000 expected
  // below.
  vi.spyOn(Date, 'now').mockReturnValue(10_000)
  dispatch('data/controlBoxTimeDiffer', 3000)
  dispatch('ipConnect/backendInterfaceVersion', '1.7.0.0')
  const move = () => backendWs.sendStartMove('speedJoint', false, [1])
  const arm = { index: 1, name: 'rob2', access: true } as RobotArmEntry
  dispatch('ipConnect/robotInfoList', [arm])
  // The only arm in the list has index 1, so with 0 selected no arm is ready. The order throws
  // before it is sent and leaves nothing in `heard`.
  dispatch('ipConnect/selectRobotArmIndex', 0)
  expect(move).toThrow('does not work with this arm')
  dispatch('ipConnect/selectRobotArmIndex', 1)
  move()
  // From this version on the same call sends type 8, with time stamp and limits, in place of the
  // plain type 5.
  dispatch('ipConnect/backendInterfaceVersion', '1.8.0.0')
  move()
  const start = { moveType: 'moveExtJoint', needStopProgram: true, args: [] }
  backendWs.sendExternalAxisStartMove({ ...start, axisName: 'rail' })
  backendWs.sendMoveMonitor(2, 3)
  await expect.poll(() => heard).toHaveLength(4)
  vi.restoreAllMocks()

  const plain = { moveType: 'speedJoint', needStopProgram: false, args: [1] }
  // The same two periods go by other names in an order for an axis, so they are spelled out twice.
  const limits = { MoveValidityPeriod: 1000, MoveAutoStopTime: 500 }
  const axisLimits = { validityPeriod: 1000, autoStopTime: 500 }
  expect(heard).toEqual([
    { type: 5, data: plain },
    { type: 8, data: { ...plain, timeStamp: 7000, ...limits } },
    { type: 17, data: { ...start, axisName: 'rail', timeStamp: 7000, ...axisLimits } },
    { type: 2, data: { msgType: 2, moveType: 3 } },
  ])
})
