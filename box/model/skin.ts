import { dot, minus, plus, times, type Vector } from '@/shared/geometry/frame'
import type { Solid } from './solid'

/** Triangles by their corners' places in the list of points. */
export interface Mesh {
  points: Vector[]
  faces: number[][]
}

/** The surface of a solid: a net with one knot in each cell of a grid that the surface crosses. */
export function skin(solid: Solid, cell: number): Mesh {
  const low = solid.low.map((value) => value - 2 * cell)
  const size = minus(solid.high, low).map((length) => Math.ceil(length / cell) + 3)
  const strides = [1, size[0], size[0] * size[1]]
  const cornerAt = (corner: number) =>
    plus(
      low,
      times(
        strides.map((stride, i) => Math.floor(corner / stride) % size[i]),
        cell,
      ),
    )
  const isInside: boolean[] = []
  while (isInside.length < size[0] * size[1] * size[2]) {
    const distance = solid.distance(cornerAt(isInside.length))
    const left = size[0] - (isInside.length % size[0])
    // No surface is nearer than that: the next corners of the row lie on the same side.
    const same = Math.min(left, 1 + Math.floor(Math.abs(distance) / cell))
    for (let i = 0; i < same; i++) isInside.push(distance < 0)
  }

  const points: Vector[] = []
  const knots = new Map<number, number>()
  const knotIn = (corner: number) => {
    const middle = plus(cornerAt(corner), [cell / 2, cell / 2, cell / 2])
    if (!knots.has(corner)) knots.set(corner, points.push(settle(solid, middle)) - 1)
    return knots.get(corner)!
  }

  // An edge of the grid that the surface crosses lies between four cells: their knots make two triangles.
  const faces: number[][] = []
  for (let corner = 0; corner < isInside.length; corner++) {
    const inside = isInside[corner]
    for (let axis = 0; axis < 3; axis++) {
      if ((isInside[corner + strides[axis]] ?? inside) === inside) continue
      const [b, c] = [strides[(axis + 1) % 3], strides[(axis + 2) % 3]]
      const [p, q, r, s] = [corner, corner - b, corner - b - c, corner - c].map(knotIn)
      faces.push(...(inside ? [[p, q, r], [p, r, s]] : [[p, r, q], [p, s, r]])) // prettier-ignore
    }
  }
  return { points, faces }
}

const NUDGE = 0.1 // mm

/** Moves a point along the slope of the distance onto the surface. */
function settle(solid: Solid, point: Vector) {
  for (let i = 0; i < 3; i++) {
    const distance = solid.distance(point)
    const slope = [0, 1, 2].map(
      (axis) => (solid.distance(point.with(axis, point[axis] + NUDGE)) - distance) / NUDGE,
    )
    point = minus(point, times(slope, distance / dot(slope, slope)))
  }
  return point
}
