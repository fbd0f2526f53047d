import type { Code, Pose } from './robot'

const TOOL_VOLTAGES = ['0', '12', '24'] as const
export type ToolVoltage = (typeof TOOL_VOLTAGES)[number]

export interface ToolIoEntry {
  name: string
  hasInput: boolean
}

export interface ToolIoSetting {
  toolIos: ToolIoEntry[]
  toolVoltageOut: ToolVoltage
}

/** Fx, Fy, Fz in N and Mx, My, Mz in N·m. A sensor of one axis gives Fz alone, a silent one nothing. */
export type Wrench = number[]

/** What can be chosen as a force sensor: types, which hold brands, which hold models. */
export interface Rs485Choice {
  id: string
  disPlayName?: string
  children?: Rs485Choice[]
  /** Of a model: the file of its picture among the public descriptions, and what it can measure. */
  thumb?: string
  range?: Wrench
}
export type Rs485SensorCatalog = Rs485Choice[]

/** A force sensor on the RS485 port of the tool. */
export interface Rs485SensorSetting {
  isActivate: boolean
  type?: string
  brand?: string
  model?: string
  /** In replies only. */
  urdf?: string
  /** Where it is mounted, in the frame of the flange. */
  pose?: Pose
}

/** Without a range there is no such sensor. */
export interface BuiltInSensorInfo {
  range?: Wrench
}

export interface ForceSensorChartSetting {
  dataSource: 'Raw' | 'Offset-Removed'
  featureId: string
  /** s */
  forceControlSensorXLength: number
  forceControlSensorYMax: number
  forceControlSensorYMin: number
  /** An older backend keeps one range for both charts. */
  torqueControlSensorYMax?: number
  torqueControlSensorYMin?: number
}

export const ForceSensorChartDataType = {
  RAW_TOOL: 1,
  RAW_NOT_TOOL: 2,
  REMOVED_BASE: 3,
  REMOVED_TOOL: 4,
  REMOVED_NOT_TOOL: 5,
} as const

type Estimate = [offsets: Wrench, cog: number[], mass: number]

declare global {
  interface BoxApi {
    'GET /api/installation/general/toolIo': () => ToolIoSetting
    'PUT /api/installation/general/toolIo': (change: {
      ioName?: string
      ioIsInput?: boolean
      toolVoltageOut: ToolVoltage
    }) => void
    'GET /api/installation/general/toolIo/rs485-sensor-list': () => Rs485SensorCatalog
    'GET /api/installation/general/toolIo/rs485-sensor-setting': () => Rs485SensorSetting
    /** Only an outspoken "no" means that it could not be enabled. */
    'POST /api/installation/general/toolIo/set-rs485-sensor': (
      sensor: Omit<Rs485SensorSetting, 'urdf'>,
    ) => boolean | undefined
    'GET /api/installation/general/toolIo/embedded-ft-sensor-info': (query: {
      model: string
    }) => BuiltInSensorInfo
    'GET /api/installation/general/toolIo/query-force-sensor-chart-setting': () => ForceSensorChartSetting & {
      chartDataType: number
      isRecording: boolean
    }
    'POST /api/installation/general/toolIo/set-force-sensor-chart-setting': (
      setting: ForceSensorChartSetting,
    ) => boolean
    'POST /api/installation/general/toolIo/start-record': () => boolean
    'POST /api/installation/general/toolIo/stop-record': () => boolean
  }
}

declare module './robot' {
  interface RobotConfig {
    getTcpForceOffset(): Promise<Wrench>
    /** Until the controller restarts. */
    setTcpForceOffset(offsets: Wrench): Promise<Code>
  }
  interface RobotState {
    /** As the sensor reads it, in its own frame. */
    getTcpForceSensors(): Promise<Wrench>
  }
  /** Calibrations take readings, each with the pose of the tool centre point at that moment. */
  interface RobotAlgorithm {
    calibrateTcpForceSensor(forces: Wrench[], poses: Pose[]): Promise<Estimate>
    calibrateTcpForceSensor2(
      forces: Wrench[],
      poses: Pose[],
    ): Promise<[offsets: Wrench, cog: number[], mass: number, tilt: number[], error: number]>
    calibrateTcpForceSensor3(
      forces: Wrench[],
      poses: Pose[],
      mass: number,
      cog: number[],
    ): Promise<[offsets: Wrench, code: Code]>
  }
}

declare module './topics' {
  interface Topics {
    /** As the sensor reads it, in its own frame. */
    actual_TCP_force_sensor: Wrench
    /** Without the sensor's zero offsets, along the axes of the base. */
    actual_TCP_force: Wrench
  }
}
