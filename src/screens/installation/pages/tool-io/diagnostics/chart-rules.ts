import type { Range } from '@/kit/chart/axes'
import { roundTo } from '@/shared/formats/numbers'
import { rotationOf, turnedWrench, type Vector } from '@/shared/geometry/frame'
import { pose_inverse } from '@/shared/geometry/pose'
import {
  ForceSensorChartDataType as DataType,
  type ForceSensorChartSetting as Setting,
  type Wrench,
} from '@/shared/wire/tool-io'

export type Chart = 'force' | 'torque'

/** `frame` is its name, as `nameOfFrame` gives it. */
export function dataTypeOf(source: Setting['dataSource'], frame?: string): number {
  if (source === 'Raw') return DataType.RAW_TOOL
  if (frame === 'Tool') return DataType.REMOVED_TOOL
  return frame === 'Base' ? DataType.REMOVED_BASE : DataType.REMOVED_NOT_TOOL
}

/** The reading of a sensor with a single axis can't be turned, and stays as it is. */
function seenFrom(frame: Vector | undefined, reading: Wrench) {
  if (reading.length !== 6) return reading
  return frame?.length === 6
    ? turnedWrench(rotationOf(pose_inverse([...frame]).slice(3)), reading)
    : undefined
}

/** Nothing while the frame isn't known. */
export function readingFor(
  type: number,
  { raw, removed }: { raw: Wrench; removed: Wrench },
  frames: { tool?: Vector; feature?: Vector },
): Wrench | undefined {
  switch (type) {
    case DataType.RAW_TOOL:
      return raw
    case DataType.REMOVED_BASE:
      return removed
    case DataType.REMOVED_TOOL:
      return seenFrom(frames.tool, removed)
    case DataType.RAW_NOT_TOOL:
    case DataType.REMOVED_NOT_TOOL:
      return seenFrom(frames.feature, removed)
    default:
      return undefined
  }
}

/** A range about 0, in whole N or tenths of a N·m. */
export function autoRange(chart: Chart, peak: number): Range {
  const parts = chart === 'force' ? 1 : 10
  const most = Math.max(3, Math.ceil(roundTo(peak * parts, 6))) / parts
  return [-most, most]
}

/** An older backend keeps the forces' range for the torques too. */
const ownerOf = (setting: Setting, chart: Chart): Chart =>
  setting.torqueControlSensorYMin === undefined || setting.torqueControlSensorYMax === undefined
    ? 'force'
    : chart

export function manualRange(setting: Setting, chart: Chart): Range {
  const owner = ownerOf(setting, chart)
  const [min, max] = [setting[`${owner}ControlSensorYMin`]!, setting[`${owner}ControlSensorYMax`]!]
  return [roundTo(min, 2), roundTo(max, 2)]
}

/** The setting with a new bound. The range's other bound gives way, to keep a gap of 1. */
export function withBound(setting: Setting, chart: Chart, side: 'Min' | 'Max', typed: number) {
  const owner = ownerOf(setting, chart)
  const [min, max] = manualRange(setting, chart)
  const bound = roundTo(typed, 2)
  const changed = { ...setting, [`${owner}ControlSensorY${side}`]: typed }
  if (side === 'Min' && max - bound < 1)
    changed[`${owner}ControlSensorYMax`] = roundTo(bound + 1, 2)
  if (side === 'Max' && bound - min < 1)
    changed[`${owner}ControlSensorYMin`] = roundTo(bound - 1, 2)
  return changed
}
