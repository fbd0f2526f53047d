import {
  composed,
  cross,
  frameOf,
  inverted,
  lengthOf,
  minus,
  plus,
  pointIn,
  poseOf,
  times,
  transposed,
  unit,
  type Vector,
} from '@/shared/geometry/frame'
import type { LaserCalibrationPoint } from '@/shared/wire/line-laser'
import type { Pose } from '@/shared/wire/robot'
import { leastSquares } from '../../../controller/least-squares'
import { JOINT, SENSOR } from './workpiece'

export const POINTS = 5

const LEAST_SPREAD = 0.01 // of the sightings across their line, against that along it

const meanOf = (all: Vector[]) => times(all.reduce(plus), 1 / all.length)

/**
 * The sensor as seen from the flange. The tip has touched a point, and the sensor has seen that from four poses of the
 * flange. Nothing when those sightings lie in one line.
 */
export function fitSensor([touched, ...sightings]: LaserCalibrationPoint[]) {
  const point = touched.pose.slice(0, 3)
  const onFlange = sightings.map(({ pose }) => pointIn(inverted(frameOf(pose)), point))
  const seen = sightings.map(({ offset }) => offset.slice(0, 3))
  const [middleOnFlange, middleSeen] = [meanOf(onFlange), meanOf(seen)]

  // Each coordinate on the flange is a sum of the Y and Z that the sensor has seen.
  const rows = seen.map((one) => minus(one, middleSeen).slice(1))
  const fits = transposed(onFlange.map((one) => minus(one, middleOnFlange))).flatMap((values) => {
    const fit = leastSquares(rows, values, LEAST_SPREAD)
    return fit ? [fit] : []
  })
  if (!fits.length) return undefined
  const [y, z] = transposed(fits)
  if (!(lengthOf(cross(y, z)) > LEAST_SPREAD)) return undefined

  const x = unit(cross(y, z))
  const rotation = transposed([x, cross(unit(z), x), unit(z)])
  const place = minus(middleOnFlange, pointIn({ rotation, place: [0, 0, 0] }, middleSeen))
  const misses = seen.flatMap((one, i) => minus(pointIn({ rotation, place }, one), onFlange[i]))
  return { result: poseOf({ rotation, place }), error: lengthOf(misses) / Math.sqrt(seen.length) }
}

/** Where the sensor is to see the point. */
const GOOD_SIGHTINGS = [
  [0, -0.02, 0.13],
  [0, 0.02, 0.13],
  [0, 0.02, 0.19],
  [0, -0.02, 0.19],
]

/** Of the TCP, for the point with this id. */
export function goodPose(id: number, tool: Pose, shift: Vector): Pose {
  const point = plus(meanOf(JOINT.slice(0, 2)), shift)
  const down = [Math.PI, 0, 0]
  if (id === 1) return [...point, ...down]
  const flange = frameOf([0, 0, 0, ...down])
  const seen = pointIn(composed(flange, frameOf(SENSOR)), GOOD_SIGHTINGS[id - 2])
  return poseOf(composed({ ...flange, place: minus(point, seen) }, frameOf(tool)))
}
