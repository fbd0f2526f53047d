import type { Identifier } from './identifier'

// Places are in m and rad on the base's map, whose y axis points up.

export interface MapPoint {
  x: number
  y: number
}
export interface MapPose extends MapPoint {
  yaw: number
}

export interface AgvMapStation {
  id: Identifier
  name: string
  /** What the map shows. */
  nickname: string
  /** "ST": a station, "CP": a charger. */
  type: string
  pose: MapPose
  mapId: Identifier
  stamp: number | string
}

/** Which way a path may be driven. */
export const PathDirection = { BOTH: 0, TO_START: 1, TO_END: 2 } as const

export interface AgvMapPath {
  id: string
  /** "LINE", "BEZIER" or "ARC". */
  shape: string
  startStationId: Identifier
  endStationId: Identifier
  controlPoints?: MapPoint[]
  /** A "LINE" heeds its control points only with this. */
  useDirection?: boolean
  direction: number
}

export interface AgvVirtualArea {
  /** "NONE", "OBSTACLE", "SLOW_DOWN" or "INFLATE". */
  type: string
  /** "POLYGON", "LINE", or "CIRCLE" through three vertices. */
  shape: string
  vertex: MapPoint[]
}

export interface AgvMap {
  id: string
  name: string
  /** The picture, as the source of an image. */
  data: string
  /** In cells. */
  width: number
  height: number
  /** m a cell. */
  resolution: number
  /** Of the picture's lower left corner. */
  origin: MapPoint
  stations?: AgvMapStation[]
  paths?: AgvMapPath[]
  virtualAreas?: AgvVirtualArea[]
}

export type NavStatus = 'NONE' | 'RUNNING' | 'PAUSED' | 'FINISHED' | 'FAILED' | 'CANCELED'

/** The `batteryStatus` of a base that charges. */
export const CHARGING = 2

/** Any of it may be missing. */
export interface AgvRealTimeData {
  pose?: Partial<MapPose>
  mapId?: string
  runningInfo?: {
    /** The battery's charge, in percent. */
    remainingVoltage?: number
    voltage?: number
    current?: number
    v?: number
    w?: number
    /** Percent. */
    locationScore?: number
    pause?: boolean
    lowBattery?: boolean
    emergencyStop?: boolean
    blocked?: boolean
    /** The touch strip. 0: free, 1 or 2: pressed in front, else at the rear. */
    safetyEdgeStatus?: number
    batteryStatus?: number
  }
  /** Null or empty: the base has no way to go. Only where it is missing, the record doesn't tell the states. */
  navInfo?: { goalStation?: string; status?: string } | null
}

/** Times in s, distances in m. */
export interface AgvRobotInfo {
  name?: string
  version?: string
  serialNo?: string
  manufactureDate?: string
  runningTime?: number
  totalRunningTime?: number
  mileage?: number
  totalMileage?: number
  maxSpeed?: number
  maxAngularSpeed?: number
}

export interface AgvLogEntry {
  id: Identifier
  createdAt: string
  msg?: string
}

export const AgvMessageType = {
  AGV_HEART_MSG: 1,
  MOVE_AGV_SPEED_HEART_MSG: 2,
  REAL_TIME_DATA: 3,
  APP_VERSION: 4,
  BACKED_VERSION: 5,
  AGV_CONNECTED: 6,
  ZOLM_RTDE: 9,
} as const
export const JogStatus = { MOVE: 1, STOP: 2 } as const
export const AgvCloseCode = { EXCEEDS_LIMIT: 4001, NOT_RESPONDING: 4002 } as const

export interface AgvSocketMessage {
  type: number | string
  data?: unknown
  /** Only of a speed order: a `JogStatus`. */
  status?: number
}

/** In m/s and rad/s. */
export interface BaseSpeeds {
  v: number
  w: number
}

/** The value, its type ("bool" for yes or no), and its limits or choices. */
export type ParameterValue = number | string | boolean
export type ParameterEntry = [value: ParameterValue, type: string, limits: ParameterValue[]]

export interface RemoteCall {
  moduleName: string
  /** The service spells it so. */
  functionNam: string
  params: unknown[]
}
export const ParameterCalls = {
  read: 'getAgvControllerParametersFile',
  write: 'setAgvControllerParametersFile',
} as const

interface Client {
  source: string
}
/** By this the base knows the page, whose link lasts only while the same client feeds it. */
export const THIS_CLIENT: Client = { source: 'ZOLM' }
interface LogQuery {
  limit: number
  id: Identifier
}

export interface AgvDashboardApi {
  'POST /api/dashboard/has-connect': (client: Client) => boolean | number
  /** False: the link is refused. */
  'POST /api/dashboard/connect': (client: Client) => boolean
  'POST /api/dashboard/disconnect': (client: Client) => void
  /** The base stops unless it is fed again within `timeout` ms. False: there is no link. */
  'POST /api/dashboard/feed': (food: Client & { timeout: number }) => boolean
  'GET /api/settings/robot-info': () => AgvRobotInfo
  'POST /api/map/base64map': () => AgvMap
  'POST /api/map/stations': () => AgvMapStation[]
  /** All three give the oldest first. */
  'POST /api/log/recent': (query: { limit: number }) => AgvLogEntry[]
  'POST /api/log/after': (query: LogQuery) => AgvLogEntry[]
  'POST /api/log/before': (query: LogQuery) => AgvLogEntry[]
}

export interface AgvMapApi {
  'GET /api/agv/laser-point': () => { x: number | null; y: number | null }[]
  /** Tells the base where it stands. */
  'POST /api/agv/relocation': (pose: MapPose) => void
  /** The parameter file travels as JSON text. */
  'POST /api/sdk/remote-call': (call: RemoteCall) => string | boolean
}

declare global {
  interface BoxApi extends AgvDashboardApi, AgvMapApi {
    'POST /api/agv/refresh-stations': () => void
    /** `add-variable` makes a program variable for the result of a node, and gives its name. */
    'GET /api/openloop/visual/add-variable': () => string
    'GET /api/visioninspection/visual/add-variable': () => string
    'GET /api/visionpick/visual/add-variable': () => string
  }
}
