import { incoming } from '@/host/bridge'
import { MsgTypeEnum, type MoveHeart, type StartMove, type ToBackend } from '@/shared/wire/socket'
import { state } from '@/store'
import { armIsReady } from '@/store/getters'
import { has } from '@/store/has'
import { hearBackend } from './backend-messages'
import { backendCarrier } from '../carriers'
import { WAITS } from '../waits'

const PROTOCOL_VERSION = '1.10.0'
const AUTO_STOP = 500 // ms without word from us after which a moving arm stops

const send = <Type extends keyof ToBackend>(type: Type, data: ToBackend[Type]) =>
  backendCarrier().send({ type, data })

/** The box compares it with its own clock. */
const timeStamp = () => Date.now() - state.data.controlBoxTimeDiffer

/** While the arm is being changed, the backend would still move the one before. */
function startMove<Type extends keyof ToBackend>(type: Type, data: ToBackend[Type]) {
  if (!armIsReady.value) throw new Error('The backend does not work with this arm yet')
  send(type, data)
}

interface AxisStartMove extends StartMove {
  /** A group has none. */
  axisName?: string
}

/** The backend's socket, held by this page or by the host. `send` throws while it is not open. */
export const backendWs = {
  connect: (ip: string) => backendCarrier().connect(ip),
  close: () => backendCarrier().close(),
  isClosed: () => backendCarrier().isClosed(),
  mayHoldUs: (ip: string) => backendCarrier().mayHoldUs(ip),
  /** Whether the backend answers within `ms`. */
  hasConnected: (ms?: number) => backendCarrier().hasConnected(ms),
  getClientId: (ms?: number) => backendCarrier().getClientId(ms),
  getServerId: (ms?: number) => backendCarrier().getServerId(ms),
  send,

  /** Tells who we are, after each connecting. */
  introduce() {
    send(MsgTypeEnum.APP_VERSION, PROTOCOL_VERSION)
    send(MsgTypeEnum.PAD_DEVICE_INFO, state.data.padDeviceInfo)
  },

  /** Starts a move that `sendMoveMonitor` keeps alive. */
  sendStartMove(moveType: string, needStopProgram: boolean, args: unknown[]) {
    const start: StartMove = { moveType, needStopProgram, args }
    if (!has.timedMoveOrders) return startMove(MsgTypeEnum.START_MOVE_MSG, start)
    const limits = { MoveValidityPeriod: WAITS.silence, MoveAutoStopTime: AUTO_STOP }
    startMove(MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG, {
      ...start,
      timeStamp: timeStamp(),
      ...limits,
    })
  },

  /** Begins to move an external axis, or a group of axes. */
  sendExternalAxisStartMove(start: AxisStartMove, isGroup = false) {
    const { TIME_VERIFY_START_SYNCMOVE_AXIS_MSG, TIME_VERIFY_START_MOVE_AXIS_MSG } = MsgTypeEnum
    const type = isGroup ? TIME_VERIFY_START_SYNCMOVE_AXIS_MSG : TIME_VERIFY_START_MOVE_AXIS_MSG
    const limits = { validityPeriod: WAITS.silence, autoStopTime: AUTO_STOP }
    startMove(type, { ...start, timeStamp: timeStamp(), ...limits })
  },

  sendMoveMonitor: (msgType: MoveHeart['msgType'], moveType: MoveHeart['moveType']) =>
    send(MsgTypeEnum.MOVE_HEART_MSG, { msgType, moveType }),
}

incoming.backend = hearBackend
