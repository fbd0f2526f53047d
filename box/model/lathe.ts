import { cross, plus, times, type Vector } from '@/shared/geometry/frame'
import type { Mesh } from './skin'

const SIDES = 24

/** Turns an outline of radius and height about an axis, from below upwards. A radius of 0 closes it. */
export function lathe(
  place: Vector,
  axis: Vector,
  outline: [radius: number, height: number][],
): Mesh {
  const side = [axis[1], axis[2], axis[0]] // any direction across, for an axis of the frame
  const front = cross(axis, side)
  const points = outline.flatMap(([radius, height]) =>
    Array.from({ length: SIDES }, (_, i) => {
      const angle = (2 * Math.PI * i) / SIDES
      const round = plus(times(side, Math.cos(angle)), times(front, Math.sin(angle)))
      return plus(place, plus(times(round, radius), times(axis, height)))
    }),
  )
  const faces = outline.slice(1).flatMap((_, ring) =>
    Array.from({ length: SIDES }, (_, i) => {
      const next = (i + 1) % SIDES
      const [a, b, c, d] = [i, next, SIDES + next, SIDES + i].map((point) => ring * SIDES + point)
      return [
        [a, b, c],
        [a, c, d],
      ]
    }).flat(),
  )
  return { points, faces }
}
