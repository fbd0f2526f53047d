import { incoming } from '../host/bridge'
import { writeLog } from '../host/log'
import { ask } from '../kit/ask'
import { errorCodeTable } from '../shared/error-texts'
import {
  AlertCodeEnum,
  MsgTypeEnum,
  type Alert,
  type FromBackend,
  type MoveHeart,
  type OccupiedRequest,
  type StartMove,
  type ToBackend,
  type TrajectoryPoints,
} from '../shared/wire/socket'
import { dispatch, state } from '../store'
import { emit } from '../store/bus'
import { has } from '../store/has'
import { t, tr } from '../texts'
import { backendCarrier } from './carriers'

declare global {
  interface BusEvents {
    backendAlert: Alert
    /** Another device asks for the control box, or no longer does. */
    replyOccupiedDialog: OccupiedRequest & { visible: boolean }
    /** Another device has taken the control box. */
    connectionTaken: FromBackend[typeof MsgTypeEnum.CONNECT_CLOSE]
    /** The backend changed the tree of the program. */
    socketOperationTree: FromBackend[typeof MsgTypeEnum.PROGRAM_NODE_CONFIG]
    trajectoryPoints: TrajectoryPoints
  }
}

const PROTOCOL_VERSION = '1.10.0'
const VALIDITY = 500 // ms after which a start of a move is too late, and a moving arm stops without word from us

const send = <Type extends keyof ToBackend>(type: Type, data: ToBackend[Type]) =>
  backendCarrier().send({ type, data })

/** The box compares it with its own clock. */
const timeStamp = () => Date.now() - state.data.controlBoxTimeDiffer

interface AxisStartMove extends StartMove {
  axisName: string
}

/** The backend's socket, held by this page or by the host. `send` throws while it is not open. */
export const backendWs = {
  connect: (ip: string, port?: number) => backendCarrier().connect(ip, port),
  close: () => backendCarrier().close(),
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
    if (!has.timedMoveOrders) return send(MsgTypeEnum.START_MOVE_MSG, start)
    const limits = { MoveValidityPeriod: VALIDITY, MoveAutoStopTime: VALIDITY }
    send(MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG, { ...start, timeStamp: timeStamp(), ...limits })
  },

  /** The same for an external axis, or for a group of axes. */
  sendExternalAxisStartMove(start: AxisStartMove, isGroup = false) {
    const { TIME_VERIFY_START_SYNCMOVE_AXIS_MSG, TIME_VERIFY_START_MOVE_AXIS_MSG } = MsgTypeEnum
    const type = isGroup ? TIME_VERIFY_START_SYNCMOVE_AXIS_MSG : TIME_VERIFY_START_MOVE_AXIS_MSG
    const limits = { validityPeriod: VALIDITY, autoStopTime: VALIDITY }
    send(type, { ...start, timeStamp: timeStamp(), ...limits })
  },

  sendMoveMonitor: (msgType: MoveHeart['msgType'], moveType: MoveHeart['moveType']) =>
    send(MsgTypeEnum.MOVE_HEART_MSG, { msgType, moveType }),
}

const nameOf = ({ deviceName, appIp }: { deviceName: string; appIp: string }) =>
  `${deviceName}(${appIp})`

const log = (line: string, caller: string, level: 'INFO' | 'ERROR' = 'INFO') =>
  writeLog(line, { level, caller })

function hearAlert(alert: Alert) {
  emit('backendAlert', alert)
  if (alert.code !== AlertCodeEnum.TransmitRpcRes) return
  const [request, code] = alert.args
  const text = Object.entries(errorCodeTable).find(
    ([known]) => Number(known) === Math.abs(Number(code)),
  )?.[1]
  if (!text) return
  const line = `rpc request '${request}' error, error code: ${code},error msg: ${text}`
  log(line, 'rpcBackendWsFn', 'ERROR')
  void ask({ title: t('Prompt'), text: tr(text), type: 'error', buttons: { ok: t('Confirm') } })
}

const hear: { [Type in keyof FromBackend]?: (data: FromBackend[Type]) => void } = {
  [MsgTypeEnum.SEND_CONTROL_STATUS]: () => send(MsgTypeEnum.SEND_CONTROL_STATUS, true),
  [MsgTypeEnum.ALERT_MSG]: hearAlert,
  [MsgTypeEnum.USB_DRIVE_LIST]: (drives) => dispatch('logCenter/USBDriveList', drives),
  [MsgTypeEnum.OCCUPIED_MESSAGE](request) {
    log(
      `${nameOf(request)} Device is requesting to take over control of the current connection. Do you want to allow it?`,
      'MsgTypeEnum.OCCUPIED_MESSAGE',
    )
    emit('replyOccupiedDialog', { ...request, visible: true })
  },
  [MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE](request) {
    log(
      `${nameOf(request)} Opponent has canceled the access control request`,
      'MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE',
    )
    emit('replyOccupiedDialog', { ...request, visible: false })
  },
  [MsgTypeEnum.CONNECT_CLOSE](device) {
    log(`${nameOf(device)} has taken over the connection`, 'MsgTypeEnum.CONNECT_CLOSE')
    emit('connectionTaken', device)
  },
  [MsgTypeEnum.PROGRAM_NODE_CONFIG]: (operation) => emit('socketOperationTree', operation),
  [MsgTypeEnum.TRAJECTORY_POINT]: (points) => emit('trajectoryPoints', points),
}

incoming.backend = ({ type, data }) => {
  const take = hear[type as keyof FromBackend]
  if (!take) throw new Error(`An unprocessed message type ${type} was caught, please process it`)
  take(data as never)
}
