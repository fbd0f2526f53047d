import type { TreeOperationPush } from './program-tree'
import type { PadDeviceInfo, UsbDriveEntry } from '../robot/machine'

/** The kinds of message between the page and the backend's socket. */
export const MsgTypeEnum = {
  SEND_ID: 0,
  SEND_CONTROL_STATUS: 1,
  MOVE_HEART_MSG: 2,
  SEND_SERVER_ID: 3,
  OPERATION_LOG: 4,
  START_MOVE_MSG: 5,
  APP_VERSION: 6,
  ALERT_MSG: 7,
  TIME_VERIFY_START_MOVE_MSG: 8,
  USB_DRIVE_LIST: 9,
  PAD_DEVICE_INFO: 10,
  OCCUPIED_MESSAGE: 11,
  REVOKE_OCCUPIED_MESSAGE: 12,
  CONNECT_CLOSE: 13,
  PROGRAM_NODE_CONFIG: 14,
  TRAJECTORY_POINT: 16,
  TIME_VERIFY_START_MOVE_AXIS_MSG: 17,
  TIME_VERIFY_START_SYNCMOVE_AXIS_MSG: 19,
} as const
export type MsgType = (typeof MsgTypeEnum)[keyof typeof MsgTypeEnum]

/** A text frame of the socket. The keep-alive is a plain text beside it. */
export interface BackendWsMessage {
  type: MsgType
  data: unknown
}

/** Another device that asks for the control box. */
export interface OccupiedRequest {
  deviceName: string
  appIp: string
  uuid: string
}

/** The codes with which the backend closes the socket. */
export const WsCloseCodeEnum = {
  EXCEEDS_LIMIT: 4001,
  NOT_RESPONDING: 4002,
  INIT_UNCOMPLETED: 4003,
  AGREE_OCCUPIED: 4004,
  FORCE_KICKED: 4005,
  CLOSE_OLD: 4006,
} as const
export type WsCloseCode = (typeof WsCloseCodeEnum)[keyof typeof WsCloseCodeEnum]

export const MoveStatusEnum = { MOVE: 1, STOP: 2 } as const
export const MoveTypeEnum = { MOVE_LINE: 1, MOVE_JOINT: 2, AXIS: 3, SYNC_MOVE: 4 } as const

/** The start of a manual motion. The stamped forms are refused when they arrive late. */
export interface StartMove {
  moveType: string
  needStopProgram: boolean
  args: unknown[]
}
export interface StampedStartMove extends StartMove {
  timeStamp: number
  MoveValidityPeriod: number
  MoveAutoStopTime: number
}
export interface StampedAxisStartMove extends StartMove {
  /** Not set: a group of axes moves. */
  axisName?: string
  timeStamp: number
  validityPeriod: number
  autoStopTime: number
}
export interface MoveHeart {
  msgType: number
  moveType: number
}

export const AlertCodeEnum = {
  RepetTrackRecordERROR1: 1,
  RepetTrackRecordERROR2: 2,
  NewCoordinatePoint: 3,
  TransmitRpcRes: 4,
  SetSafetySettingError: 5,
  StartMoveMsgOverdue: 6,
  NewEventReport: 7,
  OperationalMode: 8,
  VistrelDisable: 9,
  RecordForceSensorOverLimit: 10,
} as const

export interface Alert {
  /** 1 needs no answer, 2 does, 3 is a notice. */
  type: number
  /** 1 information, 2 warning, 3 error. */
  subType: number
  code: number
  msg: string
  args: unknown[]
}

/** Points of the program's path, in m. The first message of a path replaces what came before. */
export interface TrajectoryPoints {
  hasFirstWaypoint: boolean
  points: number[][]
  trajectoryPoints: number[][]
}

/** What the backend says, by the kind of message. */
export interface FromBackend {
  [MsgTypeEnum.SEND_ID]: string
  [MsgTypeEnum.SEND_CONTROL_STATUS]: unknown
  [MsgTypeEnum.SEND_SERVER_ID]: string
  [MsgTypeEnum.ALERT_MSG]: Alert
  [MsgTypeEnum.USB_DRIVE_LIST]: UsbDriveEntry[]
  [MsgTypeEnum.OCCUPIED_MESSAGE]: OccupiedRequest
  [MsgTypeEnum.REVOKE_OCCUPIED_MESSAGE]: OccupiedRequest
  [MsgTypeEnum.CONNECT_CLOSE]: Omit<OccupiedRequest, 'uuid'>
  [MsgTypeEnum.PROGRAM_NODE_CONFIG]: TreeOperationPush
  [MsgTypeEnum.TRAJECTORY_POINT]: TrajectoryPoints
}

/** What the page says. */
export interface ToBackend {
  [MsgTypeEnum.SEND_CONTROL_STATUS]: true
  [MsgTypeEnum.SEND_SERVER_ID]: true
  [MsgTypeEnum.MOVE_HEART_MSG]: MoveHeart
  [MsgTypeEnum.START_MOVE_MSG]: StartMove
  [MsgTypeEnum.APP_VERSION]: string
  [MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG]: StampedStartMove
  [MsgTypeEnum.PAD_DEVICE_INFO]: PadDeviceInfo
  [MsgTypeEnum.TIME_VERIFY_START_MOVE_AXIS_MSG]: StampedAxisStartMove
  [MsgTypeEnum.TIME_VERIFY_START_SYNCMOVE_AXIS_MSG]: StampedAxisStartMove
}
