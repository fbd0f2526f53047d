import { anything, number, numbers, optional, text, type Shape } from '@/shared/wire/shape'
import { MsgTypeEnum, type BackendWsMessage, type FromBackend } from '@/shared/wire/socket'
import { isFit } from '../fit'

const device = { deviceName: text, appIp: text }

const shapes: { [Type in keyof FromBackend]: Shape<FromBackend[Type]> | typeof anything } = {
  [MsgTypeEnum.SEND_ID]: text,
  [MsgTypeEnum.SEND_CONTROL_STATUS]: anything,
  [MsgTypeEnum.SEND_SERVER_ID]: text,
  [MsgTypeEnum.ALERT_MSG]: {
    subType: optional(number),
    code: number,
    msg: optional(text),
    args: optional([anything]),
  },
  [MsgTypeEnum.USB_DRIVE_LIST]: anything, // only that it came counts
  [MsgTypeEnum.OCCUPIED_MESSAGE]: { ...device, uuid: text },
  [MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE]: device,
  [MsgTypeEnum.CONNECT_CLOSE]: device,
  [MsgTypeEnum.PROGRAM_NODE_CONFIG]: { operations: [{ type: optional(text) }] },
  [MsgTypeEnum.TRAJECTORY_POINT]: { points: [numbers(3)], trajectoryPoints: [numbers(3)] },
}

/** For the kinds of message that a backend sends. */
export const isWellFormed = ({ type, data }: BackendWsMessage) =>
  isFit(`socket message ${type}`, data, shapes[type as keyof FromBackend] as Shape<unknown>)
