import type { Pose } from './robot'

/** Where a conveyor's count and its workpieces are read. The empty text is "none". */
export interface ConveyorWiring {
  encoderType: number | ''
  /** The `value` of an input of that type. */
  encoderIo: number | string
  detectionType: number | ''
  /** The `name` of an input of that type. */
  detectionIo: string
  /** 0: the input is high while a workpiece is there. Anything else: low. */
  actionTriggerType: number | ''
}

/** What is typed on its page. Lengths in m. */
export interface ConveyorSettings {
  /** 0 straight, 1 circle, 2 share. */
  type: number
  enable: boolean
  /** From the sensor to the start of the workspace. */
  silentLength: number
  /** From there on: within it a tracking must begin. */
  startupLength: number
  /** From there on too: at its end a tracking ends. */
  workingLength: number
  workpieceLength: number
  /** How far a workpiece has come when the sensor tells of it. */
  responseOffset: number
  tickPerMeter: number
}

export interface ConveyorTrack extends ConveyorWiring, ConveyorSettings {
  /** From 0; people count from 1. */
  id: number
  /** The conveyor is calibrated. */
  hasDefined: boolean
  xmlTagName: string
  /** m/s */
  benchmarkSpeed?: number
  // Of the tool on one feature of a workpiece. Empty before the calibration.
  startupStartPose: Pose
  startupEndPose: Pose
  workingEndPose: Pose
}

export interface ConveyorSignalInput {
  name: string
  value: number | string
  /** 0 standard, 2 configurable, 5 Modbus. */
  interfaceType: number
  /** The bit of the input. */
  index: number
}

/** A type of encoder, or of detection. */
export interface ConveyorDeviceType {
  name: string
  value: number
  ioList: ConveyorSignalInput[]
}

/** What a computation gives. That of the encoder may have no more than its type, input and counts. */
export type ConveyorResult = Partial<ConveyorTrack>

type Id = { id: number }
type IsDone = boolean | number | null

declare global {
  interface BoxApi {
    'GET /api/installation/general/conveyor-track/conveyor-track-list': () => ConveyorTrack[]
    'GET /api/installation/general/conveyor-track/conveyor-track-info': (query: Id) => ConveyorTrack
    'GET /api/installation/general/conveyor-track/encoder-list': () => ConveyorDeviceType[]
    'GET /api/installation/general/conveyor-track/sensor-list': () => ConveyorDeviceType[]
    'POST /api/installation/general/conveyor-track/update': (body: Id & ConveyorSettings) => IsDone
    'POST /api/installation/general/conveyor-track/set-speed': (
      body: Id & { benchmarkSpeed: number },
    ) => IsDone
    /** Without `needSave` it belongs to the calibration that has begun. */
    'POST /api/installation/general/conveyor-track/set-encoder': (
      body: Id & { type: number | ''; io: number | string; needSave: boolean },
    ) => IsDone
    'POST /api/installation/general/conveyor-track/set-sensor': (
      body: Id & {
        type: number | ''
        oldIo: string
        newIo: string
        triggerType: number | ''
        needSave: boolean
      },
    ) => IsDone

    'POST /api/installation/general/conveyor-track/start-calib': (body: Id) => IsDone
    'POST /api/installation/general/conveyor-track/set-silent-encoder-count': (
      body: Id & { silentEncoderCount: number; workpieceEncoderCount: number },
    ) => IsDone
    /** `positionType`: 0 the start of the workspace, 1 the end of the start window, 2 the end of the workspace. */
    'POST /api/installation/general/conveyor-track/set-position': (
      body: Id & { positionType: number; tcpPose: Pose; encoderNum: number },
    ) => void
    'POST /api/installation/general/conveyor-track/calcula-calib': (
      body: Id,
    ) => ConveyorResult | null
    'POST /api/installation/general/conveyor-track/calcula-encoder': (
      body: Id & { startPose: Pose; startEncoderNum: number; endPose: Pose; endEncoderNum: number },
    ) => ConveyorResult | null
    'POST /api/installation/general/conveyor-track/apply-calib': (body: Id) => IsDone
  }
}

declare module './topics' {
  interface Topics {
    /** Of each encoder. */
    enc_tick_count: number[]
  }
}
