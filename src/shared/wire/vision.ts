import type { ExpressionToken } from '../program/expression'
import type { Pose } from './robot'

/** What a Vision node acquires: by how much the workpiece has moved, or where it is. */
export type VisionVariableType = 'offset_variable' | 'waypoint_variable'

/** Without a type the box takes the one that suits the camera. */
export interface NewVisionVariables {
  cameraId: string
  variableType?: VisionVariableType | ''
}

export interface VisionVariables {
  statusVariableName: string
  dataVariableName: string
  variableType: VisionVariableType
}

/** The old data variable is removed. */
export interface VisionVariableSwitch {
  oldVariableName: string
  variableType: VisionVariableType
}

export interface Detection {
  pose: Pose
  /** The source of an image, as it stands. */
  imageSrc?: string
  /** The id of the marker; empty when there is none. */
  tagBoardId?: string | number
}

export interface Capture {
  status: boolean
  hasConnect: boolean
  basePose?: Detection[]
}

export interface CameraLink {
  ip?: string
  /** Linked. Some backends say 1. */
  status: boolean | number
  /** A new picture waits to be fetched. */
  imageChangeStatus?: boolean | number
}

declare global {
  interface BoxApi {
    'POST /api/program/visual/add': (order: NewVisionVariables) => VisionVariables
    /** Gives the name of the new one. */
    'POST /api/program/visual/switch-variable': (order: VisionVariableSwitch) => string
    /** `variableName` is the status variable, and `featureName` the data variable. */
    'POST /api/program/visual/base-point': (order: {
      cameraId: string
      variableName: string
      featureName: string
      controlCommand: ExpressionToken[]
    }) => Capture
    'POST /api/program/visual/update-variable': (base: {
      basePose: Pose
      featureName: string
    }) => void

    'GET /api/visual-localization/alive': () => boolean
    'POST /api/visual-localization/connect': (camera: { ip: string; port: number }) => void
    /** The source of an image with "&" for each "=", or the empty text. */
    'GET /api/visual-localization/picture': (size: { width: number; height: number }) => string
    /** Adds a point to the features of the installation. */
    'POST /api/visual-localization/feature': (nothing?: object) => { name?: string } | null
    /** False: no marker is in view. */
    'POST /api/visual-localization/record': (feature: { featureName: string }) => boolean

    'GET /api/mm-vision/has-connect': () => CameraLink
    'POST /api/mm-vision/connect': (camera: { ip: string }) => boolean
    'GET /api/mm-vision/disconnect': () => void
    /** A JPEG. */
    'GET /api/mm-vision/image': () => Uint8Array
    'GET /api/mm-vision/pose': () => { pose?: Pose } | null
  }
}
