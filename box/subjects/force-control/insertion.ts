import { forceBound } from '@/nodes/common/force'
import { clamp } from '@/shared/formats/numbers'
import {
  cross,
  dot,
  frameOf,
  lengthOf,
  minus,
  plus,
  times,
  transposed,
  type Vector,
} from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Box } from '../../box'
import { armConfiguration } from '../../controller/arm-configuration'
import { refusalOf } from '../../controller/arm-course'
import { failure } from '../../controller/failure'
import type { Order } from '../ways/order'
import { directionOf, refuse } from '../ways/paths'
import { toolOf } from '../ways/targets'
import { driftOf, type Scales } from './compliance'
import { depthAt, HOLE, isInHole, SPRING } from './plate'
import { NEARLY, type Limit, type Process } from './process'

const ROUND = 2 * Math.PI // rad/s of a spiral or a swing, at a factor of 1
const FASTEST = { aside: 0.1, turn: 1 } // m/s and rad/s, at a factor of 1
const LIGHTEST = 1 // N with which it finds the bottom
const PATIENCE = 10 // s that it stays blocked, unless it has a time-out
const NEAR = 1e-6 // m or rad

export interface InsertionSettings extends Scales {
  direction: Order
  /** Without it the way ends at the bottom. */
  maxDistance?: number
  /** With which it pushes at most; 0 for all that the arm has. */
  force: number
  spiral?: { startRadius: number; stopRadius: number; sense: number }
  /** About the tool's X (0) or Y (1). */
  swing?: { axis: number; angle: number }
  speedFactor: number
}

const shortened = (vector: Vector, longest: number) =>
  times(vector, Math.min(1, longest / (lengthOf(vector) || 1)))
const towards = (from: Vector, to: Vector, most: number) =>
  plus(from, shortened(minus(to, from), most))

/** The walls of the hole keep the tool within its play. */
function betweenWalls({ hole }: Box, place: Vector, step: Vector) {
  const middle = [hole.x, hole.y, place[2] + step[2]]
  return minus(towards(middle, plus(place, step), 0.9 * HOLE.play), place)
}

/** Along its Direction from where the tool is, until the maximum distance or the bottom of the hole. */
export function insertion(box: Box, settings: InsertionSettings, limits: Limit[]): Process {
  const { arm } = box
  const { direction, spiral, swing, force, speedFactor } = settings
  const { path, speed, acceleration } = direction
  if (path.kind !== 'between') throw failure('An insertion needs a Direction')
  const code = refusalOf(speed * speedFactor, acceleration)
  if (code) refuse(code)

  const tool = toolOf(box, direction.tool, arm.activeTcp)
  const { unit, distance: taught } = directionOf(box, path, { joints: arm.onWay, tool })
  const meetsPlate = unit[2] < -NEAR && box.plate.height !== null
  const distance = settings.maxDistance ?? (meetsPlate ? Infinity : taught)
  const axes = transposed(frameOf(forwardKinematics(arm.joints, tool)).rotation)
  const lightestLimit = Math.min(...limits.map((limit) => limit.force ?? Infinity))
  const state = { speed: 0, phase: 0, blocked: 0 }

  /** Across the direction, after this much of the way. */
  function asideAt(gone: number) {
    if (!spiral) return [0, 0, 0]
    const { startRadius, stopRadius, sense } = spiral
    const share = clamp(gone / (settings.maxDistance ?? taught), 0, 1)
    const normal = cross(unit, Math.abs(unit[0]) < 0.9 ? [1, 0, 0] : [0, 1, 0])
    const first = times(
      normal,
      (startRadius + (stopRadius - startRadius) * share) / lengthOf(normal),
    )
    const angle = sense * state.phase
    return plus(times(first, Math.cos(angle)), times(cross(first, unit), Math.sin(angle)))
  }

  return {
    tool,
    next({ now, place, felt, seconds }) {
      const [shift, turn] = [now.slice(0, 3), now.slice(3)]
      const gone = dot(shift, unit)
      const isInside = isInHole(box, place)
      const push = force || (isInside ? LIGHTEST : forceBound(armConfiguration))
      const isStuck = meetsPlate && lengthOf(felt) >= push - NEARLY
      const { fraction } = arm.motion
      const time = seconds * speedFactor * fraction

      if (gone >= distance - NEAR || (isInside && isStuck)) {
        if (lengthOf(turn) < NEAR) return 'done'
        return [...shift, ...towards(turn, [0, 0, 0], FASTEST.turn * time)] // upright again
      }
      state.blocked = isStuck ? state.blocked + seconds : 0
      if (state.blocked > PATIENCE && !limits.some((limit) => limit.time))
        return failure('The insertion is blocked')

      state.phase += ROUND * time
      state.speed = Math.min(speed * fraction, state.speed + acceleration * seconds)
      const lacking = Math.min(push, lightestLimit) - SPRING * depthAt(box, place)
      const ahead = Math.min(
        state.speed * seconds,
        distance - gone,
        meetsPlate ? (Math.max(0, driftOf(settings, 2, lacking)) * seconds) / -unit[2] : Infinity,
      )
      const aside = minus(shift, times(unit, gone))
      const step = plus(
        times(unit, ahead),
        spiral ? shortened(minus(asideAt(gone), aside), FASTEST.aside * time) : [0, 0, 0],
      )
      const swung = swing ? times(axes[swing.axis], swing.angle * Math.sin(state.phase)) : turn
      return [
        ...plus(shift, isInside ? betweenWalls(box, place, step) : step),
        ...towards(turn, swung, FASTEST.turn * time),
      ]
    },
  }
}
