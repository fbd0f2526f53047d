import { spiral, wave, type Point } from '@/nodes/assembly/patterns'
import { clamp } from '@/shared/formats/numbers'
import {
  cross,
  dot,
  frameOf,
  lengthOf,
  minus,
  plus,
  times,
  transposed,
} from '@/shared/geometry/frame'
import type { Box } from '../../box'
import { failure } from '../../controller/failure'
import { driftOf, type Scales } from './compliance'
import { isInHole } from './plate'
import type { Limit, Process } from './process'

const SPEED = 0.015 // m/s at a factor of 1
const FASTEST_PRESS = 0.15 // m/s
const LEAST_SLOPE = 0.3 // of a direction that leads to the plate

/** The tool's axis that lies in the plane and the one that stands on it, by the plane's number. */
const PLANES: Record<number, [first: number, normal: number]> = { 1: [0, 2], 2: [0, 1], 3: [1, 0] }

export interface SearchSettings extends Scales {
  plane: number
  /** `turn`: the sense of a spiral, the heading of a wave. */
  pattern: { isWave: boolean; size: number; count: number; turn: number }
  force: number
  speedFactor: number
}

/** Nothing beyond its end. */
function pointOn(points: Point[], distance: number) {
  for (const [i, to] of points.slice(1).entries()) {
    const stroke = minus(to, points[i])
    const length = lengthOf(stroke)
    if (distance < length) return plus(points[i], times(stroke, distance / length))
    distance -= length
  }
}

/** Presses on the plate and traces the pattern in a plane of the tool. With a time-out it then waits for that. */
export function holeSearch(box: Box, settings: SearchSettings, limits: Limit[]): Process {
  const { arm } = box
  const { plane, pattern, force, speedFactor } = settings
  const points = (pattern.isWave ? wave : spiral)(pattern.size, pattern.count, pattern.turn)
  if (!PLANES[plane] || !(speedFactor > 0)) throw failure('This hole search has no plane or speed')

  const axes = transposed(frameOf(arm.pose).rotation)
  const [first, normal] = PLANES[plane].map((axis) => axes[axis])
  const down = times(normal, normal[2] > 0 ? -1 : 1)
  const second = cross(first, down) // so that the sense is the one seen from above
  const canPress = down[2] < -LEAST_SLOPE && box.plate.height !== null
  let isTracing = !canPress
  let traced = 0

  return {
    tool: arm.tcpOffset,
    next({ now, place, felt, seconds }) {
      if (isInHole(box, place)) return 'done'
      const lacking = canPress ? force + dot(felt, down) : 0
      const { fraction } = arm.motion
      isTracing ||= Math.abs(lacking) <= force / 10
      if (isTracing) traced += SPEED * speedFactor * fraction * seconds

      const point = pointOn(points, traced)
      if (!point && !limits.some(({ time }) => time)) return failure('No hole was found')
      const [x, y] = point ?? points.at(-1)!
      const fastest = FASTEST_PRESS * fraction
      const speed = clamp(driftOf(settings, 2, lacking), -fastest, fastest)
      const pressed = times(down, dot(down, now) + speed * seconds)
      return [...[times(first, x), times(second, y), pressed].reduce(plus), 0, 0, 0]
    },
  }
}
