import {
  frameOf,
  lengthOf,
  minus,
  plus,
  poseOf,
  product,
  rotationAbout,
  times,
  transposed,
  turnOf,
  type Frame,
  type Vector,
} from '@/shared/geometry/frame'
import { armPostures, forwardKinematics } from '@/shared/geometry/kinematics'
import { arcThrough } from '@/shared/geometry/pose'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { Refused } from './arm-codes'

/** Where the arm goes. The length is in m, in rad where the arm only turns, in s for a recorded path. */
export interface Way {
  length: number
  at(distance: number): Joints
}

/** What the arm may do with its joints, in rad. */
export interface Limits {
  min: readonly number[]
  max: readonly number[]
}

export const isWithin = ({ min, max }: Limits, joints: Joints) =>
  joints.every((angle, i) => angle >= min[i] && angle <= max[i])

/** The posts stand at even distances. */
export const wayThrough = (posts: Joints[], length: number): Way => ({
  length,
  at(distance) {
    if (distance >= length) return posts.at(-1)!
    const place = (distance / length) * (posts.length - 1)
    const post = Math.min(Math.floor(place), posts.length - 2)
    return plus(posts[post], times(minus(posts[post + 1], posts[post]), place - post))
  },
})

export const jointWay = (from: Joints, to: Joints) =>
  wayThrough([from, to], Math.max(...minus(to, from).map(Math.abs)))

/** A piece of a smooth curve in joints. A heading is what the joints turn by on each rad of the way. */
export function curveWay(from: Joints, to: Joints, headings: [start: Vector, end: Vector]): Way {
  const { length } = jointWay(from, to)
  const [leaving, arriving] = headings.map((heading) => times(heading, length))
  return {
    length,
    at(distance) {
      if (distance >= length) return to
      const u = distance / length
      const bend = plus(times(leaving, u * (1 - u) ** 2), times(arriving, u * u * (u - 1)))
      return plus(plus(from, times(minus(to, from), u * u * (3 - 2 * u))), bend)
    },
  }
}

/** The joints at so many steps along a way, and at its start. */
export const jointsAlong = (way: Way, count: number) =>
  Array.from({ length: count + 1 }, (_, i) => way.at((way.length * i) / count))

/** As far as the first joint can go. */
export function jointJog(from: Joints, speeds: number[], { min, max }: Limits): Way {
  const fastest = Math.max(...speeds.map(Math.abs))
  const shares = speeds.map((speed) => speed / fastest)
  const room = shares.map((share, i) => ((share > 0 ? max : min)[i] - from[i]) / share)
  const length = Math.max(0, Math.min(...room.filter(Number.isFinite)))
  return wayThrough([from, plus(from, times(shares, length))], length)
}

/** How the tool is held, and what the joints may do. */
export interface Reach {
  tcpOffset: Pose
  limits: Limits
}

const POST_DISTANCE = 0.0025 // m
const POST_TURN = 0.02 // rad
const SWIFTEST_TURN = 4 // rad of the tool on each m of its way
const ARC_POSTS = 200 // at least: the tool may turn far on a small circle
const FULL_TURN = 2 * Math.PI

const turnBetween = (from: Frame, to: Frame) =>
  turnOf(product(transposed(from.rotation), to.rotation))

const rotationBetween = (from: Frame, to: Frame, share: number) =>
  product(from.rotation, rotationAbout(times(turnBetween(from, to), share)))

/** Straight towards a pose, as far as the arm can go. `code` says what is in the way then. */
export function lineTowards(from: Joints, to: Pose, reach: Reach) {
  const start = frameOf(forwardKinematics(from, reach.tcpOffset))
  const end = frameOf(to)
  const line = minus(end.place, start.place)
  const length = Math.max(lengthOf(line), lengthOf(turnBetween(start, end)) / SWIFTEST_TURN)
  const count = Math.max(1, Math.ceil(length / POST_DISTANCE))
  if (!Number.isSafeInteger(count)) return { way: jointWay(from, from), code: Refused.limits }
  const { posts, code } = follow(from, count, reach, (post) => ({
    place: plus(start.place, times(line, post / count)),
    rotation: rotationBetween(start, end, post / count),
  }))
  return { way: wayThrough(posts, (length * (posts.length - 1)) / count), code }
}

/** Straight to a pose, or the code of what is in the way. */
export function lineWay(from: Joints, to: Pose, reach: Reach): Way | Code {
  const { way, code } = lineTowards(from, to, reach)
  return code || way
}

