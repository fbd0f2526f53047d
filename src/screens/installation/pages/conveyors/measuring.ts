import { isCovered } from '@/shared/robot/conveyors'
import type { ConveyorWiring } from '@/shared/wire/conveyors'
import type { Joints, Pose } from '@/shared/wire/robot'

/** The counts at which a workpiece has come to the sensor and left it. */
export interface Edges {
  isDetected?: boolean
  leading?: number
  trailing?: number
}

/** Adds a change of the input. The first leading edge counts, and the last trailing one. */
export function withEdge(
  edges: Edges,
  isHigh: boolean,
  polarity: ConveyorWiring['actionTriggerType'],
  count: number,
): Edges {
  const hasBegun = edges.leading !== undefined
  if (isCovered(isHigh, polarity)) return hasBegun ? edges : { isDetected: true, leading: count }
  return hasBegun ? { ...edges, trailing: count } : edges
}

/** How many counts a workpiece is long. Not set before both edges were seen. */
export const workpieceCountOf = ({ leading, trailing }: Edges) =>
  leading === undefined || trailing === undefined ? undefined : Math.abs(trailing - leading)

/** Where nothing is seen for a while, a workpiece that had come to the sensor may have left it. */
export const withoutLoneEdge = (edges: Edges): Edges =>
  workpieceCountOf(edges) === undefined ? {} : edges

/** The tool on a workpiece's feature, and the count at that time. */
export interface TeachPoint {
  pose: Pose
  joints: Joints
  count: number
}

const SAME_PLACE = 0.00001 // m

/** What a point shares with another of the list, in which it is to stand at `place`. */
export function clashOf(points: readonly TeachPoint[], place: number, point: TeachPoint) {
  const isAtIt = ({ pose }: TeachPoint) =>
    [0, 1, 2].every((axis) => Math.abs(pose[axis] - point.pose[axis]) <= SAME_PLACE)
  const other = points.findIndex((one, at) => at !== place && isAtIt(one))
  if (other >= 0) return { shares: 'place' as const, other }
  if (points.some(({ count }, at) => at !== place && count === point.count))
    return { shares: 'count' as const }
  return undefined
}
