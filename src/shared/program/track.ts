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

const EIGHT_HOURS = 8 * 3_600_000

/** In the time of UTC+8, wherever the device is. */
export const trackTime = (now: number) =>
  new Date(now + EIGHT_HOURS).toISOString().slice(0, 19).replace('T', ' ')

/** How long so many samples took, as HH:MM:SS. */
export const trackLength = (count: number) =>
  new Date(Math.floor(Math.max(0, count - 1) * TRACK_INTERVAL + 1e-6) * 1000)
    .toISOString()
    .slice(11, 19)

/** The joints of each sample. What else a file holds is of no matter. */
export function parseRecordJson2Waypoint(record?: { points?: unknown } | null): Joints[] {
  const samples = record?.points
  const isTrack = Array.isArray(samples) && samples.every((sample) => Array.isArray(sample?.angles))
  if (!isTrack) throw new Error('record file json not correct')
  return samples.map(({ angles }) => [...angles])
}
