import { roundTo } from '@/shared/formats/numbers'
import type { CurveTableName, WelderCurvePoint } from '@/shared/wire/welder'

export type PointColumn = keyof WelderCurvePoint

/** `least` is the lowest value of the welder's column. */
export const TABLES = {
  sim_voltage_to_actual_voltage: {
    title: 'weldingNameSpace.Feedback Voltage',
    unit: 'V',
    least: -1000,
  },
  sim_voltage_to_actual_current: {
    title: 'weldingNameSpace.Feedback Current',
    unit: 'A',
    least: 0,
  },
  actual_voltage_to_sim_voltage: { title: 'weldingNameSpace.Set Voltage', unit: 'V', least: -1000 },
  actual_current_to_sim_voltage: { title: 'weldingNameSpace.Set Current', unit: 'A', least: 0 },
} as const satisfies Record<CurveTableName, object>

export const ORIGIN: WelderCurvePoint = { machine_value: 0, welder_value: 0 }
const MOST: WelderCurvePoint = { machine_value: 10, welder_value: 1000 }
/** The least by which a value exceeds that of the row before. */
const STEP = 0.01

/** As on paper: 2.3 + 0.01 is 2.31. */
const sum = (a: number, b: number) => roundTo(a + b, 9)

export function boundsOf(
  table: CurveTableName,
  points: WelderCurvePoint[],
  row: number,
  column: PointColumn,
) {
  const [before, next] = [points[row - 1], points[row + 1]]
  const least = column === 'welder_value' ? TABLES[table].least : 0
  return {
    min: before ? sum(before[column], STEP) : least,
    max: next ? sum(next[column], -STEP) : MOST[column],
    onlyPositive: least === 0,
  }
}

/** The points with one more after a row. Nothing where there is no room for it. */
export function withPointAfter(points: WelderCurvePoint[], row = points.length - 1) {
  if (!points.length) return [ORIGIN]
  const [base, next = MOST] = [points[row], points[row + 1]]
  const hasRoom = (column: PointColumn) => sum(next[column], -base[column]) > STEP
  if (!hasRoom('machine_value') || !hasRoom('welder_value')) return undefined
  return points.toSpliced(row + 1, 0, {
    machine_value: sum(base.machine_value, STEP),
    welder_value: sum(base.welder_value, STEP),
  })
}
