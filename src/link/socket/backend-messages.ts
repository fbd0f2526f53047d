import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { sdkErrorText } from '@/shared/messages/error-texts'
import {
  AlertCodeEnum,
  MsgTypeEnum,
  type Alert,
  type BackendWsMessage,
  type FromBackend,
  type OccupiedRequest,
  type TrajectoryPoints,
} from '@/shared/wire/socket'
import { dispatch } from '@/store'
import { emit } from '@/store/bus'
import { t } from '@/texts'
import { backendCarrier } from '../carriers'
import { listDrives } from '../transfer/usb'
import { readMessage } from './shapes'

declare global {
  interface BusEvents {
    backendAlert: Alert
    /** A device asks for the control box, or no longer does. */
    replyOccupiedDialog: OccupiedRequest & { visible: boolean }
    /** A device has taken the control box. */
    connectionTaken: Device
    /** The backend changed the tree of the program. */
    socketOperationTree: FromBackend[typeof MsgTypeEnum.PROGRAM_NODE_CONFIG]
    trajectoryPoints: TrajectoryPoints
  }
}

type Device = FromBackend[typeof MsgTypeEnum.CONNECT_CLOSE]

/** A device that wants the control box stands in the log with what it did. */
const logDevice = ({ deviceName, appIp }: Device, what: string, kind: keyof typeof MsgTypeEnum) =>
  writeLog(`${deviceName}(${appIp}) ${what}`, { caller: `MsgTypeEnum.${kind}` })

function hearAlert(alert: Alert) {
  emit('backendAlert', alert)
  // The box's clock was set elsewhere: every order to move would come too late from now on.
  if (alert.code === AlertCodeEnum.StartMoveMsgOverdue) {
    dispatch('data/dateIsUpdate', true)
    toast(t('The robot did not start to move. Press the button again.'), 'warning', 5000)
  }
  if (alert.code === AlertCodeEnum.TransmitRpcRes)
    tellRefusal(String(alert.args[0]), Number(alert.args[1]))
}

/** The controller doesn't move the arm as it was asked to. */
export function tellRefusal(request: string, code: number) {
  const text = sdkErrorText(code)
  if (!text) return
  const line = `rpc request '${request}' error, error code: ${code},error msg: ${text}`
  writeLog(line, { level: 'ERROR', caller: 'rpcBackendWsFn' })
  void tell(t(text), { type: 'error', button: t('Confirm') })
}

const hear: { [Type in keyof FromBackend]?: (data: FromBackend[Type]) => void } = {
  [MsgTypeEnum.SEND_CONTROL_STATUS]() {
    backendCarrier().send({ type: MsgTypeEnum.SEND_CONTROL_STATUS, data: true })
  },
  [MsgTypeEnum.ALERT_MSG]: hearAlert,
  [MsgTypeEnum.USB_DRIVE_LIST]: () => void listDrives().catch(() => {}), // it tells less than the service
  [MsgTypeEnum.OCCUPIED_MESSAGE](device) {
    const question =
      'Device is requesting to take over control of the current connection. Do you want to allow it?'
    logDevice(device, question, 'OCCUPIED_MESSAGE')
    emit('replyOccupiedDialog', { ...device, visible: true })
  },
  [MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE](device) {
    const line = 'Opponent has canceled the access control request'
    logDevice(device, line, 'REVOKE_OCCUPIED_MESSAGE')
    emit('replyOccupiedDialog', { ...device, visible: false })
  },
  [MsgTypeEnum.CONNECT_CLOSE](device) {
    logDevice(device, 'has taken over the connection', 'CONNECT_CLOSE')
    emit('connectionTaken', device)
  },
  [MsgTypeEnum.PROGRAM_NODE_CONFIG]: (operation) => emit('socketOperationTree', operation),
  [MsgTypeEnum.TRAJECTORY_POINT]: (points) => emit('trajectoryPoints', points),
}

/** Takes one message of the backend's socket. */
export function hearBackend(message: BackendWsMessage) {
  const take = hear[message.type as keyof FromBackend]
  if (!take)
    throw new Error(`An unprocessed message type ${message.type} was caught, please process it`)
  const told = readMessage(message)
  if (told) take(told.data as never)
}
