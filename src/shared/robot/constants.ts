/** What the robot, its safety system and its program runtime report, word for word. */
export type RobotModeType =
  | 'NoController'
  | 'Disconnected'
  | 'ConfirmSafety'
  | 'Booting'
  | 'PowerOffing'
  | 'PowerOff'
  | 'PowerOn'
  | 'Idle'
  | 'BrakeReleasing'
  | 'BackDrive'
  | 'Running'
  | 'Maintaince' // the controller spells it so
  | 'Error'

export type SafetyModeType =
  | 'Undefined'
  | 'Normal'
  | 'ReducedMode'
  | 'Recovery'
  | 'Violation'
  | 'ProtectiveStop'
  | 'SafeguardStop'
  | 'SystemEmergencyStop'
  | 'RobotEmergencyStop'
  | 'Fault'

export type RuntimeState =
  | 'Idle'
  | 'Running'
  | 'Retracting'
  | 'Pausing'
  | 'Paused'
  | 'Stepping'
  | 'Stopping'
  | 'Stopped'
  | 'Aborting'

/** A program is at work: no other may begin. */
export const RuntimeWorkState: readonly RuntimeState[] = [
  'Running',
  'Stepping',
  'Pausing',
  'Retracting',
]

/** No program runs: editing, calibrations and the like are allowed. */
export const RuntimeSleepState: readonly RuntimeState[] = [
  'Idle',
  'Stopping',
  'Stopped',
  'Aborting',
]

/** The arm starts or changes its power state: no firmware update now. */
export const FirmwareDisabledModeType: readonly RobotModeType[] = [
  'NoController',
  'Disconnected',
  'ConfirmSafety',
  'Booting',
  'PowerOn',
  'BrakeReleasing',
  'PowerOffing',
]

/** The arm counts as busy for the home screen and the installation screens. */
export const RobotBusyModeType: readonly RobotModeType[] = [
  'NoController',
  'ConfirmSafety',
  'Booting',
  'PowerOn',
  'BrakeReleasing',
  'PowerOffing',
  'BackDrive',
  'Maintaince',
  'Error',
]

/** The arm has power: its safety settings stay as they are. */
export const RobotPoweredModeType: readonly RobotModeType[] = [
  'PowerOn',
  'Idle',
  'BrakeReleasing',
  'BackDrive',
  'Running',
]

/** Of the controller's messages; the lines of our own log say "WARN". */
export type ControllerLogLevel = 'FATAL' | 'ERROR' | 'WARNING' | 'INFO' | 'DEBUG'

type Code<Codes> = Codes[keyof Codes]

/** Whether a control box is free, held by another client or connected to this one. */
export const RobotStatus = { IDLE: 0, BUSY: 1, CONNECTED: 2 } as const
export type RobotStatus = Code<typeof RobotStatus>

export const OperationalMode = { Automatic: 1, Manual: 2 } as const
export type OperationalMode = Code<typeof OperationalMode>

export const ProgramStatusTransition = {
  'stop-to-run': 1,
  'run-to-pause': 2,
  'run-to-stop': 3,
  'pause-resume-run': 4,
  'pause-to-step': 5,
  'pause-to-stop': 6,
} as const
export type ProgramStatusTransition = Code<typeof ProgramStatusTransition>

/** The value of a signal or register. */
export const IoType = { DIGITAL: 0, ANALOG: 1, INTEGER: 2, BOOLEAN: 3, DOUBLE: 4 } as const
export type IoType = Code<typeof IoType>

/** What another client must do to take over the control box. */
export const AccessControlMode = {
  CLOSE: 1,
  SEND_REQUEST: 2,
  USE_ADMIN_PASSWORD: 3,
  SEND_REQUEST_AND_USE_ADMIN_PASSWORD: 4,
} as const
export type AccessControlMode = Code<typeof AccessControlMode>

/** Goes along when the control box gets a new name. */
export const controlBoxOrigName = 'controlbox'

/** The joints in the robot description, from the base on. */
export const jointNames = [
  'shoulder_joint',
  'upperArm_joint',
  'foreArm_joint',
  'wrist1_joint',
  'wrist2_joint',
  'wrist3_joint',
] as const

export const orbitControlDefaults = {
  autoRotate: false,
  enableZoom: true,
  enableDamping: false,
  enableRotate: true,
  enablePan: false,
  rotateSpeed: 0.35,
  zoomSpeed: 1,
  panSpeed: 2,
  maxZoom: 1.5,
  minZoom: 0,
  maxDistance: 10,
  minDistance: 2,
  minPolarAngle: -2 * Math.PI,
  maxPolarAngle: 2 * Math.PI,
  minAzimuthAngle: -2 * Math.PI,
  maxAzimuthAngle: 2 * Math.PI,
} as const
