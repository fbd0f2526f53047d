import { composed, cross, frameOf, minus, plus, times, transposed } from '@/shared/geometry/frame'
import { pose_inverse, pose_trans } from '@/shared/geometry/pose'
import type { Pose } from '@/shared/wire/robot'
import type { Wrench } from '@/shared/wire/tool-io'
import { isSixNumbers } from '../../controller/arm'
import { leastSquares } from '../../controller/least-squares'
import type { Load } from '../../controller/sensors'
import { gravityIn, weightOf } from './sensor'

/** Readings with the poses of the tool centre point, and where that and the sensor sit on the flange. */
export interface Measurement {
  forces: Wrench[]
  poses: Pose[]
  tool: Pose
  mount: Pose
}

const AXES = [
  [1, 0, 0],
  [0, 1, 0],
  [0, 0, 1],
]
const WEIGHTLESS = 0.02 // kg: the centre of less is lost in the noise

/** As the sensor felt it at each reading. Nothing when readings and poses don't belong together. */
function gravities({ forces, poses, tool, mount }: Measurement) {
  if (!poses.length || forces.length !== poses.length) return undefined
  if (![...forces, ...poses].every(isSixNumbers)) return undefined
  const toSensor = pose_trans(pose_inverse(tool), mount)
  return poses.map((pose) => gravityIn(frameOf(pose_trans(pose, toSensor))))
}

/** force = offset + mass · g, and torque = offset + (mass · lever) × g. Nothing when the poses are too much alike. */
export function findLoadAndOffsets(measurement: Measurement) {
  const pulls = gravities(measurement)
  if (!pulls) return undefined
  const { forces, mount } = measurement
  const force = leastSquares(
    pulls.flatMap((g) => AXES.map((axis, i) => [...axis, g[i]])),
    forces.flatMap((reading) => reading.slice(0, 3)),
  )
  const torque = leastSquares(
    pulls.flatMap((g) => {
      const turns = transposed(AXES.map((axis) => cross(axis, g)))
      return AXES.map((axis, i) => [...axis, ...turns[i]])
    }),
    forces.flatMap((reading) => reading.slice(3)),
  )
  if (!force || !torque) return undefined

  const mass = Math.max(0, force[3])
  const lever = frameOf([...times(torque.slice(3), 1 / mass), 0, 0, 0])
  const cog = mass < WEIGHTLESS ? [0, 0, 0] : [...composed(frameOf(mount), lever).place]
  return { offsets: [...force.slice(0, 3), ...torque.slice(0, 3)], mass, cog }
}

/** With the load known, the least squares are at the mean of what the readings hold besides its weight. */
export function findOffsets(measurement: Measurement, load: Load) {
  const pulls = gravities(measurement)
  if (!pulls || load.cog.length !== 3) return undefined
  const { forces, mount } = measurement
  const rests = pulls.map((g, i) => minus(forces[i], weightOf(load, mount, g)))
  return times(rests.reduce(plus), 1 / rests.length)
}
