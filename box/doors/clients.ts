import type { WebSocket } from 'ws'
import { RobotStatus } from '@/shared/robot/constants'
import { PORTS } from '@/shared/wire/ports'
import {
  MsgTypeEnum,
  WsCloseCodeEnum,
  type Alert,
  type BackendWsMessage,
  type MoveHeart,
  type MsgType,
  type OccupiedRequest,
  type WsCloseCode,
} from '@/shared/wire/socket'
import type { Box } from '../box'
import { holdMotion, startsMotion, type MoveOrder } from '../controller/held-motion'
import { checkType } from '../types/check'
import { answers, openSockets } from './sockets'

const LINK_TEST = 10_000 // ms

interface Client {
  id: string
  address: string
  socket: WebSocket
}

const send = (socket: WebSocket, type: MsgType, data: unknown) =>
  socket.send(JSON.stringify({ type, data } satisfies BackendWsMessage))

/** The pages that hold the box, and the other devices that want it. */
export class Clients {
  private connected: Client[] = []

  constructor(private limit: number) {}

  get ids() {
    return this.connected.map(({ id }) => id)
  }

  /** Lets go of those whose link has died unnoticed, when their places are wanted. */
  async makeRoom() {
    if (this.connected.length < this.limit) return
    await Promise.all(
      this.connected.map(async (client) => {
        if (await answers(client.socket)) return
        this.remove(client)
        client.socket.terminate()
      }),
    )
  }

  /** Undefined: the box takes no more. */
  add(socket: WebSocket, address: string) {
    if (this.connected.length >= this.limit) return
    const client = { id: crypto.randomUUID(), address, socket }
    this.connected.push(client)
    return client
  }

  remove(client: Client) {
    this.connected = this.connected.filter((other) => other !== client)
  }

  /** What the client with this id sees of the box; without an id it is one that isn't connected. */
  statusFor(id?: string) {
    if (this.connected.some((client) => client.id === id)) return { status: RobotStatus.CONNECTED }
    if (this.connected.length < this.limit) return { status: RobotStatus.IDLE }
    return { status: RobotStatus.BUSY, occupiedIp: this.connected[0].address }
  }

  tell(type: MsgType, data: unknown) {
    for (const { socket } of this.connected) send(socket, type, data)
  }

  alert(alert: Pick<Alert, 'code'> & Partial<Alert>) {
    this.tell(MsgTypeEnum.ALERT_MSG, { type: 1, subType: 3, msg: '', args: [], ...alert })
  }

  /** Tells the page that another device wants the box. It may consent, see `release`. */
  requestTakeOver(device: OccupiedRequest) {
    this.tell(MsgTypeEnum.OCCUPIED_MESSAGE, device)
  }

  withdrawTakeOver(device: OccupiedRequest) {
    this.tell(MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE, device)
  }

  /** Drops the pages: another device takes the box with an administrator's password. */
  forceTakeOver({ deviceName, appIp }: Omit<OccupiedRequest, 'uuid'>) {
    this.tell(MsgTypeEnum.CONNECT_CLOSE, { deviceName, appIp })
    this.release(WsCloseCodeEnum.FORCE_KICKED)
  }

  release(code: WsCloseCode) {
    for (const { socket } of this.connected) socket.close(code)
  }
}

/** The socket that a page keeps as long as it holds the box. */
export const openClients = (box: Box) =>
  openSockets(box.options.address, PORTS.socket, async (socket, address) => {
    socket.pause() // nobody listens yet
    await box.clients.makeRoom()
    socket.resume()
    if (socket.readyState !== socket.OPEN) return
    const client = box.clients.add(socket, address)
    if (!client) return socket.close(WsCloseCodeEnum.EXCEEDS_LIMIT)
    send(socket, MsgTypeEnum.SEND_ID, client.id)

    const motion = holdMotion(box)
    const { SEND_SERVER_ID, MOVE_HEART_MSG } = MsgTypeEnum
    const take = async ({ type, data }: BackendWsMessage) => {
      if (type === SEND_SERVER_ID) return send(socket, SEND_SERVER_ID, box.serverId)
      if (type === MOVE_HEART_MSG) {
        checkType('heartbeat', data, box.types.moveHeart)
        motion.hear(data as MoveHeart)
      } else if (startsMotion(type)) {
        checkType('order', data, box.types.moveOrder)
        await motion.start(type, data as MoveOrder)
      }
    }

    let responds = true
    const linkTest = setInterval(() => {
      if (!responds) return socket.close(WsCloseCodeEnum.NOT_RESPONDING)
      responds = false
      send(socket, MsgTypeEnum.SEND_CONTROL_STATUS, box.isOpen('sdk'))
    }, LINK_TEST)

    socket.on('message', async (frame) => {
      responds = true
      const text = String(frame)
      if (text.startsWith('__ping${')) return socket.send(text.replace('ping', 'pong'))
      try {
        await take(JSON.parse(text))
      } catch (error) {
        console.warn(`The box can't read ${text.slice(0, 200)}: ${(error as Error).message}`)
      }
    })
    socket.on('close', () => {
      clearInterval(linkTest)
      motion.brake()
      box.clients.remove(client)
    })
  })
