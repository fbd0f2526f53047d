import { anglesOf, cross, lengthOf, times, transposed, type Vector } from '@/shared/geometry/frame'
import type { Pose } from '@/shared/wire/robot'

/** The frame in which an operator sees the arm: x comes towards him, z goes up. `eye` is on the level of the base. */
export function viewFrame(eye: Vector, up: Vector): Pose {
  const x = times(eye, 1 / lengthOf(eye))
  return [0, 0, 0, ...anglesOf(transposed([x, cross(up, x), up]))]
}

/** The frame as long as nobody has led the eye round the arm: from the front, or beside an arm that points there. */
export function frontFrame(up: Vector) {
  const eye = cross(up, cross([1, 0, 0], up))
  return viewFrame(lengthOf(eye) > 0.001 ? eye : [0, -up[0], 0], up)
}
