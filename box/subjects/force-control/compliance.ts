import { clamp } from '@/shared/formats/numbers'
import {
  dot,
  minus,
  plus,
  product,
  times,
  transposed,
  turnOf,
  type Vector,
} from '@/shared/geometry/frame'
import type { Box } from '../../box'
import type { Offset } from '../../controller/arm-offsets'
import { axesOf } from '../ways/targets'
import { leavePlate, touchPlate } from './plate'

/** Six numbers each, from 0 to 1. They only say how fast the force settles. */
export interface Scales {
  stiffness: Vector
  damping: Vector
  environment: Vector
}

/** The lists have X, Y, Z, RX, RY and RZ of the feature. In N, N·m, m/s and rad/s. */
export interface ForceSettings extends Scales {
  feature: string
  compliance: boolean[]
  wrench: Vector
  speedLimit: Vector
}

// The speed for each N or N·m that is lacking. With more, one step would press the spring too far.
const YIELD = { along: 0.005, about: 0.2 }

const share = (scale: number) => clamp(scale || 0, 0, 1)

/** How fast the tool gives way on an axis, for a force that is lacking. */
export function driftOf(
  { stiffness, damping, environment }: Scales,
  axis: number,
  lacking: number,
) {
  const slowness = share(damping[axis]) + (share(stiffness[axis]) + share(environment[axis])) / 2
  return ((axis < 3 ? YIELD.along : YIELD.about) * lacking) / (1 + slowness)
}

/** On the compliant axes the tool drifts until the plate gives the force, wherever the way leads on them. */
export function forceOffset(box: Box, settings: ForceSettings): Offset {
  const { arm } = box
  const { feature, compliance, wrench, speedLimit } = settings
  const axes = transposed(axesOf(box, feature, arm.pose))

  /** `apart`: from the way to the tool. `first`: 0 for the shift, 3 for the turn. */
  function compliantPart(first: number, apart: Vector, felt: Vector, seconds: number) {
    const parts = axes.map((unit, place) => {
      const axis = first + place
      if (!compliance[axis]) return times(unit, 0)
      const fastest = Math.max(0, speedLimit[axis] || 0) * arm.motion.fraction
      const wanted = driftOf(settings, axis, (wrench[axis] || 0) + dot(felt, unit))
      const speed = clamp(wanted, -fastest, fastest)
      return times(unit, dot(apart, unit) + speed * seconds)
    })
    return parts.reduce(plus)
  }

  return {
    tool: arm.tcpOffset,
    next({ here, onWay, seconds }) {
      const turn = turnOf(product(here.rotation, transposed(onWay.rotation)))
      return [
        ...compliantPart(0, minus(here.place, onWay.place), touchPlate(box, arm.pose), seconds),
        ...compliantPart(3, turn, [0, 0, 0], seconds),
      ]
    },
    ended: () => leavePlate(box),
  }
}
