/*
 * Plays the part of a native application that keeps three sockets to a box on behalf of a page:
 * for the backend, for topics and for calls. What the page asks comes in through `askLinks`, is
 * looked up by name and mostly goes out on one of the sockets. What they bring is handed to the
 * page through `vuroJsBridge`, except the replies to calls, which are matched by id and returned
 * to whoever asked. One timer reports the state of the links and reopens them until the page
 * closes.
 */
import { once } from 'node:events'
import type { Page } from 'playwright-core'
import { WebSocket } from 'ws'
import { Pending } from '@/shared/waiting/pending'
import { PORTS } from '@/shared/wire/ports'
import type { SdkCallBatch, SdkReply } from '@/shared/wire/sdk'
import { MsgTypeEnum } from '@/shared/wire/socket'

const REOPEN_EVERY = 100 // ms
const SILENCE = 6000 // ms after which a host gives a link up

/** When a host reports how its links are. */
export type Reports = 'often' | 'each second' | 'changes'

/** The part of a host that holds the links to a box for its page, opens them again and reports how they are. */
export async function holdLinks(page: Page, ip: string, reports: Reports = 'often') {
  type Channel = `nativeToWeb${'Rpc' | 'Rtde' | 'Ws'}Bridge`
  const toPage = (channel: Channel, text: string) =>
    page
      .evaluate(([channel, text]) => vuroJsBridge?.[channel]?.(text), [channel, text] as const)
      .catch(() => {}) // it is being loaded or closed

  const replies = new Pending<SdkReply>()
  const ids = { clientId: '', serverId: '' }
  let lastId = 0

  // The two handshake messages stay here: the client id is kept and answered, which asks for the
  // server id. All else goes on to the page as it came.
  const backend = keptSocket(ip, PORTS.socket, (text) => {
    const { type, data } = JSON.parse(text)
    if (type === MsgTypeEnum.SEND_SERVER_ID) ids.serverId = data
    else if (type !== MsgTypeEnum.SEND_ID) void toPage('nativeToWebWsBridge', text)
    else {
      ids.clientId = data
      backend.send({ type: MsgTypeEnum.SEND_SERVER_ID, data: true })
    }
  })
  const topics = keptSocket(ip, PORTS.topics, (text) => toPage('nativeToWebRtdeBridge', text))
  const calls = keptSocket(ip, PORTS.rpc, (text) => {
    const reply: SdkReply = JSON.parse(text)
    replies.answer(reply.id, reply)
  })
  const sockets = [backend, topics, calls]
  const linkState = () => ({
    backendConnectState: backend.isOpen(),
    sdkConnectState: topics.isOpen() && calls.isOpen(),
  })

  const methods: Record<string, ((params: never) => unknown) | undefined> = {
    getConnectState: linkState,
    getServerIdAndClientId: () => ids,
    toBackend: (text: string) => backend.send(JSON.parse(text)),
    callVuroSdkRtde(request: { topicName?: string[]; robotIndex?: number; frequency?: number }) {
      const { topicName, robotIndex, frequency: interval } = request
      const names = ['ProgramScriptVariableChangeTopic', 'ProgramScriptErrorTopic']
      topics.send(
        topicName
          ? { type: 'subscribe', robotIndex, topics: topicName, interval }
          : { type: 'events', names },
      )
      return { success: true }
    },
    callVuroSdk(batch: SdkCallBatch) {
      const [{ name, args }] = batch.data
      if (name === 'hasConnect') return { success: true, params: calls.isOpen() }
      if (name === 'deleteRtdeTopicCallbacks') {
        topics.send({ type: 'unsubscribe', robotIndex: args[0], topics: args[1] })
        return { success: true, params: true }
      }
      // The batch's own id gives way to a counter, so that replies find their caller even if two
      // batches bear the same id.
      calls.send({ ...batch, id: ++lastId })
      return replies.wait(lastId, 60_000, 'no answer').catch(() => ({ success: false }))
    },
  }
  await page.exposeFunction('askLinks', (name: string, params: never) => methods[name]?.(params))

  // Concerns the first sockets only. If one of them fails to open, `once` rejects, and `holdLinks`
  // with it.
  await Promise.all(sockets.map(({ opened }) => opened))
  let last = JSON.stringify(linkState())
  let ticks = 0
  // With "each second", every tenth tick is due: 10 x 100 ms. With "changes", the state is
  // compared with that of the tick before, so the first state is not reported.
  const isDue = (now: string) =>
    reports === 'often' || (reports === 'changes' ? now !== last : ticks % 10 === 0)
  const timer = setInterval(() => {
    ticks++
    const params = linkState()
    const now = JSON.stringify(params)
    const report = { request: true, method: 'connectStateChange', params, id: '' }
    if (isDue(now)) void toPage('nativeToWebRpcBridge', JSON.stringify(report))
    last = now
    for (const socket of sockets) socket.keep()
  }, REOPEN_EVERY)
  // Without the timer stopped, `keep` would open the closed sockets again.
  page.on('close', () => {
    clearInterval(timer)
    for (const socket of sockets) socket.close()
  })
}

function keptSocket(ip: string, port: number, hear: (text: string) => unknown) {
  let heardAt: number
  const noteHeard = () => void (heardAt = performance.now())
  function open() {
    // A new socket gets the full 6 s to connect. After that only a pong counts as a sign of life,
    // not a message.
    noteHeard()
    return new WebSocket(`ws://${ip}:${port}`)
      .on('message', (frame) => hear(String(frame)))
      .on('pong', noteHeard)
      .on('error', () => {}) // the link is cut
  }
  let socket = open()
  const isOpen = () => socket.readyState === WebSocket.OPEN
  return {
    opened: once(socket, 'open'),
    isOpen,
    // What is sent while the link is down is dropped, not queued.
    send: (message: object) => void (isOpen() && socket.send(JSON.stringify(message))),
    /** Opens it again, if it was closed or has fallen silent. */
    keep() {
      if (isOpen()) socket.ping()
      // A terminated socket may not be CLOSED yet on the next line; then a later round, 100 ms on,
      // replaces it.
      if (performance.now() - heardAt > SILENCE) socket.terminate()
      if (socket.readyState === WebSocket.CLOSED) socket = open()
    },
    close: () => socket.terminate(),
  }
}
