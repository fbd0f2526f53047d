import {
  composed,
  frameOf,
  inverted,
  minus,
  plus,
  pointIn,
  times,
  type Frame,
  type Vector,
} from '@/shared/geometry/frame'
import type { Pose } from '@/shared/wire/robot'

// The truth, which a calibration and a seek have to find. In m and rad.

/** On the flange. With the tool straight down its plane lies across the base's Y, 60 mm further along that. */
export const SENSOR: Pose = [0.003, -0.06, -0.1, 0.02, -0.03, -1.55]

/** The corners of the workpiece's joint, in the base: along Y, then along X. */
export const JOINT: Vector[] = [
  [0.45, -0.2, 0.2],
  [0.45, 0.15, 0.2],
  [0.62, 0.15, 0.2],
]

const VIEW = { halfWidth: 0.05, nearest: 0.03, farthest: 0.3 }

/** Where the sensor's plane, that of its Y and Z, cuts the joint; in the sensor. Of two places the nearer counts. */
export function cutOfJoint(flange: Frame, shift: Vector) {
  const toSensor = inverted(composed(flange, frameOf(SENSOR)))
  const corners = JOINT.map((corner) => pointIn(toSensor, plus(corner, shift)))
  const cuts = corners.slice(1).flatMap((to, index) => {
    const from = corners[index]
    const share = from[0] / (from[0] - to[0])
    return share >= 0 && share <= 1 ? [plus(from, times(minus(to, from), share))] : []
  })
  return cuts
    .filter(([, y, z]) => Math.abs(y) <= VIEW.halfWidth && z >= VIEW.nearest && z <= VIEW.farthest)
    .toSorted((a, b) => a[2] - b[2])
    .at(0)
}
