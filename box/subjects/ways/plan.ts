import { lengthOf, minus, times, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Code, Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { armConfiguration } from '../../controller/arm-configuration'
import {
  borderOf,
  legOf,
  partWithin,
  refusalOf,
  tipAt,
  type Leg,
} from '../../controller/arm-course'
import { jointWay, jointsAlong, type Way } from '../../controller/arm-ways'
import { failure } from '../../controller/failure'
import type { PlannedMove } from '../../controller/program-moves'
import type { Ending, Order, Pace } from './order'
import { directionOf, refuse, shifted, wayBy, wayTo, type Start } from './paths'

const FEEL = 0.0025 // m or rad between two looks for the plate
const MOST_LOOKS = 4000

export interface Planned extends PlannedMove {
  /** The number of the condition that ends it; 0 where it goes to its end. */
  met: number
  /** What follows a contact. */
  back?: Order
  /** Why the move ends early, where the arm can go no further. */
  code?: Code
}

/** Works a move out, for a run and for the path that is drawn. It throws what keeps the arm from starting. */
export function planMove(box: Box, order: Order, start: Start): Planned {
  const { way, heading, met = 0, blend = order.blend ?? 0, code } = wayOf(box, order, start)
  const leg = paced(way, order)
  const touched = touching(box, order, leg, start.tool)
  if (touched) return touched
  // A condition may still come before the end of the reach.
  if (code) return order.isWatched ? { leg, met: 0, code } : refuse(code)

  const { tool } = start
  if (!heading && !(blend > 0)) return { leg, met }
  const radius = heading ? 0 : blend
  const rest = partWithin(leg, 'end', radius, tool)
  return { leg, met, passing: { radius, tool, rest, heading, isFollowed: order.isFollowed } }
}

interface Found {
  way: Way
  heading?: Vector
  met?: number
  blend?: number
  code?: Code
}

function wayOf(box: Box, { path, endings = [], inJoints }: Order, start: Start): Found {
  if (path.kind !== 'direction' && path.kind !== 'between') {
    const found = wayTo(box, path, start)
    return path.kind === 'circle' && inJoints ? { way: measuredInJoints(found.way) } : found
  }
  const { unit, distance } = directionOf(box, path, start)
  const [nearest] = endings
    .flatMap((one) => (one.kind === 'distance' ? [{ ...one, distance: distanceOf(one) }] : []))
    .filter((one) => Math.abs(one.distance) <= distance)
    .toSorted((a, b) => Math.abs(a.distance) - Math.abs(b.distance))
  const isBackwards =
    !nearest && endings.some((one) => one.kind === 'distance' && distanceOf(one) < 0)
  const shift = times(unit, nearest?.distance ?? (isBackwards ? -distance : distance))
  return { ...wayBy(box, shift, start), met: nearest?.number, blend: nearest?.blend }
}

/** Below 0 it leads against the direction. */
function distanceOf({ distance }: { distance: unknown }) {
  if (typeof distance === 'number' && Number.isFinite(distance)) return distance
  throw failure('A distance is a number of metres')
}

/** For a way of the tool that is gone at a speed of the joints. */
function measuredInJoints(way: Way): Way {
  const probe = Math.min(way.length, MOST_LOOKS * FEEL)
  const posts = jointsAlong({ ...way, length: probe }, Math.ceil(probe / FEEL))
  const turn = posts.slice(1).reduce((sum, post, i) => sum + jointWay(posts[i], post).length, 0)
  const scale = probe / turn
  return { length: way.length / scale, at: (distance) => way.at(distance * scale) }
}

function paced(way: Way, { speed, acceleration, time = 0 }: Pace) {
  // A third of the time goes to speeding up, and a third to braking.
  const length = way.length || 1
  if (time > 0) return legOf(way, (1.5 * length) / time, (4.5 * length) / time ** 2)
  const code = refusalOf(speed, acceleration)
  return code ? refuse(code) : legOf(way, speed, acceleration)
}

/** The move as far as the plate, and what it takes to brake from there. */
function touching(box: Box, order: Order, leg: Leg, tool: Pose): Planned | undefined {
  const { height } = box.plate
  const ending = order.endings?.find(
    (one): one is Extract<Ending, { kind: 'contact' }> => one.kind === 'contact',
  )
  const place = ending && height !== null ? contactOn(leg.way, tool, height) : undefined
  if (!ending || place === undefined) return

  const { way } = leg
  const deceleration = ending.deceleration > 0 ? ending.deceleration : leg.acceleration
  const squaredSpeed = Math.min(
    (leg.speed * box.arm.motion.fraction) ** 2,
    2 * leg.acceleration * place,
  )
  const to = Math.min(leg.to, place + squaredSpeed / (2 * deceleration))
  const braked = { leg: { ...leg, to, deceleration }, met: ending.number }
  if (ending.back === undefined) return braked

  const near = Math.max(0, place - FEEL)
  const step = minus(tipAt(way.at(near), tool), tipAt(way.at(near + FEEL), tool))
  const contact = forwardKinematics(way.at(place), tool)
  const value = shifted(contact, times(step, ending.back / lengthOf(step)))
  const { v_tool_default, a_tool_default } = armConfiguration.Tool
  const back: Order = {
    path: { kind: 'line', to: { kind: 'pose', of: { value } } },
    tool: order.tool,
    speed: order.inJoints ? v_tool_default : leg.speed,
    acceleration: order.inJoints ? a_tool_default : leg.acceleration,
    inJoints: false,
  }
  return { ...braked, back }
}

/** Where the tool first sinks to this height, or sinks on below it. */
function contactOn(way: Way, tool: Pose, height: number) {
  const heightAt = (distance: number) => tipAt(way.at(distance), tool)[2]
  const isDown = (distance: number) => heightAt(distance) <= height + 1e-9
  const last = Math.min(way.length, MOST_LOOKS * FEEL)
  for (let from = 0; from < last; from += FEEL) {
    const to = Math.min(way.length, from + FEEL)
    if (isDown(to) && heightAt(to) < heightAt(from) - 1e-6) return borderOf(isDown, from, to)
  }
}
