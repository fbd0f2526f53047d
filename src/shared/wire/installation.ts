import type { Identifier } from './identifier'
import type { Joints, Pose } from './robot'

/** A tool centre point. */
export interface TcpEntry {
  id: string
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
  actionName: string
  actionEnum: number
  /** The actions that it may take, as places in the list of actions. */
  actionList: number[]
}

/** A box around the frame of a feature. */
export interface Obstacle {
  id: Identifier
  name: string
  visible: boolean
  feature_id: string
  feature_name: string
  disable: boolean | 0 | 1
  restrict_elbow: boolean
  x_minus: number
  y_minus: number
  z_minus: number
  x_plus: number
  y_plus: number
  z_plus: number
  /** Of its centre, in the base. */
  pose: Pose
  size: number[]
  feature_pose: Pose
  needRefresh: boolean
}

export interface SafetyPlane {
  id: Identifier
  plane_name: string
  visible: boolean
  feature_id: string
  feature_name: string
  restriction: 'DISABLED' | 'NORMAL' | 'REDUCED' | 'BOTH' | 'TRIGGER_REDUCED_MODE'
  restrict_elbow: boolean
  plane_normal: number[]
  distance_to_origin: number
  displacement: number
  inverse: boolean
  /** The normal and the distance of the shifted plane, as the controller takes them. */
  parameter: number[]
  feature_pose: Pose
  needRefresh: boolean
}

/** A sphere on the flange that the safety planes keep back. The flange itself is the first. */
export interface ToolPosition {
  toolId: string
  toolName: string
  toolRadius: number
  position: number[]
  /** Of the tool centre point that it was copied from. */
  tcpId: string
}

/** A frame in the base's frame. Base and Tool come first in lists. */
export interface Feature {
  id: string
  name: string
  type: string
  hasDefined: boolean
  pose: Pose
  /** Where a point was taught, and with which tool. */
  joint?: Joints
  tcpOffset?: Pose
  /** What a line was taught by; a plane has a third. */
  point1?: Feature
  point2?: Feature
  point3?: Feature
}

/** An axis beside the arm: 0 turns (rad), 1 slides (m). */
export interface ExternalAxisRecord {
  id: string
  /** The controller's name of it. */
  name: string
  /** Null until its kind is chosen. */
  type: 0 | 1 | null
  /** A line along which it slides. */
  featureId: string
  minDistance: number
  maxDistance: number
  maxSpeed: number
  maxAcc: number
  tickPerMeter: number
  hasDefined?: boolean
}

/** The first group is "All" and holds every axis. */
export interface ExternalAxisGroup {
  groupId: string
  groupName: string
  primaryAxisName: string
  children: ExternalAxisRecord[]
}

/** Where the arm must stand before the start-up program runs. */
export interface StartupWaypoint {
  needAppStartup: boolean
  startWaypointInfo?: { name: string; position: number[]; realJointPosition?: number[] }
  defaultLua?: string
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/tcp': (query: { name: string }) => TcpEntry | null
    'GET /api/installation/general/tcp/all': () => TcpEntry[]
    'GET /api/installation/general/io/action-list': () => {
      inputActions: IoAction[]
      outputActions: IoAction[]
      safetyInputActions: IoAction[]
      safetyOutputActions: IoAction[]
    }
    'GET /api/installation/general/startup/v2': () => StartupWaypoint
    'GET /api/installation/general/external-axis/query-all': () => ExternalAxisGroup[]
    'GET /api/installation/general/features/all': (query: { hasDefined?: boolean }) => Feature[]
    'GET /api/installation/general/features/getByName': (query: { name: string }) => Feature | null
    'GET /api/installation/safety/obstacle-marker/all': () => Obstacle[]
    'GET /api/installation/safety/safety-plane/all': () => SafetyPlane[]
    'GET /api/installation/safety/tool-position/get-all': () => ToolPosition[]
  }
}
