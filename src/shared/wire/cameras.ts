/** A camera tells where a thing is, or only by how much it has moved. */
export type PoseReferenceType = 'Absolute' | 'Relative'

export interface CameraConfig {
  id: string
  /** Several cameras may have the same. */
  name: string
  /** Of the catalogue, or `CUSTOM_BRAND`. Empty while none is chosen. */
  brand: string
  /** The id of one of the brand's drivers, or the path of a driver file. Empty while none is chosen. */
  driver: string
  ip: string
  /** Empty or 0 while it isn't set. */
  port: number | string
  /** See `isOwnKind`. */
  expandType?: string
  /** 1: program nodes may use it. */
  hasDefined: number
  /** Where it is missing, "pose-reference-type" tells it. */
  poseReferenceType?: PoseReferenceType | ''
}

/** As it is sent back: `driverPath` is the driver, and `driver` only what its field shows. */
export interface SentCamera extends CameraConfig {
  driverPath: string
}

export interface CameraDriverEntry {
  id: string
  driverDisPlayName: string
  /** A picture of the camera, among the public descriptions. */
  thumb?: string
  brand: string
}

export interface CameraBrandEntry {
  brand: string
  brandDisPlayName: string
  drivers: CameraDriverEntry[]
}

/** How the camera is turned, row by row, and where it is. */
export interface CameraExtrinsics {
  R_cam2gripper?: number[]
  t_cam2gripper?: number[]
}

interface Id {
  id: string
}
/** Some backends say 1 for true. */
type IsDone = boolean | number

declare global {
  interface BoxApi {
    'GET /api/installation/general/camera/config-list': () => CameraBrandEntry[]
    'GET /api/installation/general/camera/user-list': () => CameraConfig[]
    /** `driverPatch` is the camera's `driver`. */
    'GET /api/installation/general/camera/pose-reference-type': (query: {
      brand: string
      driverPatch: string
    }) => PoseReferenceType | ''
    'POST /api/installation/general/camera/new': () => CameraConfig
    'POST /api/installation/general/camera/delete': (camera: Id) => IsDone
    'POST /api/installation/general/camera/update': (camera: SentCamera) => IsDone
    'POST /api/installation/general/camera/test-driver-connect': (camera: SentCamera) => IsDone
    /** Gives the source of an image. The box is the frame in which the board must lie. */
    'POST /api/installation/general/camera/take-photo': (
      order: Id & { needBoundingBox?: boolean },
    ) => string

    /** The others are about the camera that was selected last. */
    'POST /api/installation/general/camera/select-camera-calib': (camera: Id) => IsDone
    'GET /api/installation/general/camera/get-camera-external-param': () => CameraExtrinsics
    /** 0: the arm's pose of now is the capture pose. */
    'POST /api/installation/general/camera/set-first-point': () => number
    'POST /api/installation/general/camera/verify-pose-available': () => IsDone
    /** See `Mounting`. */
    'POST /api/installation/general/camera/start-auto-calib': (order: { type: number }) => IsDone
    /** See `CalibrationStatus`. */
    'GET /api/installation/general/camera/query-calib-status': () => number
    'POST /api/installation/general/camera/stop-calib': (nothing?: object) => IsDone
    'GET /api/installation/general/camera/query-calib-res': () => CameraExtrinsics
    'POST /api/installation/general/camera/apply-calib-res': (nothing?: object) => void
  }
}
