import { moveOrder, type MoveOrder } from '@/link/motion/move-orders'
import type { ExternalAxisGroup, ExternalAxisRecord } from '@/shared/wire/installation'

const JOG_SPEED = 0.2 // rad/s or m/s

export interface MovingAxis extends ExternalAxisRecord {
  /** In rad or m. Not known before it was heard, nor for an axis that the controller doesn't name. */
  position?: number
}

export const isSlide = ({ type }: ExternalAxisRecord) => type === 1

/** Axes that move one by one, or together where the controller knows their group. */
export interface MovingGroup {
  name: string
  axes: MovingAxis[]
  isTogether: boolean
}

export function movingGroup(
  { groupName, children }: ExternalAxisGroup,
  { names, positions }: { names: string[]; positions: number[] },
  isTogether: boolean,
): MovingGroup {
  const place = ({ name, type }: ExternalAxisRecord) =>
    type === 0 || type === 1 ? positions[names.indexOf(name)] : undefined // in which unit?
  const axes = children
    .filter(({ hasDefined = true }) => hasDefined)
    .map((axis) => ({ ...axis, position: place(axis) }))
  return { name: groupName, axes, isTogether }
}

/** No axis is moved from a place that nobody knows. */
export const mayMoveAxis = ({ axes, isTogether }: MovingGroup, moved: MovingAxis) =>
  (isTogether ? axes : [moved]).every(({ position }) => position !== undefined)

/** Towards smaller (-1) or larger (1) positions for as long as it is asked for. */
export function jogAxis(
  group: MovingGroup,
  axis: MovingAxis,
  direction: -1 | 1,
): MoveOrder | undefined {
  if (!mayMoveAxis(group, axis)) return undefined
  const speed = direction * JOG_SPEED
  if (!group.isTogether) return { ...moveOrder('speedExtJoint', speed), axis: axis.name }
  const speeds = group.axes.map(({ id }) => (id === axis.id ? speed : 0))
  return moveOrder('axisGroupSpeedJoint', group.name, speeds)
}

/** To a position; the other axes of the group stay where they are. */
export function moveAxis(
  group: MovingGroup,
  axis: MovingAxis,
  target: number,
): MoveOrder | undefined {
  if (!mayMoveAxis(group, axis)) return undefined
  if (!group.isTogether) return { ...moveOrder('moveExtJoint', target), axis: axis.name }
  const targets = group.axes.map(({ id, position }) => (id === axis.id ? target : position!))
  return moveOrder('axisGroupMoveJoint', group.name, targets)
}

export const stepTarget = (
  { position = NaN, minDistance, maxDistance }: MovingAxis,
  step: number,
) => Math.min(maxDistance, Math.max(minDistance, position + step))
