import { lengthOf, minus, plus, rotated, times, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { Refused } from '../../controller/arm-codes'
import {
  arcWay,
  curveWay,
  isWithin,
  jointWay,
  lineTowards,
  lineWay,
  jointsAlong,
  type Way,
} from '../../controller/arm-ways'
import { failure } from '../../controller/failure'
import { refusalText } from '../../controller/program-moves'
import type { Path, Target } from './order'
import { axesOf, spotOf } from './targets'

const CURVE_POSTS = 40

/** How the arm comes to a move. */
export interface Start {
  joints: Joints
  tool: Pose
  /** Of the curve that it is on. */
  heading?: Vector
}

export function refuse(code: Code): never {
  throw new Error(refusalText(code))
}

export const wayOrRefuse = (way: Way | Code) => (typeof way === 'number' ? refuse(way) : way)

/** The way to a target. `heading`: it is a curve that goes on. */
export function wayTo(
  box: Box,
  path: Exclude<Path, { kind: 'direction' | 'between' }>,
  { joints: from, tool, heading }: Start,
): { way: Way; heading?: Vector } {
  const reach = { tcpOffset: tool, limits: box.arm.limits }
  const spot = (target: Target, before = from) => spotOf(box, target, before, tool)

  if (path.kind === 'line') return { way: wayOrRefuse(lineWay(from, spot(path.to).pose, reach)) }
  if (path.kind === 'circle') {
    const { orientation, turns } = path
    if (turns !== undefined && !(turns > 0)) refuse(Refused.parameters)
    const via = spot(path.via)
    if (!via.joints.length) refuse(Refused.outOfReach)
    const to = spot(path.to, via.joints).pose
    const way = arcWay(from, { via: via.pose, to, orientation, turns }, reach)
    if (way === undefined) throw failure('The three points of a circle lie in one line')
    return { way: wayOrRefuse(way) }
  }

  const to = spot(path.to).joints
  if (!to.length) refuse(Refused.outOfReach)
  if (!isWithin(reach.limits, to)) refuse(Refused.limits)
  if (path.kind !== 'curve') return { way: jointWay(from, to) }

  const { next } = path
  const beyond = next && orNothing(() => spot(next, to).joints)
  const chord = headingOf(from, to)
  const onward = beyond?.length ? times(plus(chord, headingOf(to, beyond)), 0.5) : undefined
  const way = curveWay(from, to, [heading ?? chord, onward ?? chord])
  // A curve swings out further than its points.
  const isAllowed = (joints: Joints) => isWithin(reach.limits, joints)
  if (isAllowed(from) && !jointsAlong(way, CURVE_POSTS).every(isAllowed)) refuse(Refused.limits)
  return { way, heading: onward }
}

const headingOf = (from: Joints, to: Joints) =>
  times(minus(to, from), 1 / (jointWay(from, to).length || 1))

/** What is wrong with a later move is told at its own node. */
export function orNothing<T>(work: () => T) {
  try {
    return work()
  } catch {
    return undefined
  }
}

/** The unit vector of a move without a target, in the base, and how far it may go. */
export function directionOf(
  box: Box,
  path: Extract<Path, { kind: 'direction' | 'between' }>,
  { joints, tool }: Start,
) {
  const place = (target: Target) => spotOf(box, target, joints, tool).pose.slice(0, 3)
  const vector =
    path.kind === 'between'
      ? minus(place(path.to), place(path.from))
      : rotated(axesOf(box, path.feature, forwardKinematics(joints, tool)), threeOf(path.vector))
  const length = lengthOf(vector)
  if (!(length > 1e-9)) throw failure('This direction points nowhere')
  return { unit: times(vector, 1 / length), distance: path.distance ?? length }
}

/** A pose will do. */
function threeOf(value: unknown): Vector {
  if (Array.isArray(value) && [3, 6].includes(value.length) && value.every(Number.isFinite))
    return value.slice(0, 3)
  throw failure('A direction is three numbers')
}

export const shifted = (pose: Pose, by: Vector) => [...plus(pose.slice(0, 3), by), ...pose.slice(3)]

/** As far as the arm can go. */
export const wayBy = ({ arm }: Box, shift: Vector, { joints, tool }: Start) =>
  lineTowards(joints, shifted(forwardKinematics(joints, tool), shift), {
    tcpOffset: tool,
    limits: arm.limits,
  })
