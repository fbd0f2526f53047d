import { clamp } from '@/shared/formats/numbers'

// The paths of a hole search, in its plane and from where it begins. The box traces them and the form draws them.

export type Point = readonly [x: number, y: number]

const POINTS_A_TURN = 36

/** A file may hold any number. */
const shapes = (count: number) => clamp(Math.round(count), 1, 10)

/** `sense`: 1 counter-clockwise, -1 clockwise. */
export function spiral(radius: number, turns: number, sense: number): Point[] {
  const count = shapes(turns) * POINTS_A_TURN
  return Array.from({ length: count + 1 }, (_, i) => {
    const [distance, angle] = [(radius * i) / count, (sense * 2 * Math.PI * i) / POINTS_A_TURN]
    return [distance * Math.cos(angle), distance * Math.sin(angle)]
  })
}

/** As many Zs as `wanted`, over a square around the start. `heading`: of their strokes, in rad. */
export function wave(side: number, wanted: number, heading: number): Point[] {
  const count = shapes(wanted)
  const corners = Array.from({ length: 2 * count + 2 }, (_, i): Point => {
    const [x, y] = [((i % 2) - 0.5) * side, (0.5 - Math.floor(i / 2) / count) * side]
    const [cos, sin] = [Math.cos(heading), Math.sin(heading)]
    return [x * cos - y * sin, x * sin + y * cos]
  })
  return [[0, 0], ...corners]
}
