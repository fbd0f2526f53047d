import { incoming } from '../host/bridge'
import { Pending } from '../shared/pending'
import { PORTS } from '../shared/wire/ports'
import type { SdkReply, SdkRequest } from '../shared/wire/sdk'
import type { SdkCarrier } from './sdk-carrier'
import { SocketClient } from './socket-client'

const CALL_TIME = 6000 // ms

const replies = new Pending<SdkReply>()
let lastId = 0

/** Half a link would show values and take no stop: when one socket ends, the other one does too. */
async function end() {
  replies.giveUp('The link to the controller was closed')
  await Promise.all([rpc.close(), topics.close()])
}

const rpc = new SocketClient((frame) => {
  const reply: SdkReply = JSON.parse(frame)
  replies.answer(reply.id, reply)
}, end)
const topics = new SocketClient((frame) => incoming.topic(JSON.parse(frame)), end)

/** The page's own sockets. Scripts take the same way as calls, so that no stop is overtaken. */
export const ownSdk: SdkCarrier = {
  async connect(ip, ports = PORTS) {
    await end()
    try {
      await Promise.all([
        rpc.open(`ws://${ip}:${ports.rpc}`),
        topics.open(`ws://${ip}:${ports.topics}`),
      ])
      return true
    } catch (error) {
      await end()
      throw error
    }
  },

  async disconnect() {
    await end()
    return true
  },

  async isAlive(ms) {
    if (!rpc.isOpen || !topics.isOpen) return false
    return ownSdk.call([], ms).then(
      () => true,
      () => false,
    )
  },

  call(data, ms = CALL_TIME) {
    const request: SdkRequest = { id: ++lastId, target: 'RobotProxy', data }
    rpc.send(JSON.stringify(request))
    return replies.wait(request.id, ms, `The controller does not answer ${data.at(-1)?.name}`)
  },

  async stream(request) {
    topics.send(JSON.stringify(request))
  },
}
