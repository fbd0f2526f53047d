/*
 * Checks the page against a host that holds both links, played by a fake bridge. What the page
 * asks is recorded in `host.asked`, and `host.replies` gives the answer by method name. `relay`
 * and `relayFrame` push topics and backend messages the other way, into the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ControllerInfo } from '@/shared/robot/machine'
import { beginConnection } from '../connection/connection'
import { controller } from '../connection/controller'
import { backendWs } from '../socket/backend-socket'
import { willBeHeard } from '../sdk/heard'
import { connectSdk, disconnectSdk, getRobotProxy } from '../sdk/sdk'
import { listen, listenToArm } from '../sdk/topics'

interface Request {
  method: string
  id: string
  params: any
}

/** A host that holds the links and writes down what it is asked. */
const host = vi.hoisted(() => {
  const host = {
    replies: {} as Record<string, unknown>,
    asked: [] as unknown[],
    relay(_delivery: string) {},
    relayFrame(_message: unknown) {},
  }
  const bridge: any = {
    webToNativeRpcBridge(text: string) {
      const { method, id, params }: Request = JSON.parse(text)
      // A chain is recorded bare, while params without `data`, as for topics, are recorded whole.
      host.asked.push([method, params.data ?? params])
      const reply = { request: false, id, method, params: host.replies[method] }
      // A method without an entry in `replies` is recorded but gets no answer. The microtask lets
      // the page's call return before its answer comes in.
      if (method in host.replies)
        queueMicrotask(() => bridge.nativeToWebRpcBridge(JSON.stringify(reply)))
    },
    webToNativeWsBridge: (text: string) => void host.asked.push(JSON.parse(text)),
  }
  // Looked up at the time of the call, because the receiver is not on the bridge yet when this
  // block runs.
  host.relay = (text) => bridge.nativeToWebRtdeBridge(text)
  host.relayFrame = (message) => bridge.nativeToWebWsBridge(message)
  // `vi.hoisted` runs ahead of the imports, so modules that read these globals while loading find
  // them.
  globalThis.webConfig = { sdkType: 'nativeSdk', showIpDialog: ['native'] }
  globalThis.vuroJsBridge = bridge
  return host
})

beforeEach(() => {
  host.asked = []
  host.replies = {
    getConnectState: { sdkConnectState: true, backendConnectState: false, closeCode: 4001 },
    getServerIdAndClientId: { serverId: 's', clientId: 'c' },
    callVuroSdk: { success: true, params: 7 },
    callVuroSdkRtde: { success: true },
  }
})

test('a chain is one request, awaited or not', async () => {
  void getRobotProxy().getRuntimeMachine().abort()
  expect(await getRobotProxy().getRobotState().getJointPositions()).toBe(7)
  // `catch` must act on the promise and not become a third name in the chain.
  const caught = getRobotProxy()
    .getRobotState()
    .isSteady()
    .catch(() => false)
  expect(await caught).toBe(7)
  const chain = (...names: string[]) => ['callVuroSdk', names.map((name) => ({ name, args: [] }))]
  expect(host.asked).toEqual([
    chain('getRuntimeMachine', 'abort'),
    chain('getRobotState', 'getJointPositions'),
    chain('getRobotState', 'isSteady'),
  ])
  host.replies.callVuroSdk = { success: false }
  await expect(getRobotProxy().getRobotNames()).rejects.toThrow()
})

test('the state of the links is what the host says', async () => {
  expect(await connectSdk('127.0.11.7')).toBe(true)
  expect(await willBeHeard(100)).toBe(true)
  expect(await backendWs.connect('127.0.11.7')).toBe(4001)
  // The controller's half is up, but the answer needs both.
  expect(await backendWs.hasConnected()).toBe(false)
  expect([await backendWs.getClientId(), await backendWs.getServerId()]).toEqual(['c', 's'])
  host.replies.callVuroSdk = { success: false }
  expect(await disconnectSdk()).toBe(false)
})

test('a host keeps its link to a controller that the backend does not see yet', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: 0 }))
  const connection = beginConnection({ ip: '127.0.11.7' } as ControllerInfo, 0)
  expect(await controller.open(connection)).toBe(false)
  // Searched as text because the name would sit inside a recorded chain.
  expect(JSON.stringify(host.asked)).not.toContain('disConnectFromServer')
})

test('topics and messages of the backend come through the host', async () => {
  const heard = vi.fn()
  const stop = listen('actual_q', heard)
  listen('ProgramScriptErrorTopic', () => {})
  await connectSdk('127.0.11.7')
  // Drops what connecting asked, so that the counts below start from zero.
  host.asked = []
  listenToArm(1)
  // One batch for `actual_q` and the two registrations that `stream` makes for variables and
  // script errors.
  await expect.poll(() => host.asked).toHaveLength(3)
  expect(host.asked).toContainEqual([
    'callVuroSdkRtde',
    { type: 'batchAddRtdeTopicCallbacks', robotIndex: 1, topicName: ['actual_q'], frequency: 100 },
  ])
  host.relay('{"topic":"actual_q","params":[1]}')
  expect(heard).toHaveBeenCalledWith([1])
  host.relayFrame({ type: 1, data: true })
  // Hearing this message makes the page send the same back, which is the fourth entry.
  expect(host.asked.at(-1)).toEqual({ type: 1, data: true })

  stop()
  // The removal is the fifth entry and names only the stopped topic.
  await expect.poll(() => host.asked).toHaveLength(5)
  expect(host.asked.at(-1)).toEqual([
    'callVuroSdk',
    [{ name: 'deleteRtdeTopicCallbacks', args: [1, ['actual_q']] }],
  ])
})
