import type { Identifier } from './identifier'
import type { Code, Pose } from './robot'

/** By the codes of the languages. */
export type LocalizedText = Partial<Record<string, string>>

/** What a model can do. A range is its least and its most; a model without the thing has none, or an empty one. */
export interface GripperModelInfo {
  brand?: string
  series?: string
  /** Model and picture of the gripper, among the public descriptions. */
  urdf?: string
  thumb?: string
  display_brand?: LocalizedText
  display_series?: LocalizedText
  display_name?: LocalizedText
  /** Whether the device ID can be changed, and the bus scanned for it. */
  enable_reset_id?: boolean
  enable_check_id?: boolean
  support_mount_pose?: boolean
  /** 0: by a vacuum, 1: by its fingers. */
  drive_mode?: number
  /** Pa of a vacuum, m between fingers. */
  stroke?: number[]
  angle?: number[]
  force?: number[]
  // As fractions of the highest.
  velocity?: number[]
  r_velocity?: number[]
  torque?: number[]
  work_mode?: { id: number; display_name: LocalizedText }[]

  software_version_visible?: boolean
  hardware_version_visible?: boolean
  position_visible?: boolean
  angle_visible?: boolean
  velocity_visible?: boolean
  r_velocity_visible?: boolean
  force_visible?: boolean
  torque_visible?: boolean
  temperature_visible?: boolean
  voltage_visible?: boolean
  object_detection_visible?: boolean
}

/** What the operator says of a gripper when he adds it. */
export interface GripperSetup {
  name: string
  /** A leaf of the catalogue. */
  model: string
  /** Of its serial port. */
  deviceName: string
  slaveId: number | string
  /** On the flange. */
  mountPose: Pose
  /** The gripper's model is drawn, and its tip becomes the default TCP. */
  enableCollision: boolean
}

/** The "percents" are fractions. */
export interface GripperPresets {
  workMode: number
  force: number
  velocityPercent: number
  torquePercent: number
  rVelocityPercent: number
}

/** The names of a gripper's variables; empty for none. */
export interface GripperVariables {
  positionVariable: string
  objectDetectionVariable: string
  motionStateVariable: string
}

export interface GripperConfig extends GripperSetup, GripperPresets, GripperVariables {
  id: Identifier
  enable: boolean
  /** 1: it is configured completely. */
  hasDefined: number
  modelInfo?: GripperModelInfo
}

/** A brand, which holds series, which hold models. Only a model has more than a name. */
export interface GripperCatalogNode {
  id: string
  displayName: string
  children?: GripperCatalogNode[]
  mountPose?: Pose
  urdf?: string
  thumb?: string
  support_mount_pose?: boolean
  slave_id?: number
  enable_reset_id?: boolean
  enable_check_id?: boolean
}

export interface GripperStateEntry {
  /** As the controller knows it: see `controllerName`. */
  name: string
  /** See `GripperStatus`. */
  status_code: number
  position?: number
  angle?: number
  velocity?: number
  r_velocity?: number
  torque?: number
  force?: number
  temperature?: number
  voltage?: number
  motion_state?: boolean
  object_detection?: boolean
}

interface Id {
  id: Identifier
}
/** Some backends say 1 for true. */
type IsDone = boolean | number

declare global {
  interface BoxApi {
    'GET /api/installation/general/gripper/query-all': () => GripperConfig[]
    'GET /api/installation/general/gripper/query-by-id': (query: Id) => GripperConfig
    'GET /api/installation/general/gripper/get-conf-list': () => GripperCatalogNode[]
    'GET /api/installation/general/gripper/guess-name': () => string
    'GET /api/installation/general/gripper/query-used-in-program': (query: Id) => boolean
    'POST /api/installation/general/gripper/add': (gripper: GripperSetup) => void
    'POST /api/installation/general/gripper/update': (gripper: Id & GripperSetup) => void
    'POST /api/installation/general/gripper/delete': (gripper: Id) => IsDone
    'POST /api/installation/general/gripper/change-slave-id': (
      gripper: Id & { slaveId: number | string },
    ) => IsDone
    /** With `needCallControl` false only the record changes. */
    'POST /api/installation/general/gripper/enable': (
      order: Id & { enable: boolean; needCallControl?: boolean },
    ) => IsDone
    'POST /api/installation/general/gripper/rename-variable': (names: Id & GripperVariables) => void
    'POST /api/installation/general/gripper/change-setting': (
      presets: Id & GripperPresets,
    ) => IsDone
    /** Gives the stored presets to the gripper. */
    'POST /api/installation/general/gripper/apply-setting': (gripper: Id) => IsDone
  }

  interface NodeFunctions {
    'GripperNode.test': (id: string) => void
  }
}

/** `name` is the one by which the controller knows a gripper. */
export interface GripperInterface {
  gripperGetSoftwareVersion(name: string): Promise<string>
  gripperGetHardwareVersion(name: string): Promise<string>
  gripperGetPosition(name: string): Promise<number>
  gripperGetAngle(name: string): Promise<number>
  // Targets, for the next move.
  gripperSetPosition(name: string, target: number): Promise<Code>
  gripperSetAngle(name: string, angle: number): Promise<Code>
  gripperMove(name: string): Promise<Code>
  gripperScanDevices(model: string, deviceName: string): Promise<[ids: number[], code: Code]>
}

declare module './robot' {
  interface RobotProxy {
    getGripperInterface(): GripperInterface
  }
}

declare module './topics' {
  interface Topics {
    /** Of those that are enabled. */
    gripper_status: GripperStateEntry[]
  }
}
