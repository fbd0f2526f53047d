import { clamp } from '@/shared/formats/numbers'
import {
  cross,
  lengthOf,
  plus,
  rotated,
  rotationAbout,
  times,
  unit,
  type Vector,
} from '@/shared/geometry/frame'
import type { TravelValues, WeaveValues } from '@/shared/wire/welding-crafts'

const NONE = [0, 0, 0]
const FADE = 0.001 // m before the end of a bead, from which on the torch returns to the middle

const zigzag = (angle: number) => Math.asin(Math.sin(angle)) / (Math.PI / 2)

/** By the number of the weave: across the seam and along it, as shares of the amplitude. */
const SHAPES: Record<number, (angle: number) => [across: number, along: number]> = {
  1: (angle) => [Math.sin(angle), 0],
  2: (angle) => [Math.sin(angle), 1 - Math.cos(angle)],
  3: (angle) => [Math.sin(angle), -(Math.sin(angle) ** 2) / 2],
  4: (angle) => [zigzag(angle), 0],
  5: (angle) => [zigzag(angle), Math.abs(zigzag(angle))],
}

type Values = WeaveValues & TravelValues

/** The share of its swing after so many s. It dwells at each side, while the travel goes on. */
function phaseAt(seconds: number, values: Values) {
  const { frequency, standing_time: both, hold_distance, welding_speed, direction } = values
  const dwells = [values.left_standing_time, values.right_standing_time].map(
    (own) => (both >= 0 ? both : own) + hold_distance / welding_speed,
  )
  const [first, second] = direction ? dwells.toReversed() : dwells
  const swing = 1 / frequency
  const time = seconds % (swing + first + second)
  const dwelt = (from: number, dwell: number) => clamp(time - from, 0, dwell)
  return (time - dwelt(swing / 4, first) - dwelt(0.75 * swing + first, second)) / swing
}

interface Place {
  /** Of the bead, in m. */
  gone: number
  left: number
  heading: Vector
  /** The torch points along it. */
  axis: Vector
}

/** How far the weave takes the tip from the seam. It follows the distance, so that a pause or the slider don't shift it. */
export function weaveAt({ gone, left, heading, axis }: Place, values: Values): Vector {
  const shape = SHAPES[values.weave]
  const side = cross(heading, axis)
  if (!shape || !(values.frequency > 0) || lengthOf(side) < 1e-9) return NONE
  const [across, along] = shape(2 * Math.PI * phaseAt(gone / values.welding_speed, values))
  const tilted = rotated(rotationAbout(times(unit(heading), values.angle)), unit(side))
  const shift = plus(
    times(tilted, values.direction ? -across : across),
    times(unit(heading), along),
  )
  return times(shift, values.amplitude * Math.min(1, left / FADE))
}
