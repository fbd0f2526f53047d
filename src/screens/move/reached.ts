import { DEGREE } from '@/shared/formats/numbers'
import { seenFrom } from '@/shared/geometry/move-frame'
import { length, type Units } from '@/shared/formats/units'
import type { Pose } from '@/shared/wire/robot'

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

/** For an external axis that was sent to a position alone. */
export const isAxisAt = (position: number | undefined, target: number) =>
  position !== undefined && Math.abs(position - target) <= SPOT
