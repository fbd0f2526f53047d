import type { BackendCarrier } from '.'
import { incoming } from '@/host/bridge'
import { Pending } from '@/shared/waiting/pending'
import { PORTS } from '@/shared/wire/ports'
import { MsgTypeEnum, type BackendWsMessage } from '@/shared/wire/socket'
import { dispatch } from '@/store'
import { readMessage } from '../socket/shapes'
import { WAITS } from '../waits'
import { SocketClient } from './socket-client'

const PONG = /^__pong\$\{(\d+)\}__$/
const NO_WORD = 1006 // the close code of a socket that the other side has not closed
const SETTLING = 500 // ms in which a backend without a free place closes the socket again
const { SEND_ID, SEND_SERVER_ID } = MsgTypeEnum

const pongs = new Pending<boolean>()
const ids = new Pending<string>()
const closings = new Pending<number>()
const known = new Map<number, string>() // the ids that have arrived, by kind of message
let socket: SocketClient | undefined
let place: { ip: string; socket: SocketClient } | undefined // held until the backend itself says otherwise

function hear(frame: string) {
  const [, sent] = PONG.exec(frame) ?? []
  if (sent) {
    dispatch('ipConnect/socketDelayTime', (Date.now() - Number(sent)) / 2)
    return pongs.answer(sent, true)
  }
  const message: BackendWsMessage = JSON.parse(frame)
  const type = Number(message.type)
  if (type !== SEND_ID && type !== SEND_SERVER_ID) return incoming.backend(message)
  const told = readMessage(message)
  if (!told) return
  known.set(type, told.data as string)
  ids.answer(type, told.data as string)
}

const leavePlace = (left?: SocketClient) => {
  if (place?.socket === left) place = undefined
}

/** Nobody waits any longer for what the socket would have brought. */
function end(code: number) {
  socket = undefined
  known.clear()
  ids.answerAll('')
  closings.answerAll(code)
  dispatch('ipConnect/socketDelayTime', 0)
}

/** Empty when it doesn't arrive in time. */
const idOf = async (type: number, ms: number) =>
  known.get(type) ?? ids.wait(type, ms, 'no id').catch(() => '')

export const ownBackend: BackendCarrier = {
  async connect(ip) {
    void ownBackend.close()
    const mine = new SocketClient(`ws://${ip}:${PORTS.socket}`, hear, (code) => {
      if (code !== NO_WORD) leavePlace(mine)
      pongs.answerAll(false)
      end(code)
    })
    socket = mine
    await mine.opened
    const outcome = await closings.wait('', SETTLING, 'it stays').catch(() => true as const)
    if (outcome === true) place = { ip, socket: mine }
    return outcome
  },

  async close() {
    const left = socket
    const ending = left?.close()
    pongs.answerAll(true) // the link was not lost
    end(0)
    if (await ending) leavePlace(left)
  },

  isClosed: () => !socket?.isOpen,
  mayHoldUs: (ip) => place?.ip === ip,

  send(message) {
    if (!socket?.isOpen)
      throw new Error('can not send msg to serve, current client status not ready')
    socket.send(JSON.stringify(message))
  },

  async hasConnected(ms: number = WAITS.answer) {
    if (!socket?.isOpen) return false
    const now = String(Date.now())
    socket.send(`__ping\${${now}}__`)
    return pongs.wait(now, ms, 'no pong').catch(() => false)
  },

  getClientId: (ms: number = WAITS.answer) => idOf(SEND_ID, ms),

  async getServerId(ms: number = WAITS.answer) {
    if (!known.has(SEND_SERVER_ID)) ownBackend.send({ type: SEND_SERVER_ID, data: true })
    return idOf(SEND_SERVER_ID, ms)
  },
}
