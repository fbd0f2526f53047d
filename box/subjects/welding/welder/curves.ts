/*
 * Turns calibration points into straight segments and reads values off them. A table leads either
 * from the signal to the welder's value or back, and its column of origin decides which way the
 * segments run. withSegments checks a whole record and computes its tables; covers and along then
 * work on the segments alone, never on the points.
 */
import {
  CURVE_TABLES,
  type CurveTableName,
  type WelderCurve,
  type WelderCurvePoint,
  type WelderCurveTable,
} from '@/shared/wire/welder'
import { Refusal } from '../../../doors/refusal'

export type Measure = 'current' | 'voltage'

export const SET_CURVE = {
  current: 'actual_current_to_sim_voltage',
  voltage: 'actual_voltage_to_sim_voltage',
} as const
export const FEEDBACK_CURVE = {
  current: 'sim_voltage_to_actual_current',
  voltage: 'sim_voltage_to_actual_voltage',
} as const

/** The column that a table leads from: the signal, or the welder's value that it stands for. */
type Column = keyof WelderCurvePoint
const sourceOf = (name: CurveTableName): Column =>
  name.startsWith('sim_') ? 'machine_value' : 'welder_value'

export function tableOf(points: WelderCurvePoint[], from: Column): WelderCurveTable {
  const to = from === 'machine_value' ? 'welder_value' : 'machine_value'
  // Each point but the first ends a segment, and points[at] is the one before it. From [2, 80] to
  // [5, 250], k is 170 / 3 and b is about -33.3. Two points with the same source value would
  // divide by zero.
  const data_curves = points.slice(1).map((end, at) => {
    const start = points[at]
    const k = (end[to] - start[to]) / (end[from] - start[from])
    return { value_min: start[from], value_max: end[from], k, b: start[to] - k * start[from] }
  })
  return { data_points: points, data_curves }
}

export const covers = ({ data_curves }: WelderCurveTable, value: number) =>
  data_curves.some(({ value_min, value_max }) => value >= value_min && value <= value_max)

/** Beyond its ends a curve stays level. Fewer than two points give 0. */
export function along({ data_curves }: WelderCurveTable, value: number) {
  // The first segment that ends at or above the value also serves values below the curve; the last
  // serves those beyond it.
  const piece = data_curves.find(({ value_max }) => value <= value_max) ?? data_curves.at(-1)
  if (!piece) return 0
  return piece.k * Math.min(Math.max(value, piece.value_min), piece.value_max) + piece.b
}

/**
 * Strict in both columns, so that a table can be led from either one. An empty list or a single
 * point passes.
 */
const rises = (points: WelderCurvePoint[]) =>
  points
    .slice(1)
    .every(
      (point, at) =>
        point.machine_value > points[at].machine_value &&
        point.welder_value > points[at].welder_value,
    )

/** The record as the box keeps it: its segments follow from its points. */
export function withSegments({ id: _editors, ...curve }: WelderCurve): WelderCurve {
  for (const name of CURVE_TABLES) {
    const points = curve[name].data_points
    if (!rises(points) || points.some(({ machine_value: volts }) => volts < 0 || volts > 10))
      throw new Refusal(400, 'The points must rise, from 0 V to 10 V', '各点须在 0 到 10 V 内递增')
    // Written to the copy that the rest pattern made, so the caller's record keeps its tables.
    // Segments that were sent along are discarded.
    curve[name] = tableOf(points, sourceOf(name))
  }
  return curve
}
