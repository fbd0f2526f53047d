import type { AgvMapStation, ParameterEntry, ParameterValue } from '@/shared/wire/mobile-base'
import { isRecord } from '@/shared/wire/shape'

/** Sections of entries, of groups of entries, and of what this page doesn't know. All of it is written back. */
export type AgvParametersFile = Record<string, unknown>

/** The keys that lead to an entry. */
export type Place = readonly string[]

const ORDER = [
  'sensor_external_parameters',
  'wheel_parameters',
  'laser_angle_limitation',
  'charging',
  'map',
  'obstacle_check',
  'sensor_manufacturer',
]

export const valueAt = (file: AgvParametersFile, place: Place) =>
  place.reduce<unknown>((outer, key) => Object(outer)[key], file)

/** Nothing where the file has none. */
export function entryAt(file: AgvParametersFile, place: Place) {
  const entry = valueAt(file, place)
  return Array.isArray(entry) && entry.length ? (entry as ParameterEntry) : undefined
}

/** The file with another value in an entry. One that it lacks isn't made up. */
export function withValue(file: AgvParametersFile, place: Place, value: ParameterValue) {
  const changed = structuredClone(file)
  entryAt(changed, place)?.splice(0, 1, value)
  return changed
}

/** `header` is the group of entries that names a station. */
export const withStation = (
  file: AgvParametersFile,
  header: Place,
  { id, mapId, name, stamp }: AgvMapStation,
) =>
  Object.entries({ id, map_id: mapId, name, stamp: Number(stamp) }).reduce(
    (changed, [key, value]) => withValue(changed, [...header, key], value),
    file,
  )

/** With every digit that was entered, and at least so many decimals. */
export function decimalText(value: number, least: number) {
  const all = value.toFixed(9).replace(/0+$/, '')
  return value.toFixed(Math.max(least, all.split('.')[1]?.length ?? 0))
}

export function parseFile(text: unknown) {
  const file: unknown = JSON.parse(String(text))
  if (!isRecord(file)) throw new Error('The parameter file is empty')
  return file
}

/** The sections in their order, and behind them whatever else the file had. */
export const fileText = (file: AgvParametersFile) =>
  JSON.stringify({ ...Object.fromEntries(ORDER.map((name) => [name, undefined])), ...file })
