/*
 * Adds up each figure over the days in a pass of its own, so an empty list gives zeros and a
 * single day comes back complete.
 */
import type { WeldingFigures } from '@/shared/wire/welding-crafts'

/** A figure that isn't told counts as 0. */
export function sumOfFigures(days: readonly WeldingFigures[]): WeldingFigures {
  const sum = (key: keyof WeldingFigures) => days.reduce((total, day) => total + (day[key] ?? 0), 0)
  return {
    welding_count: sum('welding_count'),
    welding_length: sum('welding_length'),
    flat_welding_length: sum('flat_welding_length'),
    vertical_welding_length: sum('vertical_welding_length'),
    welding_time: sum('welding_time'),
  }
}
