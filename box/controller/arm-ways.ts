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
} from '@/shared/geometry/frame'
import { forwardKinematics, inverseKinematics } from '@/shared/geometry/kinematics'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { Refused } from './arm-codes'

/** Where the arm goes: joints at even distances. The length is in m, in rad where the arm only turns, in s for a recorded path. */
export interface Way {
  length: number
  posts: Joints[]
}

/** What the arm may do with its joints, in rad. */
export interface Limits {
  min: readonly number[]
  max: readonly number[]
}

export const isWithin = ({ min, max }: Limits, joints: Joints) =>
  joints.every((angle, i) => angle >= min[i] && angle <= max[i])

export function jointsAt({ length, posts }: Way, distance: number) {
  const place = (distance / length) * (posts.length - 1)
  const post = Math.min(Math.floor(place), posts.length - 2)
  return plus(posts[post], times(minus(posts[post + 1], posts[post]), place - post))
}

export const jointWay = (from: Joints, to: Joints): Way => ({
  length: Math.max(...minus(to, from).map(Math.abs)),
  posts: [from, to],
})

/** As far as the first joint can go. */
export function jointJog(from: Joints, speeds: number[], { min, max }: Limits): Way {
  const fastest = Math.max(...speeds.map(Math.abs))
  const shares = speeds.map((speed) => speed / fastest)
  const room = shares.map((share, i) => ((share > 0 ? max : min)[i] - from[i]) / share)
  const length = Math.max(0, Math.min(...room.filter(Number.isFinite)))
  return { length, posts: [from, plus(from, times(shares, length))] }
}

/** How the tool is held, and what the joints may do. */
export interface Reach {
  tcpOffset: Pose
  limits: Limits
}

const POST_DISTANCE = 0.0025 // m
const POST_TURN = 0.02 // rad
const SWIFTEST_TURN = 4 // rad of the tool on each m of its way

/** Straight to a pose, or the code of what is in the way. */
export function lineWay(from: Joints, to: Pose, reach: Reach): Way | Code {
  const start = frameOf(forwardKinematics(from, reach.tcpOffset))
  const end = frameOf(to)
  const way = minus(end.place, start.place)
  const turn = turnOf(product(transposed(start.rotation), end.rotation))
  const length = Math.max(lengthOf(way), lengthOf(turn) / SWIFTEST_TURN)
  const count = Math.max(1, Math.ceil(length / POST_DISTANCE))
  if (!Number.isSafeInteger(count)) return Refused.limits
  const { posts, code } = follow(from, count, reach, (post) => ({
    place: plus(start.place, times(way, post / count)),
    rotation: product(start.rotation, rotationAbout(times(turn, post / count))),
  }))
  return code || { length, posts }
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
  return posts.length > 1 ? { length: distance * (posts.length - 1), posts } : code
}

const FARTHEST_POST = 800 // 2 m, or more than two whole turns
const MOST_TURN = 0.3 // rad from post to post: more is another posture

/** The joints at each post, up to the first that the arm can't take. */
function follow(from: Joints, count: number, reach: Reach, frameAt: (post: number) => Frame) {
  const posts = [from]
  for (let post = 1; post <= count; post++) {
    const last = posts[post - 1]
    const mayTurnTo = (joints: Joints) => isWithin(reach.limits, joints)
    const pose = poseOf(frameAt(post))
    const [joints, code] = inverseKinematics(last, pose, reach.tcpOffset, mayTurnTo)
    if (code) return { posts, code }
    if (Math.max(...minus(joints, last).map(Math.abs)) > MOST_TURN)
      return { posts, code: Refused.singular }
    posts.push(joints)
  }
  return { posts, code: 0 }
}
