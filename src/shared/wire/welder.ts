/** How the control box talks to the welder. */
export const Communication = { none: -1, modbusTcp: 0, io: 1, deviceNet: 2 } as const
export type Communication = (typeof Communication)[keyof typeof Communication]

export interface WelderParameter {
  /** 0: arc welding. */
  weld_type: number
  /** The `welder_name` of its curves; empty while none is chosen. */
  welder_type: string
  communication_type: Communication
  /** 0: current and voltage are given separately. */
  work_mode: number
  /** In A and V, whatever the unit system. */
  current: number
  voltage: number
}

export type WelderPort =
  | 'weld_port'
  | 'arc_detection_port'
  | 'feed_current_port'
  | 'feed_voltage_port'
  | 'arc_port'
  | 'wire_port'
  | 'snag_port'
  | 'gas_port'
  | 'given_current_port'
  | 'given_voltage_port'

/** The `index` of each signal. One that is absent or null is unset. */
export type WelderIoConf = Partial<Record<WelderPort, number | null>>

export interface WelderCommConfig {
  io_conf: WelderIoConf
  modbus_conf: { id: number; ip: string; port: number }
}

export interface WelderIoOption {
  name: string
  index: number
}

export interface WelderTypeOption {
  display: string
  type: string
}

export interface WelderCurvePoint {
  /** The analog signal, in V. */
  machine_value: number
  /** What it stands for, in V or A. */
  welder_value: number
}

/** A straight piece between two points: `k * value + b`. */
export interface WelderCurveSegment {
  value_min: number
  value_max: number
  k: number
  b: number
}

export interface WelderCurveTable {
  /** The points rise in both columns. */
  data_points: WelderCurvePoint[]
  data_curves: WelderCurveSegment[]
}

export const CURVE_TABLES = [
  'sim_voltage_to_actual_voltage',
  'sim_voltage_to_actual_current',
  'actual_voltage_to_sim_voltage',
  'actual_current_to_sim_voltage',
] as const
export type CurveTableName = (typeof CURVE_TABLES)[number]

/** The calibration of one welder. */
export interface WelderCurve extends Record<CurveTableName, WelderCurveTable> {
  welder_name: string
  file_source_type: string
  mode: string
  /** The editor's own. */
  id?: string
  /** The simulated box's own: what `Welder.getSupportedCommModes` gives. Without it, only I/O. */
  comm_modes?: string[]
}

export const WelderRpcResultCode = {
  UnknownRpcError: -10000,
  Successed: 0,
  InternalError: 1000,
  InvalidParam: 1001,
  ConditionNotMet: 1002,
  Busy: 1003,
  Timeout: 1004,
  Cancelled: 1005,
  WelderInvalidDeviceType: -1,
  WelderNoObjectCreated: -2,
  WelderConnectionFailure: -3,
  WelderUnconnected: -4,
  WelderModbusSendError: -5,
  WelderUnknownMode: -6,
  WelderWrongValue: -7,
  WelderUnsupportedCommMode: -8,
  WelderIOReadError: -9,
  WelderIOWriteError: -10,
  WelderCreateModbusSignalFailed: -11,
} as const
export type WelderResultName = keyof typeof WelderRpcResultCode

export const resultNameOf = (code: number) =>
  (Object.keys(WelderRpcResultCode) as WelderResultName[]).find(
    (name) => WelderRpcResultCode[name] === code,
  )

/** Any name but these two means I/O. */
export const communicationOf = (mode: string): Communication =>
  mode === 'WelderCommMode_ModbusTcp'
    ? Communication.modbusTcp
    : mode === 'WelderCommMode_DeviceNet'
      ? Communication.deviceNet
      : Communication.io

type Reading<Value> = [code: number, value?: Value]

/** The methods of the welder's service. A number is a result code. */
export interface WelderMethods {
  'Welder.setWireFeedStatus'(isOn: boolean): number
  'Welder.setWireFeedBackStatus'(isOn: boolean): number
  'Welder.setArcStatus'(isOn: boolean): number
  'Welder.setGasStatus'(isOn: boolean): number
  'Welder.setGivenCurrent'(ampere: number): number
  'Welder.setGivenVoltage'(volt: number): number
  'Welder.isConnected'(): Reading<boolean>
  'Welder.welderIsReady'(): Reading<boolean>
  'Welder.getArcStatus'(): Reading<boolean>
  'Welder.getFeedbackCurrent'(): Reading<number>
  'Welder.getFeedbackVoltage'(): Reading<number>
  'Welder.getSupportedCommModes'(): string[]
}

/** What can be switched on and off, by the output that does it on I/O. */
export const WELDER_SWITCHES = {
  wire_port: 'Welder.setWireFeedStatus',
  snag_port: 'Welder.setWireFeedBackStatus',
  arc_port: 'Welder.setArcStatus',
  gas_port: 'Welder.setGasStatus',
} as const
export type WelderSwitch = keyof typeof WELDER_SWITCHES

export interface WelderRpcRequest {
  jsonrpc: '2.0'
  method: string
  params: (number | boolean)[]
  id: number
  /** The client's own; they only travel along. */
  errorMsg?: boolean
  hasResultCode?: boolean
}

export interface WelderRpcReply<Result = unknown> {
  jsonrpc?: string
  id?: number | null
  result?: Result
  error?: { code?: number; message?: string; message_cn?: string } | null
  message?: string
}

/** On its own port, without the backend's envelope. */
export interface WelderRpcApi {
  'POST /jsonrpc': (request: WelderRpcRequest) => WelderRpcReply
}

declare global {
  interface BoxApi {
    'GET /api/welding/welder/welder-type': () => WelderTypeOption[]
    'GET /api/welding/welder/parameter': () => WelderParameter
    'POST /api/welding/welder/parameter': (parameter: WelderParameter) => boolean
    'GET /api/welding/welder/communication': () => WelderCommConfig
    'POST /api/welding/welder/communication': (config: WelderCommConfig) => boolean
    /** `type` 0: digital, 1: analog. */
    'POST /api/welding/welder/ios': (kind: { type: 0 | 1; isInput: boolean }) => WelderIoOption[]
    /** Behind it stands the sender's time in ms. */
    'POST /api/welding/welder/ping/': () => boolean
    'GET /api/welding/welder/welding-curve': () => WelderCurve[]
    /** Replaces the record of its name, or adds it. */
    'POST /api/welding/welder/welding-curve': (order: { curve: WelderCurve }) => void
    'POST /api/welding/welder/welding-curve/rename': (order: {
      old_name: string
      name: string
    }) => void
    'POST /api/welding/welder/welding-curve/delete': (order: { name: string }) => void
  }
}
