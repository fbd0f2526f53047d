import { cross, lengthOf, minus, poseOf, times, transposed } from '@/shared/geometry/frame'
import { armPostures, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pointsOf } from '@/shared/robot/features'
import type { Feature } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'

const APART = 1e-4 // m: points that are nearer to each other, or to a line, give no direction

export const untaught = (id: string, name: string): Feature => ({
  id,
  name,
  type: 'Point',
  hasDefined: false,
  pose: NO_OFFSET,
  tcpOffset: NO_OFFSET,
})

const taught = (id: string, name: string, pose: Pose): Feature => ({
  ...untaught(id, name),
  hasDefined: true,
  pose,
})

/** From the first point, X leads to the second. A plane's third lies towards Y; a line's Z points as far up as it can. */
function frameThrough([origin, second, third]: Pose[]) {
  const way = minus(second, origin)
  if (lengthOf(way) < APART) return undefined
  const x = times(way, 1 / lengthOf(way))
  const level = cross([0, 0, 1], x)
  const aside = third ? minus(third, origin) : lengthOf(level) < APART ? [0, 1, 0] : level
  const normal = cross(x, aside)
  if (lengthOf(normal) < APART) return undefined
  const z = times(normal, 1 / lengthOf(normal))
  return poseOf({ place: origin, rotation: transposed([x, cross(z, x), z]) })
}

/** A line of two points or a plane of three, with the frame that they give. */
export function madeOf(id: string, name: string, points: Feature[]): Feature {
  const [point1, point2, point3] = points
  const pose =
    points.every(({ hasDefined }) => hasDefined) &&
    frameThrough(points.map((point) => point.pose.slice(0, 3)))
  const frame = pose ? taught(id, name, pose) : untaught(id, name)
  return { ...frame, point1, point2, ...(point3 ? { type: 'Plane', point3 } : { type: 'Line' }) }
}

/** Changes the feature of that name, or the point of that name in a line or plane. */
export const changed = (features: Feature[], name: string, change: Partial<Feature>) =>
  features.map((feature) => {
    if (feature.name === name) return { ...feature, ...change }
    const points = pointsOf(feature)
    if (!points.some((point) => point.name === name)) return feature
    const now = points.map((point) => (point.name === name ? { ...point, ...change } : point))
    return madeOf(feature.id, feature.name, now)
  })

/** Touched from above. */
function rampPoint(number: number, ...place: number[]) {
  const pose = [...place, Math.PI, 0, Math.PI / 2]
  const joint = armPostures(NO_OFFSET, pose).find(([, , elbow]) => elbow > 0)
  return { ...taught(`ramp-${number}`, `Ramp_${number}`, pose), joint }
}

export const BASE: Feature = { ...taught('base', 'Base', NO_OFFSET), type: 'Base' }
export const TABLE = taught('table', 'Table', [0.45, -0.2, 0, 0, 0, Math.PI / 2])
/** Recorded where the marker of a fresh box lies. */
export const MARKER = taught('marker', 'Marker', [0.52, 0.52, 0, 0, 0, 0])

export const factoryFeatures = [
  BASE,
  { ...taught('tool', 'Tool', NO_OFFSET), type: 'Tool' },
  TABLE,
  madeOf('rail', 'Rail', [
    taught('rail-1', 'Rail_1', NO_OFFSET),
    taught('rail-2', 'Rail_2', [0.5, 0, 0, 0, 0, 0]),
  ]),
  madeOf('ramp', 'Ramp', [
    rampPoint(1, 0.4, 0.1, 0.1),
    rampPoint(2, 0.6, 0.1, 0.1),
    rampPoint(3, 0.4, 0.3, 0.15),
  ]),
  MARKER,
  untaught('spare', 'Spare'),
]
