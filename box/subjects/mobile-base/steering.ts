import { distanceBetween, headingOf, lengthOfWay } from '@/plugins/mobile-base/curves'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { within, wrapped } from './plane'
import { STANDING, type Vehicle } from './vehicle'

/** A way for the base, on its map. */
export interface Way {
  /** From where it stands it goes straight to the first, and on through the others. None: it only turns. */
  points: MapPoint[]
  /** m/s and rad/s, both above 0. */
  speed: number
  turnSpeed: number
  /** With its rear ahead. */
  isBackward?: boolean
  /** The heading to which the base turns at the end. */
  finalYaw?: number
}

/** One moment of a task. True: the task is done. */
export type Step = (seconds: number) => boolean

const PASSED = 0.04 // m from a point on the way
const ARRIVED = 0.002 // m from the last one
const GENTLE_BRAKING = 0.8 // m/s²
const TURN_ON_THE_SPOT = 0.3 // rad off the way, from which it doesn't go forward
const LOOK_AHEAD = 40 // points: further ones don't slow it yet

/** The steps that take the base along a way, also after it was jogged off it. */
export function steer(vehicle: Vehicle, way: Way): Step {
  const points = [...way.points]
  const sign = way.isBackward ? -1 : 1
  const turnBy = (angle: number, seconds: number) => within(angle / seconds, way.turnSpeed)

  return (seconds) => {
    const { pose } = vehicle
    const isReached = () => distanceBetween(pose, points[0]) < (points[1] ? PASSED : ARRIVED)
    while (points.length && isReached()) points.shift()

    if (points.length) {
      const off = wrapped(headingOf(pose, points[0]) + (way.isBackward ? Math.PI : 0) - pose.yaw)
      const rest = lengthOfWay([pose, ...points.slice(0, LOOK_AHEAD)])
      const toEnd = points[LOOK_AHEAD] ? Infinity : Math.sqrt(2 * GENTLE_BRAKING * rest)
      const share = Math.max(0, 1 - Math.abs(off) / TURN_ON_THE_SPOT)
      const v = sign * share * Math.min(way.speed, toEnd, rest / seconds)
      vehicle.roll(seconds, { v, w: turnBy(off, seconds) }, share && off)
      return false
    }
    const off = wrapped((way.finalYaw ?? pose.yaw) - pose.yaw)
    vehicle.roll(seconds, Math.abs(off) < 1e-6 ? STANDING : { v: 0, w: turnBy(off, seconds) })
    return vehicle.isStanding
  }
}
