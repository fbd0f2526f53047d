/*
 * Runs the page's own socket to the backend. Frames arrive in one callback, which sorts pongs from
 * messages; the two kinds of id are kept and handed to whoever waits for them, and the rest goes
 * to `incoming.backend`. Three `Pending` stores join the socket's callbacks to the callers waiting
 * in `hasConnected`, the id getters and `connect`.
 */
import { incoming } from '../host/bridge'
import { Pending } from '../shared/pending'
import { PORTS } from '../shared/wire/ports'
import { MsgTypeEnum, type BackendWsMessage } from '../shared/wire/socket'
import { dispatch } from '../store'
import type { BackendCarrier } from './backend-carrier'
import { SocketClient } from './socket-client'

const PONG = /^__pong\$\{(\d+)\}__$/
const SETTLING = 500 // ms in which a backend without a free place closes the socket again
const { SEND_ID, SEND_SERVER_ID } = MsgTypeEnum

const pongs = new Pending<boolean>()
const ids = new Pending<string>()
const closings = new Pending<number>()
const known = new Map<number, string>() // the ids that have arrived, by kind of message

const socket = new SocketClient(
  (frame) => {
    const [, sent] = PONG.exec(frame) ?? []
    if (!sent) return read(JSON.parse(frame))
    // Half the round trip: sent at 1000 and back at 1040 gives 20 ms.
    dispatch('ipConnect/socketDelayTime', (Date.now() - Number(sent)) / 2)
    pongs.answer(sent, true)
  },
  (code) => {
    forget()
    pongs.answerAll(false)
    closings.answerAll(code)
  },
)

function read(message: BackendWsMessage) {
  const { type, data } = message
  if (type !== SEND_ID && type !== SEND_SERVER_ID) return incoming.backend(message)
  known.set(type, data as string)
  ids.answer(type, data as string)
}

function forget() {
  known.clear()
  dispatch('ipConnect/socketDelayTime', 0)
}

/** Empty when it doesn't arrive in time. */
const idOf = async (type: number, ms: number) =>
  known.get(type) ?? ids.wait(type, ms, 'no id').catch(() => '')

/** The page's own socket. */
export const ownBackend: BackendCarrier = {
  async connect(ip, port = PORTS.socket) {
    // Ids of the previous link must not be handed out for the new one.
    forget()
    await socket.open(`ws://${ip}:${port}`)
    // Here running out of time is the good outcome: a close code within the 500 ms becomes the
    // result, while the rejected wait becomes true.
    return closings.wait('', SETTLING, 'it stays').catch(() => true as const)
  },

  async close() {
    forget()
    pongs.answerAll(true) // nobody lost this link
    closings.answerAll(0)
    await socket.close()
  },

  send: (message) => socket.send(JSON.stringify(message)),

  async hasConnected(ms = 1500) {
    if (!socket.isOpen) return false
    // The sending time is also the key of the wait, as the pong brings it back.
    const now = String(Date.now())
    socket.send(`__ping\${${now}}__`)
    return pongs.wait(now, ms, 'no pong').catch(() => false)
  },

  getClientId: (ms = 1500) => idOf(SEND_ID, ms),

  async getServerId(ms = 1500) {
    if (!known.has(SEND_SERVER_ID)) ownBackend.send({ type: SEND_SERVER_ID, data: true })
    return idOf(SEND_SERVER_ID, ms)
  },
}
