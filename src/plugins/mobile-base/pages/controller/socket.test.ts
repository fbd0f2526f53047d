/*
 * Runs `agvSocket` against a real WebSocket service in this process and checks the frames on the
 * wire and the values that reach the store. `connect` gives the service's end of the socket, from
 * which the tests send records or a close code. The client, the store and the service are shared
 * between the tests; only the socket is closed after each.
 */
import { once } from 'node:events'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { WebSocketServer, type WebSocket } from 'ws'
import { noteHeard } from '@/link/sdk/heard'
import { state } from '@/store'
import { on } from '@/store/bus'
import { freeAddress } from '@test/helpers/address'
import { BrowserSocket } from '@test/helpers/browser-socket'
import { agvSocket } from './socket'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.stubGlobal('WebSocket', BrowserSocket)

const [host, port] = [await freeAddress(), 8186]
const service = new WebSocketServer({ host, port })
await once(service, 'listening')
afterEach(() => agvSocket.close())
afterAll(() => service.close())

async function connect() {
  const result = agvSocket.connect(host, port)
  const [peer] = (await once(service, 'connection')) as [WebSocket]
  // `result` is still pending and is wrapped in an object, since an async function that returned
  // the bare promise would wait for it.
  return { result, peer }
}

test('it tells its version, sends orders only while open, and stores what it can read', async () => {
  const { result, peer } = await connect()
  const frames: string[] = []
  peer.on('message', (frame) => frames.push(String(frame)))
  expect(() => agvSocket.sendMoveMsg(1, 0)).toThrow('current client status not ready')
  expect(await result).toBe(true)

  agvSocket.sendMoveMsg(0.6, 0)
  agvSocket.stopMoveMsg()
  await expect
    .poll(() => frames)
    .toEqual([
      '{"type":4,"data":"1.10.0"}',
      '{"type":2,"data":{"v":0.6,"w":0},"status":1}',
      '{"type":2,"data":{"v":0,"w":0},"status":2}',
    ])

  for (const frame of [
    '{"type":"3","data":{"mapId":"hall"}}',
    '{"type":3,"data":{"pose":{"x":"far"}}}',
    '{"type":7,"data":{}}',
    'no JSON',
    '{"type":6,"data":{"connected":true}}',
  ])
    peer.send(frame)
  // Frames arrive in order, so once this last one is stored, those before it have been handled:
  // the type "3" counted as a number, the pose that doesn't fit was dropped, and the broken JSON
  // closed nothing.
  await expect.poll(() => state.data.agvCtrlConnectBknd).toBe(true)
  expect([state.data.agvWsRealTimeData, agvSocket.isOpen]).toEqual([{ mapId: 'hall' }, true])
})

test('a base that reports once a second is heard through the controller, also after a late record', async () => {
  const { result, peer } = await connect()
  await result
  const clock = vi.spyOn(performance, 'now')
  for (const at of [1000, 2000, 3600, 4000]) {
    clock.mockReturnValue(at)
    peer.send(JSON.stringify({ type: 3, data: { mapId: `${at}` } }))
    await vi.waitFor(() => expect(state.data.agvWsRealTimeData?.mapId).toBe(`${at}`))
  }
  // The last three intervals are 400, 1600 and 1000 ms. The middle one, doubled, makes a record
  // due within 2000 ms. A silence of 900 ms is over the 500 that suffice alone, so the controller
  // decides.
  clock.mockReturnValue(4900)
  const isHeard = [agvSocket.isHeard]
  noteHeard()
  isHeard.push(agvSocket.isHeard)
  clock.mockRestore()
  expect(isHeard).toEqual([false, true])
})

test('a service with another client is no lost link of the control box', async () => {
  const linkLost = vi.fn()
  on('linkLost', linkLost)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }) // the socket never settles
  const { result, peer } = await connect()
  peer.close(4001)
  expect(await result.finally(() => vi.useRealTimers())).toBe(4001)
  expect(agvSocket.isOpen).toBe(false)
  expect(linkLost).not.toHaveBeenCalled()
})

test('a close overtakes a connect that still waits for the socket before', async () => {
  await agvSocket.connect(host, port)
  const late = agvSocket.connect(host, port)
  // This replaces the promise that the second connect waits for, so it gives up before it makes a
  // socket.
  await agvSocket.close()
  expect(await late).toBe(false)
  await expect.poll(() => service.clients.size).toBe(0)
})
