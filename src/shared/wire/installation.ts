import type { Pose } from './robot'

/** A tool centre point. */
export interface TcpEntry {
  name: string
  offset: Pose
  isDefault: boolean | 0 | 1
}

export interface IoAction {
  actionNum: number
  actionName: string
}

export interface SafetyIoSetting {
  ioNum: number
  /** The pins of its channels, joined by ",". */
  ioName: string
  actionEnum: number
}

/** A gripper on the flange. */
export interface GripperEntry {
  name: string
  enable: boolean
  enableCollision: boolean
  mountPose: Pose
  /** `urdf` is the file of its model among the public descriptions. */
  modelInfo?: { urdf?: string }
}

/** A force sensor on the RS485 port of the tool. */
export interface Rs485Sensor {
  isActivate: boolean
  type?: string
  brand?: string
  model?: string
  urdf?: string
  pose?: Pose
}

export interface Obstacle {
  name: string
  disable: 0 | 1
  x_minus: number
  y_minus: number
  z_minus: number
  x_plus: number
  y_plus: number
  z_plus: number
}

export interface SafetyPlane {
  plane_name: string
  plane_normal: number[]
  distance_to_origin: number
  displacement: number
  inverse: boolean
  restriction: string
}

export interface ToolPosition {
  name: string
  radius: number
  position: number[]
}

export interface Feature {
  name: string
  type: string
  pose: Pose
}

/** Where the arm must stand before the start-up program runs. */
export interface StartupWaypoint {
  needAppStartup: boolean
  startWaypointInfo?: { name: string; position: number[]; realJointPosition?: number[] }
  defaultLua?: string
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/tcp/all': () => TcpEntry[]
    'GET /api/installation/general/io/action-list': () => {
      inputActions: IoAction[]
      outputActions: IoAction[]
      safetyInputActions: IoAction[]
      safetyOutputActions: IoAction[]
    }
    'GET /api/installation/safety/io/list': () => {
      inputIoSetting: SafetyIoSetting[]
      outputIoSetting: SafetyIoSetting[]
    }
    'GET /api/installation/general/startup': () => {
      autoLoad: boolean | string
      defaultProgram: string
      defaultProgramName: string
    }
    'GET /api/installation/general/startup/v2': () => StartupWaypoint
    'GET /api/installation/general/gripper/query-all': () => GripperEntry[]
    'GET /api/installation/general/toolIo/rs485-sensor-setting': () => Rs485Sensor
    /** `range` has one entry an axis. */
    'GET /api/installation/general/toolIo/embedded-ft-sensor-info': (query: { model: string }) => {
      range: number[]
    }
    'GET /api/installation/general/features/getByName': (query: { name: string }) => Feature
    'GET /api/installation/safety/obstacle-marker/all': () => Obstacle[]
    'GET /api/installation/safety/safety-plane/all': () => SafetyPlane[]
    'GET /api/installation/safety/tool-position/get-all': () => ToolPosition[]
  }
}