/** How the tool is turned along a circle. */
export const Orientation = { unconstrained: 0, fixed: 1, viaPoint: 2 } as const

export interface Circle {
  via: Pose
  to: Pose
  orientation: number
  /** Of the whole circle. Without them the way ends at `to`. */
  turns?: number
}

/** On the circle through three points. Nothing where they lie in one line. */
export function arcWay(from: Joints, circle: Circle, reach: Reach): Way | Code | undefined {
  const { via, to, orientation, turns } = circle
  const here = forwardKinematics(from, reach.tcpOffset)
  const arc = arcThrough(here, via, to)
  if (!arc) return
  const start = frameOf(here)
  const marks = [
    { angle: 0, frame: start },
    ...(orientation === Orientation.viaPoint ? [{ angle: arc.viaAngle, frame: frameOf(via) }] : []),
    { angle: arc.angle, frame: frameOf(to) },
    { angle: FULL_TURN, frame: start },
  ]
  function rotationAt(angle: number) {
    if (orientation === Orientation.fixed)
      return product(rotationAbout(times(arc!.axis, angle)), start.rotation)
    const next = marks.findIndex((mark) => mark.angle > angle)
    const [a, b] = [marks[next - 1], marks[next]]
    return rotationBetween(a.frame, b.frame, (angle - a.angle) / (b.angle - a.angle))
  }
  const wayBy = (whole: number) => {
    const length = whole * arc.radius
    const count = Math.ceil(Math.max(length / POST_DISTANCE, ARC_POSTS * Math.max(1, whole / 6)))
    const { posts, code } = follow(from, count, reach, (post) => {
      const angle = ((whole * post) / count) % FULL_TURN
      return { place: arc.at(angle), rotation: rotationAt(angle) }
    })
    return code || wayThrough(posts, length)
  }

  if (turns === undefined) return wayBy(arc.angle)
  const round = wayBy(Math.min(turns, 1) * FULL_TURN)
  if (turns <= 1 || typeof round === 'number') return round
  // A joint that winds up soon meets its limit. Otherwise each round is like the first.
  if (jointWay(from, round.at(round.length)).length > 1e-6) return wayBy(turns * FULL_TURN)
  return { length: round.length * turns, at: (distance) => round.at(distance % round.length) }
}

/** Along and about the axes of the base, as far as the arm can go. */
export function lineJog(from: Joints, speeds: number[], reach: Reach): Way | Code {
  const start = frameOf(forwardKinematics(from, reach.tcpOffset))
  const isTurn = !lengthOf(speeds.slice(0, 3))
  const fastest = lengthOf(isTurn ? speeds.slice(3) : speeds.slice(0, 3))
  const distance = isTurn ? POST_TURN : POST_DISTANCE
  const step = times(speeds, distance / fastest)
  const { posts, code } = follow(from, FARTHEST_POST, reach, (post) => ({
    place: plus(start.place, times(step.slice(0, 3), post)),
    rotation: product(rotationAbout(times(step.slice(3), post)), start.rotation),
  }))
  return posts.length > 1 ? wayThrough(posts, distance * (posts.length - 1)) : code
}

const FARTHEST_POST = 800 // 2 m, or more than two whole turns
const MOST_TURN = 0.3 // rad from post to post: more is another posture

/** The joints at each post, up to the first that the arm can't take. */
function follow(from: Joints, count: number, reach: Reach, frameAt: (post: number) => Frame) {
  const posts = [from]
  for (let post = 1; post <= count; post++) {
    const joints = postureAfter(posts[post - 1], frameAt(post), reach)
    if (typeof joints === 'number') return { posts, code: joints }
    posts.push(joints)
  }
  return { posts, code: 0 }
}

/** The joints for a frame of the tool that lies a short step from `last`, or the code of what is in the way. */
export function postureAfter(last: Joints, frame: Frame, reach: Reach): Joints | Code {
  // Postures have angles within half a turn of zero, and a joint may be wound further.
  const wound = (joints: Joints) =>
    joints.map((angle, i) => angle + FULL_TURN * Math.round((last[i] - angle) / FULL_TURN))
  const postures = armPostures(last, poseOf(frame), reach.tcpOffset).map(wound)
  if (!postures.length) return Refused.outOfReach
  const turnTo = (joints: Joints) => jointWay(last, joints).length
  const joints = postures.reduce((a, b) => (turnTo(b) < turnTo(a) ? b : a))
  if (!(turnTo(joints) <= MOST_TURN)) return Refused.singular
  return isWithin(reach.limits, joints) ? joints : Refused.outOfLimits
}
