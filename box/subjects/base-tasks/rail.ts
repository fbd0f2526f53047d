import { distanceBetween, headingOf } from '@/plugins/mobile-base/curves'
import type { MapPoint } from '@/shared/wire/mobile-base'
import type { Box } from '../../box'
import { failure } from '../../controller/failure'
import type { ScriptFunctions } from '../../subject'
import { RAIL } from '../mobile-base/hall'
import { nearestOnSegment, wrapped } from '../mobile-base/plane'
import { USUAL } from './trips'

const FINDS_RAIL = 0.5 // m
const ASKEW = 0.2 // rad by which it may stand across the rail and still follow it
const PASSED = 0.05 // m: a fruit that is no further ahead has had its stop
const ALIGNING_SPEED = 0.1 // m/s

const HEADING = headingOf(RAIL.start, RAIL.end)
const onRail = (point: MapPoint) => nearestOnSegment(point, [RAIL.start, RAIL.end])

export function rail({ base, vehicle, orchard }: Box): ScriptFunctions {
  function placeOnRail() {
    const place = onRail(vehicle.truePose)
    if (distanceBetween(place, vehicle.truePose) > FINDS_RAIL)
      throw failure('There is no rail here')
    return place
  }

  /** The base feels the rail where it really is, and steers by where it believes to be. */
  function believed({ x, y }: MapPoint) {
    const { pose, truePose } = vehicle
    const turn = pose.yaw - truePose.yaw
    const [dx, dy] = [x - truePose.x, y - truePose.y]
    return {
      x: pose.x + dx * Math.cos(turn) - dy * Math.sin(turn),
      y: pose.y + dx * Math.sin(turn) + dy * Math.cos(turn),
    }
  }

  return {
    async alignWithRail() {
      const points = [believed(placeOnRail())]
      const finalYaw = wrapped(HEADING + vehicle.pose.yaw - vehicle.truePose.yaw)
      await base.drive(this, '', { ...USUAL, speed: ALIGNING_SPEED, points, finalYaw })
    },

    /** Backward below 0. It stops beside the first fruit that hangs within `reach` of the rail, and gives true then. */
    async followRail(speed: number, reach?: number) {
      if (!speed) throw failure('A speed of the mobile base is 0')
      const here = placeOnRail()
      const askew = vehicle.truePose.yaw - HEADING
      if (Math.abs(Math.sin(askew)) > ASKEW) throw failure('The base is not aligned with the rail')

      const end = Math.cos(askew) * speed > 0 ? RAIL.end : RAIL.start
      const toEnd = (point: MapPoint) => distanceBetween(point, end)
      const [beside] = orchard.fruit
        .filter((fruit) => !!reach && distanceBetween(fruit, onRail(fruit)) <= reach)
        .map(onRail)
        .filter((stop) => toEnd(stop) < toEnd(here) - PASSED)
        .sort((a, b) => toEnd(b) - toEnd(a))

      const points = [believed(beside ?? end)]
      await base.drive(this, '', {
        ...USUAL,
        speed: Math.abs(speed),
        isBackward: speed < 0,
        points,
      })
      return !!beside && !this.signal.aborted
    },
  }
}
