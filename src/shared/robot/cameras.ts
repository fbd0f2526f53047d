import type { CameraConfig } from '../wire/cameras'

/** The driver of such a camera is a file of the operator's choice. */
export const CUSTOM_BRAND = 'Custom'

export const OWN_KIND = 'IsVuro'
/** Only our own cameras give pictures in a test, and are calibrated by the box. */
export const isOwnKind = (camera?: Pick<CameraConfig, 'expandType'>) =>
  camera?.expandType === OWN_KIND

export const isFilledIn = (camera: Pick<CameraConfig, 'brand' | 'driver' | 'ip' | 'port'>) =>
  !!(camera.brand && camera.driver && camera.ip && Number(camera.port))

export const Mounting = { onFlange: 1, fixed: 2 } as const

export const CalibrationStatus = {
  idle: 1,
  measuring: 2,
  computing: 3,
  finished: 4,
  interrupted: 5,
  failed: 6,
} as const
