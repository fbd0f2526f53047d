import { clamp } from '@/shared/formats/numbers'
import { lengthOf, minus, times, type Vector } from '@/shared/geometry/frame'

/** A body in mm. */
export interface Solid {
  /** Of any point from the surface: negative inside. */
  distance(point: Vector): number
  low: Vector
  high: Vector
}

/** From one point to another, with flat ends and soft edges; it can taper. */
export function rod(
  from: Vector,
  to: Vector,
  radius: number,
  endRadius = radius,
  edge = 12,
): Solid {
  const length = lengthOf(minus(to, from))
  const axis = times(minus(to, from), 1 / length)
  const widest = Math.max(radius, endRadius)
  return {
    low: from.map((value, i) => Math.min(value, to[i]) - widest),
    high: from.map((value, i) => Math.max(value, to[i]) + widest),
    distance(point) {
      const [x, y, z] = [point[0] - from[0], point[1] - from[1], point[2] - from[2]]
      const ahead = x * axis[0] + y * axis[1] + z * axis[2]
      const share = clamp(ahead / length, 0, 1)
      const aside = Math.sqrt(Math.max(0, x * x + y * y + z * z - ahead * ahead))
      const beside = aside - (radius + (endRadius - radius) * share) + edge
      const beyond = Math.abs(ahead - length / 2) - length / 2 + edge
      const outside = Math.hypot(Math.max(beside, 0), Math.max(beyond, 0))
      return outside + Math.min(Math.max(beside, beyond), 0) - edge
    },
  }
}

/** Several bodies as one casting, with a fillet where they meet. */
export const cast = (fillet: number, ...solids: Solid[]): Solid => ({
  low: [0, 1, 2].map((axis) => Math.min(...solids.map(({ low }) => low[axis]))),
  high: [0, 1, 2].map((axis) => Math.max(...solids.map(({ high }) => high[axis]))),
  distance: (point) =>
    solids.reduce((nearest, solid) => {
      const distance = solid.distance(point)
      const overlap = Math.max(fillet - Math.abs(nearest - distance), 0)
      return Math.min(nearest, distance) - (overlap * overlap) / (4 * fillet)
    }, Infinity),
})
