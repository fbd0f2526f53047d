import type { SdkCarrier } from '.'
import { incoming } from '@/host/bridge'
import { Pending } from '@/shared/waiting/pending'
import { PORTS } from '@/shared/wire/ports'
import type { SdkCall, SdkReply, SdkRequest } from '@/shared/wire/sdk'
import { SocketClient } from './socket-client'

const replies = new Pending<SdkReply>()
let lastId = 0
let calls: SocketClient | undefined
let topics: SocketClient | undefined

/** Half a link would show values and take no stop: when one socket ends, the other one does too. */
async function end() {
  replies.giveUp('The link to the controller was closed')
  const ending = [calls?.close(), topics?.close()]
  calls = topics = undefined
  await Promise.all(ending)
}

function hearReply(frame: string) {
  incoming.reply()
  const reply: SdkReply = JSON.parse(frame)
  replies.answer(reply.id, reply)
}

async function call(data: SdkCall[], ms: number) {
  if (!calls?.isOpen) throw new Error('No link to the controller')
  const request: SdkRequest = { id: ++lastId, target: 'RobotProxy', data }
  calls.send(JSON.stringify(request))
  return replies.wait(request.id, ms, `No answer from the controller to ${data.at(-1)?.name}`)
}

/** Scripts take the same way as calls, so that they can't overtake a stop, nor a stop them. */
export const ownSdk: SdkCarrier = {
  async connect(ip) {
    void end()
    const mine = new SocketClient(`ws://${ip}:${PORTS.rpc}`, hearReply, end)
    calls = mine
    topics = new SocketClient(
      `ws://${ip}:${PORTS.topics}`,
      (frame) => incoming.topic(JSON.parse(frame)),
      end,
    )
    try {
      await Promise.all([calls.opened, topics.opened])
      return true
    } catch (error) {
      if (calls === mine) void end()
      throw error
    }
  },

  async disconnect() {
    await end()
    return true
  },

  isClosed: () => !calls?.isOpen || !topics?.isOpen,

  ping: (ms) => call([], ms),

  call,

  async stream(request) {
    if (topics?.isOpen) topics.send(JSON.stringify(request))
  },
}
