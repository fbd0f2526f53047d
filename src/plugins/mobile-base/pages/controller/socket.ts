import { shallowRef } from 'vue'
import forms from 'virtual:forms/mobileBase'
import { SocketClient } from '@/link/carriers/socket-client'
import { inForm } from '@/link/form'
import { isJustHeard } from '@/link/sdk/heard'
import { WAITS } from '@/link/waits'
import { poll } from '@/shared/waiting/pause'
import {
  AgvCloseCode,
  AgvMessageType,
  JogStatus,
  type AgvRealTimeData,
  type AgvSocketMessage,
} from '@/shared/wire/mobile-base'
import { fits, flag, number, optional, type Shape } from '@/shared/wire/shape'
import { dispatch, state } from '@/store'

const VERSION = '1.10.0'
const FRESH = 500 // ms after which a silence ends a press
const LOOK_EVERY = 20 // ms
const PRESENT = 2000 // ms in which it counts as how the base is now
const SETTLING = 500 // ms after the opening, in which a service that has a client already closes

const amount = optional<number | undefined>(number)
const RECORD: Shape<AgvRealTimeData> = {
  pose: optional({ x: amount, y: amount, yaw: amount }),
  runningInfo: optional({ voltage: amount, current: amount, v: amount, w: amount }),
}

/** The socket of the mobile base: its live record comes in, speed orders go out. It never reconnects by itself. */
export class AgvSocketClient {
  private socket?: SocketClient
  private readonly open = shallowRef(false)
  private closed: Promise<unknown> = Promise.resolve()
  private heardAt = -Infinity
  /** ms between the last few records. */
  private intervals: number[] = []
  /** Not set: the first record may still come. */
  private readonly live = shallowRef<boolean>()
  private silence?: ReturnType<typeof setTimeout>

  get isOpen() {
    return this.open.value
  }

  /** ms in which the next record is due. Some bases report ten times a second, others once; a late one is no pace. */
  private get due() {
    const [, usual = PRESENT] = this.intervals.toSorted((a, b) => a - b)
    return Math.min(PRESENT, 2 * usual)
  }

  /**
   * What is sent into a silent network arrives later, when nobody expects it. Between the records of a slow base the
   * controller tells that the network is there: it is heard ten times a second.
   */
  get isHeard() {
    const silence = performance.now() - this.heardAt
    return this.isOpen && (silence < FRESH || (silence < this.due && isJustHeard(FRESH)))
  }

  /** Whether the stored record tells how the base is now. A network that falls silent closes no socket. */
  get isLive() {
    return this.live.value === true
  }

  /** No record comes, although there was time for one. */
  get isLost() {
    return this.live.value === false
  }

  /** Whether the base is heard from now on, before an order leaves. */
  willBeHeard() {
    const signal = AbortSignal.timeout(Math.max(WAITS.silence, this.due))
    return this.nextRecord(signal).then(
      () => true,
      () => false,
    )
  }

  /** The next record. One from before a tap tells neither how the base is now, nor that it is still within reach. */
  async nextRecord(signal: AbortSignal) {
    const last = state.data.agvWsRealTimeData
    const record = async () => state.data.agvWsRealTimeData
    return (await poll(record, LOOK_EVERY, (now) => !!now && now !== last, signal))!
  }

  /** True when the socket has stayed open for a moment, 4001 when the service has another client, else false. */
  async connect(ip: string, port: number) {
    const closed = this.close()
    this.live.value = undefined
    await closed // the service takes one client
    if (closed !== this.closed) return false // it was closed again meanwhile
    this.expectRecord(WAITS.opening + PRESENT)

    let settle: (code?: number) => void
    const settled = new Promise<number | undefined>((resolve) => (settle = resolve))
    const lost = (code: number) => {
      this.forget()
      settle(code)
    }
    const take = (frame: string) => this.distributeMsg(JSON.parse(frame))
    const socket = new SocketClient(`ws://${ip}:${port}`, take, lost, { isLink: false })
    this.socket = socket
    await socket.opened
    this.open.value = socket.isOpen // it may have ended with its first frame
    if (socket.isOpen) this.sendMsg2Server(AgvMessageType.APP_VERSION, VERSION)
    setTimeout(() => settle(), SETTLING)
    return (await settled) === AgvCloseCode.EXCEEDS_LIMIT
      ? AgvCloseCode.EXCEEDS_LIMIT
      : socket.isOpen
  }

  /** Ends even if the service never answers. */
  close() {
    const { socket } = this
    this.forget()
    return (this.closed = Promise.all([this.closed, socket?.close()]))
  }

  /** In m/s and rad/s. */
  sendMoveMsg(v: number, w: number) {
    this.sendMsg2Server(AgvMessageType.MOVE_AGV_SPEED_HEART_MSG, { v, w }, JogStatus.MOVE)
  }

  stopMoveMsg() {
    this.sendMsg2Server(AgvMessageType.MOVE_AGV_SPEED_HEART_MSG, { v: 0, w: 0 }, JogStatus.STOP)
  }

  /** Other types tell nothing that the page uses. */
  private distributeMsg({ type, data: told }: AgvSocketMessage) {
    const isRecord = Number(type) === AgvMessageType.REAL_TIME_DATA
    const data = inForm(forms, isRecord ? 'record' : 'link', told)
    if (isRecord && fits(data, RECORD)) {
      const now = performance.now()
      this.intervals = [now - this.heardAt, ...this.intervals].slice(0, 3)
      this.heardAt = now
      this.live.value = true
      this.expectRecord(PRESENT)
      dispatch('data/agvWsRealTimeData', data)
    }
    if (
      Number(type) === AgvMessageType.AGV_CONNECTED &&
      fits<{ connected: boolean }>(data, { connected: flag })
    )
      dispatch('data/agvCtrlConnectBknd', data.connected)
  }

  private expectRecord(within: number) {
    clearTimeout(this.silence)
    this.silence = setTimeout(() => (this.live.value = false), within)
  }

  private sendMsg2Server(type: number, data: unknown, status?: number) {
    if (!this.socket?.isOpen)
      throw new Error('can not send msg to serve, current client status not ready')
    this.socket.send(JSON.stringify({ type, data, status }))
  }

  private forget() {
    clearTimeout(this.silence)
    this.socket = undefined
    this.open.value = this.live.value = false
  }
}

export const agvSocket = new AgvSocketClient()
