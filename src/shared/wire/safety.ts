import type { Obstacle, SafetyIoSetting, SafetyPlane, ToolPosition } from './installation'
import type { Joints } from './robot'

/** One value a joint, in rad and rad/s. */
export interface JointLimitSet {
  jointMinPositions: number[]
  jointMaxPositions: number[]
  jointMaxVelocity: number[]
  normalMin: number[]
  normalMax: number[]
  reducedMin: number[]
  reducedMax: number[]
  speedlimitNormal: number[]
  speedlimitReduced: number[]
  reducedModeDisable: boolean
}

/**
 * Power, momentum, stopping time, stopping distance, tool speed, tool force, elbow speed and elbow force, in SI
 * units.
 */
export interface RobotLimitProfile {
  normal: number[]
  reduced: number[]
  type: string
}

export interface RobotLimitSet {
  limitRange: { min: number[]; max: number[] }
  factoryPreset: Record<'most' | 'more' | 'less' | 'least', RobotLimitProfile>
  current: RobotLimitProfile
}

export interface HomeSetting {
  homeJoints: Joints
  defaultJoints: Joints
  /** The pose in which the arm is packed. */
  package: Joints
  zero: Joints
}

export interface ThreePositionSetting {
  /** The pendant's three-position button guides by hand. Otherwise it is the enabling device. */
  threeGearSwitch: boolean
  allowManualHighSpeed: boolean
}

export interface SafetyIo {
  inputIoSetting: SafetyIoSetting[]
  outputIoSetting: SafetyIoSetting[]
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/home': () => HomeSetting
    'PATCH /api/installation/general/home': (home: { position: Joints }) => void
    /** Takes the home position over. */
    'PATCH /api/installation/safety/safety-home': (order: { operate: 'sync' }) => void
    'GET /api/installation/safety/io/list': () => SafetyIo
    'GET /api/installation/safety/io/actionEnum': () => Record<
      'inputAction' | 'outputAction',
      { actionEnum: number; actionName: string }[]
    >
    'PUT /api/installation/safety/io/update': (io: SafetyIo) => void
    'GET /api/installation/safety/three-position': () => ThreePositionSetting
    'POST /api/installation/safety/three-position': (setting: ThreePositionSetting) => void
    'GET /api/installation/safety/joint-limits': () => JointLimitSet
    'PUT /api/installation/safety/joint-limits': (limits: JointLimitSet) => void
    'PATCH /api/installation/safety/robot-limits': (limits: RobotLimitProfile) => void
    'GET /api/installation/safety/robot-limits': () => RobotLimitSet
    'GET /api/installation/safety/safety-home': () => {
      safetyHome: Joints
      safetyHomeDefined?: boolean
    }

    /** The largest speeds and accelerations that a node may ask for. */
    'GET /api/installation/safety/joint-tcp-limit': () => Record<
      'jointMaxAcc' | 'jointMaxSpeed' | 'tcpMaxAcc' | 'tcpMaxSpeed',
      number
    > | null

    // "ssb": what is in force on the controller, until edits are applied.
    'GET /api/installation/safety/joint-limits/ssb/position': () => JointLimitSet
    'GET /api/installation/safety/joint-limits/ssb/speed': () => JointLimitSet
    'GET /api/installation/safety/robot-limits/ssb': () => RobotLimitProfile
    'GET /api/installation/safety/io/ssb': () => SafetyIo
    'GET /api/installation/safety/safety-home/ssb': () => { safetyHome: Joints }
    'GET /api/installation/safety/safety-plane/ssb': () => SafetyPlane[]
    'GET /api/installation/safety/obstacle-marker/ssb': () => Obstacle[]
    'GET /api/installation/safety/tool-position/ssb': () => ToolPosition[]

    /** True: the controller runs the safety settings of this file, of "MEMORY" or of "DEFAULT". */
    'POST /api/installation/safety/check-crc': (file: {
      fileName: string
      path?: string
    }) => boolean
    /** Whether the limits don't fit the connected arm. */
    'GET /api/installation/safety/verify-data-available': () => {
      jointLimit: boolean
      robotLimit: boolean
    }
    'POST /api/installation/safety/make-data-available': () => void
    /** Without `confirm` the edits are dropped. */
    'PUT /api/installation/safety/apply': (installation: { confirm: boolean; name: string }) => void
  }
}
