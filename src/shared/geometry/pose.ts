import { clamp, DEGREE } from '../formats/numbers'
import {
  anglesOf,
  composed,
  cross,
  dot,
  frameOf,
  inverted,
  lengthOf,
  minus,
  plus,
  poseOf,
  rotated,
  rotationAbout,
  rotationOf,
  times,
  transposed,
  turnOf,
  type Vector,
} from './frame'
import type { Pose } from '../wire/robot'

/** The pose `b`, given in the frame `a`, as the parent of `a` sees it. */
export const pose_trans = (a: Pose, b: Pose): Pose => poseOf(composed(frameOf(a), frameOf(b)))

export const pose_inverse = (pose: Pose): Pose => poseOf(inverted(frameOf(pose)))

/** Place by place and angle by angle. */
export const pose_sub = (a: Pose, b: Pose): Pose => minus(a, b)

/** The angle by which one orientation is turned from the other. */
export function poseAngleDistance(a: Pose, b: Pose) {
  const [from, to] = [frameOf(a).rotation, frameOf(b).rotation]
  const trace = from.reduce((sum, row, place) => sum + dot(row, to[place]), 0)
  return Math.acos(clamp((trace - 1) / 2, -1, 1))
}

/** The angle between the x (0), y (1) or z axis (2) of one orientation and that of the other. */
export function pose_axis_angle(a: Pose, b: Pose, axis: number) {
  const [from, to] = [a, b].map((pose) => transposed(frameOf(pose).rotation)[axis])
  return Math.atan2(lengthOf(cross(from, to)), dot(from, to))
}

const toVector = (angles: Vector) => turnOf(rotationOf(angles))
const toAngles = (vector: Vector) => anglesOf(rotationAbout(vector))
const ORIENTATION_MODES = {
  1: toVector,
  2: (angles: Vector) => times(toVector(angles), 1 / DEGREE),
  3: (angles: Vector) => times(angles, 1 / DEGREE),
  4: toAngles,
  5: (vector: Vector) => toAngles(times(vector, DEGREE)),
  6: (angles: Vector) => times(angles, DEGREE),
}
export type OrientationMode = keyof typeof ORIENTATION_MODES

/** A pose's angles as a rotation vector in rad (1) or degrees (2), or in degrees (3); 4 to 6 are the ways back. */
export const unit_trans = (a: number, b: number, c: number, mode: OrientationMode) => [
  ...ORIENTATION_MODES[mode]([a, b, c]),
]

/** Two poses are alike if only rounding tells them apart. */
export const isSamePose = (a: Pose, b: Pose) =>
  pose_trans(pose_inverse(a), b).every((value) => Math.abs(value) < 1e-9)

/** A frame whose x-y plane is the given plane; `inverse` turns its z axis round. */
export function getPlanePose(
  normal: Vector,
  distance: number,
  displacement: number,
  inverse: boolean,
): Pose {
  const length = lengthOf(normal)
  if (!(length > 0)) throw new Error('A plane needs a normal')
  const upright = times(normal, 1 / length)
  const z = inverse ? times(upright, -1) : upright
  const across = Math.abs(z[1]) < 0.9 ? cross([0, 1, 0], z) : cross(z, [0, 0, 1])
  const x = times(across, 1 / lengthOf(across))
  return [...times(upright, distance + displacement), ...anglesOf(transposed([x, cross(z, x), z]))]
}

/** Points of a straight move, `step` m apart, without the parts that are blended away. */
export function pathMovel(
  start: Pose,
  startRadius: number,
  end: Pose,
  endRadius: number,
  step: number,
): Vector[] {
  const way = minus(end.slice(0, 3), start.slice(0, 3))
  const length = lengthOf(way)
  return distances(startRadius, length - endRadius, step).map((distance) =>
    plus(start.slice(0, 3), times(way, distance / length)),
  )
}

/** Points of a move on the arc through three poses. */
export function pathMovec(
  start: Pose,
  startRadius: number,
  via: Pose,
  end: Pose,
  endRadius: number,
  step: number,
): Vector[] {
  const arc = arcThrough(start, via, end)
  if (!arc) {
    return [
      ...pathMovel(start, startRadius, via, 0, step),
      ...pathMovel(via, 0, end, endRadius, step),
    ]
  }
  return distances(startRadius, arc.angle * arc.radius - endRadius, step).map((distance) =>
    arc.at(distance / arc.radius),
  )
}

/** The pose half-way on the arc that leads from the third pose back to the first. */
export function circleFourthPoint(start: Pose, via: Pose, end: Pose): Pose {
  const arc = arcThrough(start, via, end)
  return arc ? [...arc.at((arc.angle + 2 * Math.PI) / 2), ...end.slice(3, 6)] : end
}

function distances(from: number, to: number, step: number) {
  if (!(to > from)) return []
  const count = Math.ceil((to - from) / step)
  return Array.from({ length: count + 1 }, (_, i) => from + ((to - from) * i) / count)
}

/** Points in line have no arc. */
export function arcThrough(start: Pose, via: Pose, end: Pose) {
  const [a, b, c] = [start, via, end].map((pose) => pose.slice(0, 3))
  const [toVia, toEnd] = [minus(b, a), minus(c, a)]
  const normal = cross(toVia, toEnd)
  const area = dot(normal, normal)
  if (area < 1e-12) return undefined
  const toCentre = times(
    plus(
      times(cross(normal, toVia), dot(toEnd, toEnd)),
      times(cross(toEnd, normal), dot(toVia, toVia)),
    ),
    1 / (2 * area),
  )
  const centre = plus(a, toCentre)
  const arm = times(toCentre, -1)
  const axis = times(normal, 1 / Math.sqrt(area))
  const angleTo = (place: Vector) => {
    const spoke = minus(place, centre)
    const angle = Math.atan2(dot(cross(arm, spoke), axis), dot(arm, spoke))
    return angle > 0 ? angle : angle + 2 * Math.PI
  }
  return {
    radius: lengthOf(arm),
    axis,
    viaAngle: angleTo(b),
    angle: angleTo(c),
    at: (turn: number) => plus(centre, rotated(rotationAbout(times(axis, turn)), arm)),
  }
}
