import { dot, lengthOf, minus, times } from '@/shared/geometry/frame'
import type { ConveyorWiring } from '@/shared/wire/conveyors'
import type { Pose } from '@/shared/wire/robot'
import { Refusal } from '../../doors/refusal'
import type { ConveyorRecord } from './records'

/** The tool on a workpiece's feature, and the count at that time. */
export interface Sighting {
  pose: Pose
  count: number
}

/** A calibration from its start until it is applied. */
export interface Calibration {
  wiring: Partial<ConveyorWiring>
  /** From a workpiece's leading edge to the workspace, and to its trailing edge. */
  counts?: { silent: number; workpiece: number }
  points: (Sighting | undefined)[]
  /** What was computed from all that, unless more has come since. */
  measured?: Partial<ConveyorRecord>
}

const LEAST_DISTANCE = 0.001 // m

const wayBetween = (from: Pose, to: Pose) => minus(to.slice(0, 3), from.slice(0, 3))

export function directionOf(from: Pose, to: Pose) {
  const way = wayBetween(from, to)
  return times(way, 1 / lengthOf(way))
}

export function countsPerMetre(from: Sighting, to: Sighting) {
  const distance = lengthOf(wayBetween(from.pose, to.pose))
  if (!(distance >= LEAST_DISTANCE)) throw new Refusal(400, 'Two points coincide', '两个点重合')
  if (from.count === to.count)
    throw new Refusal(400, 'The count is the same at two points', '两个点的编码器计数相同')
  return Math.abs(to.count - from.count) / distance
}

/** With points it is the whole conveyor. Without any, only the workpiece is measured. */
export function measure({ counts, points }: Calibration, record: ConveyorRecord) {
  if (!counts) throw new Refusal(400, 'No workpiece has passed the sensor', '没有工件经过传感器')
  const zones = points.length ? zonesOf(points) : undefined
  const { tickPerMeter } = zones ?? record
  if (!(tickPerMeter > 0))
    throw new Refusal(400, 'The counts per meter are not known', '每米跳数未知')

  const workpieceLength = Math.abs(counts.workpiece) / tickPerMeter
  if (!zones) return { workpieceLength }
  return { ...zones, workpieceLength, silentLength: Math.abs(counts.silent) / tickPerMeter }
}

function zonesOf([start, windowEnd, end]: Calibration['points']) {
  if (!start || !windowEnd || !end)
    throw new Refusal(400, 'Three points must be taught', '必须示教三个点')
  const tickPerMeter = countsPerMetre(start, end)
  const direction = directionOf(start.pose, end.pose)
  const [startupLength, workingLength] = [windowEnd, end].map(({ pose }) =>
    dot(wayBetween(start.pose, pose), direction),
  )
  if (startupLength < LEAST_DISTANCE || startupLength > workingLength - LEAST_DISTANCE)
    throw new Refusal(
      400,
      'The start window must end between the start and the end of the workspace',
      '启动窗口的终点必须位于工作区的起点和终点之间',
    )
  return {
    hasDefined: true,
    tickPerMeter,
    countsDown: end.count < start.count,
    startupLength,
    workingLength,
    startupStartPose: start.pose,
    startupEndPose: windowEnd.pose,
    workingEndPose: end.pose,
  }
}
