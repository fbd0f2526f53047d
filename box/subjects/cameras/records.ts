/*
 * Defines how a camera is stored in the installation, how it is told to a page, and which cameras
 * a fresh box has.
 */
import { plus } from '@/shared/geometry/frame'
import { isFilledIn, Mounting } from '@/shared/robot/cameras'
import type { CameraConfig } from '@/shared/wire/cameras'
import { MODELS } from './catalogue'
import { TRUE_MOUNTS, type Mount } from './mounting'

export interface CameraRecord extends Omit<CameraConfig, 'hasDefined'> {
  /** Where the last applied calibration has found it. */
  calibration?: Mount
}

export function configOf(record: CameraRecord): CameraConfig {
  // Takes the calibration out, so that the page gets the plain camera; `hasDefined` is worked out
  // each time and never stored.
  const { calibration: _, ...camera } = record
  return { ...camera, hasDefined: Number(isFilledIn(camera)) }
}

export const newRecord = (id: string, name: string): CameraRecord => ({
  id,
  name,
  brand: '',
  driver: '',
  ip: '',
  port: '',
  expandType: '',
})

/**
 * Leaves out the pose reference type, which the caller adds where the record shall have one.
 */
function recordOf(model: keyof typeof MODELS, name: string): CameraRecord {
  const { brand, driver, ip, port, expandType } = MODELS[model]
  return { id: `camera-${model}`, name, brand, driver, ip, port, expandType }
}

/**
 * Added to the true mounting, so that the factory calibration is slightly off: x becomes 0.062 +
 * 0.003 = 0.065. Rounding to three decimals removes the floating-point residue.
 */
const ROUGHNESS = [0.003, 0.004, -0.002, 0.006, -0.005, 0.01]

export const factoryCameras: CameraRecord[] = [
  {
    ...recordOf('own', 'Eye'),
    poseReferenceType: 'Absolute',
    calibration: {
      type: Mounting.onFlange,
      pose: plus(TRUE_MOUNTS[Mounting.onFlange].pose, ROUGHNESS).map((at) => +at.toFixed(3)),
    },
  },
  { ...recordOf('absolute', 'Locator'), poseReferenceType: 'Absolute' },
  recordOf('relative', 'Corrector'), // as an earlier backend has stored it, without its type
  newRecord('camera-unfinished', 'Unfinished'),
]
