import type { RuntimeState } from '../robot/constants'

// The robot SDK. These are types only: the page sends the chain of calls, the box applies it.
// Lengths are in m, angles in rad. Commands answer a code: 0 is success, and the absolute value of
// another one selects a text.

export type Joints = number[]
/** x, y, z, then the angles of Rz·Ry·Rx. */
export type Pose = number[]
export type Code = number

/**
 * A call that can move a machine, open a brake or let a program run needs a row in `src/link/sdk/orders.ts`: without it,
 * it leaves in a silence of the network, and arrives late. One that ends something stands there, too.
 */
export interface RobotProxy {
  login(user: string, password: string): Promise<boolean>
  getRobotNames(): Promise<string[]>
  /** -1 when it is refused. */
  selectRobot(index: number): Promise<Code>
  sendScriptStrByWs(script: string): Promise<Code>
  getAxisNames(): Promise<string[]>
  getAxisInterface(name: string): AxisInterface
  getRobotInterface(name: string): RobotInterface
  getRobotManage(): RobotManage
  getRobotConfig(): RobotConfig
  getRobotState(): RobotState
  getMotionControl(): MotionControl
  getRuntimeMachine(): RuntimeMachine
  getRegisterControl(): RegisterControl
  getIoControl(): IoControl
  getRobotAlgorithm(): RobotAlgorithm
  getSystemInfo(): SystemInfo
  getSyncMove(): SyncMove
  getTrace(): Trace
  getMath(): MathInterface
}

/** What a control box offers for one arm of several. */
export interface RobotInterface {
  getRobotManage(): RobotManage
  getRobotConfig(): RobotConfig
}

export type OperationalMode = 'Manual' | 'Automatic' | 'Disabled'

export interface RobotManage {
  poweron(): Promise<Code>
  startup(): Promise<Code>
  poweroff(): Promise<Code>
  freedrive(on: boolean): Promise<Code>
  isFreedriveEnabled(): Promise<boolean>
  handguideMode(axes: number[], frame: Pose | []): Promise<Code>
  exitHandguideMode(): Promise<Code>
  getHandguideFreeAxes(): Promise<number[]>
  /** Empty for that of the tool. */
  getHandguideFeature(): Promise<Pose>
  setHandguideParams(axes: number[], frame: Pose | []): Promise<Code>
  setSim(on: boolean): Promise<Code>
  setUnlockProtectiveStop(): Promise<Code>
  restartInterfaceBoard(): Promise<Code>
  getOperationalMode(): Promise<OperationalMode>
  /** -1: a safety input holds the mode, -2: the switch of the control box does. */
  setOperationalMode(mode: OperationalMode): Promise<Code>
  isLinkModeEnabled(): Promise<boolean>
  setLinkModeEnable(on: boolean): Promise<Code>
}

export interface Kinematics {
  theta: number[]
  beta: number[]
  d: number[]
  a: number[]
  alpha: number[]
}

export interface RobotConfig {
  getControlBoxType(): Promise<string>
  getRobotType(): Promise<string>
  getRobotSubType(): Promise<string>
  setPayload(mass: number, cog: number[], aom: number[], inertia: number[]): Promise<Code>
  getKinematicsParam(isCalibrated: boolean): Promise<Kinematics>
  getGravity(): Promise<number[]>
  getTcpOffset(): Promise<Pose>
  setTcpOffset(offset: Pose): Promise<Code>
  getHardwareCustomParameters(name: string): Promise<string>
  setHardwareCustomParameters(text: string): Promise<Code>
  hasJointTorqueSensor(): Promise<boolean>
  getSelectedTcpForceSensorName(): Promise<string>
  getSafetyParametersCheckSum(): Promise<number>
  getCollisionLevel(): Promise<number>
  setCollisionLevel(level: number): Promise<Code>
  getSlowDownFraction(level: number): Promise<number>
  /** Bits: control box, teach pendant, control handle, safety input. */
  getRobotEmergencyStopSource(): Promise<number>
  getSafeguardStopType(): Promise<string>
}

type Board = 'Tool' | 'Pedestal' | 'MasterBoard' | 'SlaveBoard'

type BoardIds = { [B in Board as `get${B}UniqueId`]: () => Promise<string> }
type BoardVersions = {
  [B in Board as `get${B}${'Firmware' | 'Hardware'}Version`]: () => Promise<number>
}

export interface RobotState extends BoardIds, BoardVersions {
  getJointPositions(): Promise<Joints>
  getTcpPose(): Promise<Pose>
  isSteady(): Promise<boolean>
  getSlowDownLevel(): Promise<number>
  getTcpForceSensorStatus(model: string): Promise<boolean>
  getJointUniqueIds(): Promise<string[]>
  getJointFirmwareVersions(): Promise<number[]>
  getJointHardwareVersions(): Promise<number[]>
}

