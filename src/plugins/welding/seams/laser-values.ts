/*
 * Converts a node's laser values between the editor's numbers and the stored ones, which for most
 * time and speed fields are a thousandth, and keeps just the fields of the node's set.
 */
import type { LaserParam } from './stored'

type LaserField = keyof LaserParam

const SHARED: LaserField[] = [
  'laser_seek_holdtime',
  'laser_seek_wait_time',
  'laser_track_compensation_period',
  'laser_until_speed',
]
/**
 * A field that isn't listed here, such as `laser_channel`, passes through unscaled.
 */
const SCALED: LaserField[] = [...SHARED, 'laser_pretrack_speed', 'laser_match_pose_offset_time']

const SETS: Record<'short' | 'long', LaserField[]> = {
  short: ['laser_channel', ...SHARED],
  long: [...SCALED, 'laser_filter_type', 'laser_filter_window_size', 'laser_tcp_cache_size'],
}

/** The box may give a number as a text. */
const convertToNumberIfPossible = <T>(value: T) =>
  typeof value === 'string' && value.trim() && Number.isFinite(Number(value))
    ? Number(value)
    : value

function scaled(values: LaserParam, set: keyof typeof SETS, scale: (value: number) => number) {
  const result: LaserParam = {}
  for (const field of SETS[set]) {
    // Text turns into a number first, so "250" is stored as 0.25. An undefined field stays absent,
    // as scaling it would give NaN.
    const value = convertToNumberIfPossible(values[field])
    if (value !== undefined) result[field] = SCALED.includes(field) ? scale(value) : value
  }
  return result
}

export const storedLaserValues = (values: LaserParam = {}, set: keyof typeof SETS) =>
  scaled(values, set, (value) => value / 1000)

// Rounded, or 1001 ms would come back as 1000.9999999999999.
export const editedLaserValues = (values: LaserParam = {}, set: keyof typeof SETS) =>
  scaled(values, set, (value) => Number((value * 1000).toPrecision(12)))
