/*
 * Serves the live socket of the base to one client at a time. Incoming frames become jog speeds
 * for the base, while `report`, called at a steady beat from outside, sends the live record and
 * any change of the link. When the client goes, the base is told to stand.
 */
import type { WebSocket } from 'ws'
import { AgvCloseCode, AgvMessageType, JogStatus, type BaseSpeeds } from '@/shared/wire/mobile-base'
import { isRecord } from '@/shared/wire/shape'
import type { Box } from '../../box'
import { answers } from '../../doors/sockets'
import { STANDING } from './vehicle'

const VERSION = '1.10.0'

/** Whatever is no sound order to move stops the base. Other frames give nothing. */
function speedsIn(frame: string): BaseSpeeds | undefined {
  let message: unknown
  try {
    message = JSON.parse(frame)
  } catch {
    return undefined
  }
  if (!isRecord(message) || message.type !== AgvMessageType.MOVE_AGV_SPEED_HEART_MSG)
    return undefined
  // Without a record as data, v and w stay undefined, so the order counts as a stop.
  const { v, w } = isRecord(message.data) ? message.data : {}
  const isMove = message.status === JogStatus.MOVE && typeof v === 'number' && typeof w === 'number'
  return isMove ? { v, w } : STANDING
}

/** The base's socket. It takes one page at a time. */
export class BaseSocket {
  private client?: WebSocket
  /** What the client was told last. */
  private connected?: boolean

  constructor(private box: Box) {}

  welcome = async (socket: WebSocket) => {
    const { base } = this.box
    // Asked again after each wait, since another socket may have become the client meanwhile. A
    // client that no longer answers is cut off, which ends the loop.
    while (this.client?.readyState === socket.OPEN) {
      const { client } = this
      if (await answers(client)) return socket.close(AgvCloseCode.EXCEEDS_LIMIT)
      client.terminate()
    }
    this.client = socket
    socket.on('message', (frame) => {
      const speeds = speedsIn(String(frame))
      if (speeds) base.setJog(speeds)
    })
    socket.on('close', () => {
      // The close of a replaced client can come late. It must not drop its successor or stop that
      // one's jog.
      if (this.client !== socket) return
      this.client = undefined
      base.setJog(STANDING)
    })
    // Equal to neither true nor false, so the first report tells a new client the state of the
    // link.
    this.connected = undefined
    this.send(AgvMessageType.BACKED_VERSION, VERSION)
    this.report()
  }

  /** The live record, and the link when that has changed. */
  report() {
    const { base } = this.box
    if (!this.client) return
    // While the controller is away there is no live record, but the change of the link is still
    // sent.
    if (!base.isAway) this.send(AgvMessageType.REAL_TIME_DATA, base.record)
    if (this.connected === base.isLinked) return
    this.connected = base.isLinked
    this.send(AgvMessageType.AGV_CONNECTED, { connected: this.connected })
  }

  private send(type: number, data: unknown) {
    this.client?.send(JSON.stringify({ type, data }))
  }
}
