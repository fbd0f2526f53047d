import { lengthOf, minus, plus, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Code, Joints, Pose } from '@/shared/wire/robot'
import { Refused } from './arm-codes'
import { armConfiguration } from './arm-configuration'
import { jointWay, lineWay, wayThrough, type Reach, type Way } from './arm-ways'

/** A part of a way, and how fast it is gone. All in the way's own unit. */
export interface Leg {
  way: Way
  from: number
  to: number
  speed: number
  acceleration: number
  deceleration: number
}

/** The arm goes from each leg into the next, and stands only at the end of the last. */
export interface Course {
  legs: Leg[]
  /** Asked before a step that would leave these legs. True: time stands still for the moment. */
  waitsBefore?(rest: Leg[]): boolean
}

/** How the arm passes the end of a leg when another follows. */
export interface Passing {
  /** Within it the corner of this tool is rounded, in m. */
  radius: number
  tool: Pose
  /** How much of the leg lies within the radius. */
  rest: number
  /** The next node is a move. */
  isFollowed?: boolean
  /** Of a curve that goes on. */
  heading?: Vector
}

const isPositive = (value: number) => value > 0 && Number.isFinite(value)

export const refusalOf = (speed: number, acceleration: number): Code =>
  isPositive(speed) ? (isPositive(acceleration) ? 0 : Refused.acceleration) : Refused.speed

export const legOf = (way: Way, speed: number, acceleration: number): Leg => ({
  way,
  from: 0,
  to: way.length,
  speed,
  acceleration,
  deceleration: acceleration,
})

const AT_ONCE = 1000 // the points of a path say themselves how it speeds up

/** Through joint positions that lie `interval` s apart. */
export const timedLeg = (points: Joints[], interval: number) =>
  legOf(wayThrough(points, (points.length - 1) * interval), 1, AT_ONCE)

export const startOf = ([{ way, from }]: Leg[]) => way.at(from)
export const endOf = (legs: Leg[]) => legs.at(-1)!.way.at(legs.at(-1)!.to)

/** In s, at full speed. */
export const timeOf = (legs: Leg[]) =>
  legs.reduce((sum, { from, to, speed }) => sum + (to - from) / speed, 0)

/** What is left after this time at full speed. */
export function after([leg, ...rest]: Leg[], seconds: number): Leg[] {
  const over = seconds - timeOf([leg])
  const isGone = over * leg.speed > -1e-12 // but for what rounding leaves
  if (isGone && rest.length) return after(rest, Math.max(0, over))
  return [{ ...leg, from: isGone ? leg.to : leg.from + seconds * leg.speed }, ...rest]
}

export const tipAt = (joints: Joints, tool: Pose) => forwardKinematics(joints, tool).slice(0, 3)

/** Where something begins to hold, between a place where it doesn't and one where it does. */
export function borderOf(holds: (place: number) => boolean, without: number, within: number) {
  for (let round = 0; round < 24; round++) {
    const middle = (without + within) / 2
    if (holds(middle)) within = middle
    else without = middle
  }
  return within
}

/** How much of a leg lies within the radius of one of its ends. Half of it at most: the other end may be blended too. */
export function partWithin({ way, to }: Leg, end: 'start' | 'end', radius: number, tool: Pose) {
  if (!(radius > 0)) return 0
  const tip = (distance: number) => tipAt(way.at(end === 'start' ? distance : to - distance), tool)
  const corner = tip(0)
  const isOutside = (distance: number) => lengthOf(minus(tip(distance), corner)) >= radius
  let far = Math.min(radius, to / 2)
  while (far < to / 2 && !isOutside(far)) far = Math.min(2 * far, to / 2)
  return borderOf(isOutside, 0, far)
}

/** The legs with one more. In a blend the one dies away while the other sets in, so that no speed jumps. */
export function joined(legs: Leg[], next: Leg, { radius, tool, rest }: Passing): Leg[] {
  const last = legs.at(-1)!
  const leaving = Math.min(rest, last.to - last.from)
  const entering = partWithin(next, 'start', radius, tool)
  if (!(leaving > 0 && entering > 0)) return [...legs, next]

  const [timeOut, timeIn] = [leaving / last.speed, entering / next.speed]
  const time = timeOut + timeIn
  const length = time * next.speed
  const corner = next.way.at(0)
  const at = (distance: number) => {
    const share = Math.min(1, distance / length)
    const old = last.way.at(last.to - leaving * (1 - share) ** (time / timeOut))
    return plus(old, minus(next.way.at(entering * share ** (time / timeIn)), corner))
  }
  return [
    ...legs.with(-1, { ...last, to: Math.max(last.from, last.to - leaving) }),
    legOf({ length, at }, next.speed, next.acceleration),
    { ...next, from: entering },
  ]
}

/** To where the arm has left its course, if it has: on a line where there is one. */
export function wayBack(arm: Reach & { onWay: Joints }, to: Joints): Leg[] {
  const { Joint, Tool } = armConfiguration
  const isThere = (joints: Joints) => jointWay(joints, to).length < 1e-6
  if (isThere(arm.onWay)) return []
  const line = lineWay(arm.onWay, forwardKinematics(to, arm.tcpOffset), arm)
  return typeof line !== 'number' && isThere(line.at(line.length))
    ? [legOf(line, Tool.v_tool_default, Tool.a_tool_default)]
    : [legOf(jointWay(arm.onWay, to), Joint.v_joint_default, Joint.a_joint_default)]
}
