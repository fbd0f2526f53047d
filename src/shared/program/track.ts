import type { Joints, Kinematics, Pose } from '../wire/robot'

/** Where the arm was at one moment of a track. */
interface TrackSample {
  TcpOffset: Pose
  angles: Joints
  pose: Pose
}

/** A track that the arm was moved along, as the control box keeps it. */
export interface Track {
  /** The arm's calibrated kinematics. */
  dh: Kinematics & { jointCheckSum: ''; status: 'NOT_INITIALIZED'; validChecksum: false }
  /** Between two samples, in s. */
  interval: number
  points: TrackSample[]
  time: string
  version: string
  /** Of the samples. */
  count: number
}

export const TRACK_INTERVAL = 0.1 // s
export const TRACK_ENDING = '.rec'

const EIGHT_HOURS = 8 * 3_600_000
const TENTHS_A_DAY = 864_000

/** In the time of UTC+8, wherever the device is. */
export const trackTime = (now: number) =>
  new Date(now + EIGHT_HOURS).toISOString().slice(0, 19).replace('T', ' ')

/** How long so many samples took, as HH:MM:SS and, behind a colon, the tenths. */
export function dealTime(count: number, interval = TRACK_INTERVAL) {
  const tenths = Math.round(Math.max(0, count - 1) * interval * 10) % TENTHS_A_DAY || 0
  return new Date(tenths * 100).toISOString().slice(11, 21).replace('.', ':')
}

/** Like `dealTime`, in whole seconds. */
export const trackLength = (count: number) => dealTime(count).slice(0, 8)

/** The joints of each sample. What else a file holds is of no matter. */
export function parseRecordJson2Waypoint(record?: { points?: unknown } | null): Joints[] {
  const samples = record?.points
  const isTrack = Array.isArray(samples) && samples.every((sample) => Array.isArray(sample?.angles))
  if (!isTrack) throw new Error('record file json not correct')
  return samples.map(({ angles }) => [...angles])
}
