import { arraysAlmostEqual, DEGREE } from '@/shared/formats/numbers'
import { seenFrom } from '@/shared/geometry/move-frame'
import { angle, length, poseTurn, type Quantity, type Units } from '@/shared/formats/units'
import type { Joints, Pose } from '@/shared/wire/robot'

const SPOT = 5e-5 // m and rad

/** The tool has arrived as far as the operator can see, or as the controller would say. */
export function isAtPose(tool: Pose, target: Pose, units: Units) {
  const place = length(units).toSi(0.02)
  const turn = units.angle === 'angle' ? 0.1 * DEGREE : 0.002
  const off = seenFrom(target, tool).map(Math.abs)
  return (
    off.every((value, i) => value <= (i < 3 ? place : turn)) || off.every((value) => value <= SPOT)
  )
}

/** Half of the last digit that is shown: closer than this, nobody sees a difference. */
function unseen(quantity: Quantity, units: Units) {
  const { toSi, digits = 2 } = quantity(units)
  return toSi(0.501 / 10 ** digits)
}

/** The arm stands at what was typed, to the last digit that its fields show. */
export const showsJoints = (now: readonly number[], typed: Joints, units: Units) =>
  arraysAlmostEqual(now, typed, unseen(angle, units))
export const showsPose = (tool: Pose, typed: Pose, units: Units) =>
  seenFrom(typed, tool).every((off, i) => Math.abs(off) <= unseen(i < 3 ? length : poseTurn, units))

/** For an external axis that was sent to a position alone. */
export const isAxisAt = (position: number | undefined, target: number) =>
  position !== undefined && Math.abs(position - target) <= SPOT