export interface MotionControl {
  setSpeedFraction(fraction: number): Promise<Code>
  getPauseJointPositions(): Promise<Joints>
  speedJoint(speeds: number[], acceleration: number, time: number): Promise<Code>
  resumeSpeedJoint(speeds: number[], acceleration: number, time: number): Promise<Code>
  stopJoint(acceleration: number): Promise<Code>
  resumeStopJoint(acceleration: number): Promise<Code>
  speedLine(speeds: number[], acceleration: number, time: number): Promise<Code>
  resumeSpeedLine(speeds: number[], acceleration: number, time: number): Promise<Code>
  stopLine(acceleration: number, angularAcceleration: number): Promise<Code>
  resumeStopLine(acceleration: number, angularAcceleration: number): Promise<Code>
  moveJoint(
    joints: Joints,
    acceleration: number,
    speed: number,
    blend: number,
    duration: number,
  ): Promise<Code>
  resumeMoveJoint(
    joints: Joints,
    acceleration: number,
    speed: number,
    duration: number,
  ): Promise<Code>
  moveLine(
    pose: Pose,
    acceleration: number,
    speed: number,
    blend: number,
    duration: number,
  ): Promise<Code>
  resumeMoveLine(pose: Pose, acceleration: number, speed: number, duration: number): Promise<Code>
  moveJointWithAxisGroup(
    joints: Joints,
    acceleration: number,
    speed: number,
    blend: number,
    duration: number,
    group: string,
    axisPositions: number[],
  ): Promise<Code>
  moveLineWithAxisGroup(
    pose: Pose,
    acceleration: number,
    speed: number,
    blend: number,
    duration: number,
    group: string,
    axisPositions: number[],
  ): Promise<Code>
}

export interface RuntimeMachine {
  getRuntimeState(): Promise<RuntimeState>
  pause(): Promise<Code>
  resume(): Promise<Code>
  step(): Promise<Code>
  abort(): Promise<Code>
  setBreakPoint(line: number): Promise<Code>
  removeBreakPoint(line: number): Promise<Code>
  clearBreakPoints(): Promise<Code>
}

export interface RegisterControl {
  /** A getter answers the fallback when the name has no value. */
  getBool(name: string, fallback: boolean): Promise<boolean>
  getInt32(name: string, fallback: number): Promise<number>
  getString(name: string, fallback: string): Promise<string>
  setBool(name: string, value: boolean): Promise<Code>
  setInt32(name: string, value: number): Promise<Code>
  setFloat(name: string, value: number): Promise<Code>
  setString(name: string, value: string): Promise<Code>
  setBoolOutput(register: number, value: boolean): Promise<Code>
  /** With or without a sign: the register takes the same 16 bits. */
  setInt16Register(register: number, value: number): Promise<Code>
  setInt16RegisterBit(register: number, bit: number, value: boolean): Promise<Code>
}

export interface IoControl {
  setDigitalOutput(channel: number, value: boolean): Promise<Code>
  setStandardDigitalOutput(channel: number, value: boolean): Promise<Code>
  setConfigurableDigitalOutput(channel: number, value: boolean): Promise<Code>
  /** In V or mA, as the channel is. */
  setStandardAnalogOutput(channel: number, value: number): Promise<Code>
  setToolDigitalOutput(channel: number, value: boolean): Promise<Code>
}

export interface RobotAlgorithm {
  forwardKinematics(joints: Joints): Promise<[pose: Pose, code: Code]>
  /** The solution nearest to the given joints. */
  inverseKinematics(near: Joints, pose: Pose): Promise<[joints: Joints, code: Code]>
  /** Like `inverseKinematics`, for a pose of the flange. */
  inverseToolKinematics(near: Joints, pose: Pose): Promise<[joints: Joints, code: Code]>
  /** Points of a move of the joints, `step` m apart. */
  pathMovej(
    start: Joints,
    startRadius: number,
    end: Joints,
    endRadius: number,
    step: number,
  ): Promise<number[][]>
}

export interface SystemInfo {
  getInterfaceVersionCode(): Promise<number>
  getControlSystemTime(): Promise<number>
}

export interface AxisInterface {
  moveExtJoint(target: number, speed: number, acceleration: number, time: number): Promise<Code>
  speedExtJoint(speed: number, acceleration: number, time: number): Promise<Code>
  getErrorCode(): Promise<Code>
}

export interface SyncMove {
  axisGroupMoveJoint(
    group: string,
    positions: number[],
    acceleration: number,
    speed: number,
  ): Promise<Code>
  axisGroupSpeedJoint(
    group: string,
    speeds: number[],
    acceleration: number,
    time: number,
  ): Promise<Code>
}

export interface Trace {
  popup(level: number, title: string, message: string, mode: number): Promise<Code>
}

export interface MathInterface {
  poseTrans(pose: Pose, offset: Pose): Promise<Pose>
  poseEqual(a: Pose, b: Pose, tolerance: number): Promise<boolean>
  poseAngleDistance(a: Pose, b: Pose): Promise<number>
}
