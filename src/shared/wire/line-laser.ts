import type { Pose } from './robot'

export interface LaserBrandEntry {
  name: string
  enum: number
}

export interface LaserConnectParams {
  /** The `enum` of a brand. */
  laser_brand: number
  device_ip: string
  device_port: number
  /** The sensor's job. */
  task_number: number
  /** Of the result: 0 the laser's plane, 1 the base. */
  reference_frame: number
  data_sources: number
}

/** In mm. */
export interface LaserOffset {
  offset_x: number
  offset_y: number
  offset_z: number
}

/** What new laser nodes get. Times in ms, speeds in mm/s. */
export interface LaserDefaultParams {
  hold_time: number
  wait_time: number
  until_speed: number
  compensation_period: number
  preheating_speed?: number
  filter_type?: number
  filter_window_size?: number
  tcp_cache_size?: number
  match_pose_offset_time?: number
}

/** The values are names of the controller's Modbus signals; the keys mean nothing. */
export type LaserSignalNameMap = Record<string, string>

export const LASER_SIGNALS = {
  operate: 'LINE_LASER_OPERATE',
  job: 'LINE_LASER_JOB_NUMBER',
  validity: 'LINE_LASER_TARGET_POSE_VALIDITY',
  x: 'LINE_LASER_READ_TARGET_POSE_X',
  y: 'LINE_LASER_READ_TARGET_POSE_Y',
  z: 'LINE_LASER_READ_TARGET_POSE_Z',
} as const

/** The sensor counts in 0.01 mm. */
export const LASER_COUNTS_PER_METRE = 100_000

/** What a brand's registers hold for "on" and "recognised". */
export const laserOnValue = (brand: number) => (brand === 0 ? 1 : 255)

export interface LaserCalibrationPoint {
  isSet: boolean
  /** Of the TCP, in the base. */
  pose: Pose
  /** What the sensor saw there, in m. */
  offset: Pose
  /** 1: the tip touches the calibration point. 2 to 5: the sensor sees it. */
  id: number
}

export interface LaserCalibrationResult {
  status: boolean
  /** The sensor, seen from the TCP. */
  result: Pose
  /** In m. */
  error: number
}

export interface LaserCalibrationProgress extends LaserCalibrationResult {
  /** The points collected for the next calculation. */
  points: LaserCalibrationPoint[]
}

declare global {
  interface BoxApi {
    'GET /api/welding/line-laser/laser-brand': () => LaserBrandEntry[] | null
    'GET /api/welding/line-laser/connect-params': () => LaserConnectParams
    'POST /api/welding/line-laser/connect-params': (body: LaserConnectParams) => void
    'GET /api/welding/line-laser/offset': () => LaserOffset
    'POST /api/welding/line-laser/offset': (body: LaserOffset) => void
    'GET /api/welding/line-laser/default-params': () => LaserDefaultParams
    'POST /api/welding/line-laser/default-params': (body: LaserDefaultParams) => void
    'GET /api/welding/line-laser/signal-names': () => LaserSignalNameMap | null
    /** 1 connects, 0 disconnects. */
    'POST /api/welding/line-laser/connect': (body: { status: number }) => LaserSignalNameMap | null
    'POST /api/welding/line-laser/set-job': (body: { task_number: number }) => boolean
    'POST /api/welding/line-laser/set-laser': (body: { status: boolean }) => boolean
    'GET /api/welding/line-laser/progress': () => LaserCalibrationProgress
    'POST /api/welding/line-laser/set-calibration': (body: LaserCalibrationPoint) => void
    /** Calculates it. */
    'GET /api/welding/line-laser/calibration-result': () => LaserCalibrationResult
  }
}
