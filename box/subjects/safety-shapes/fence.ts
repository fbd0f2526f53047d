import { cuboidOf } from '@/shared/geometry/cuboid'
import {
  composed,
  dot,
  frameOf,
  inverted,
  lengthOf,
  minus,
  plus,
  pointIn,
  times,
  type Vector,
} from '@/shared/geometry/frame'
import { jointFrame } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import type { Safety } from '../../subject'
import type { ObstacleSetting } from './obstacles'
import { planeGeometry, type PlaneSetting } from './planes'

const ELBOW_RADIUS = 0.06 // m
const REACH = 1.3 // m: no joint is further from the flange
const FINEST = 0.001 // rad between two looks
const NOISE = 1e-9 // m

/** Where the tool must not be. */
interface Zone {
  kind: 'plane' | 'obstacle'
  name: string
  keepsElbow: boolean
  /** In m; below 0 inside. */
  distanceOf(place: Vector): number
}

function behind(plane: PlaneSetting): Zone {
  const { parameter } = planeGeometry(plane)
  return {
    kind: 'plane',
    name: plane.plane_name,
    keepsElbow: plane.restrict_elbow,
    distanceOf: (place) => parameter[3] - dot(place, parameter),
  }
}

function inside(obstacle: ObstacleSetting): Zone {
  const { pose, size } = cuboidOf(obstacle)
  const fromBase = inverted(frameOf(pose))
  return {
    kind: 'obstacle',
    name: obstacle.name,
    keepsElbow: obstacle.restrict_elbow,
    distanceOf(place) {
      const beyond = minus(pointIn(fromBase, place).map(Math.abs), times(size, 0.5))
      return lengthOf(beyond.map((way) => Math.max(0, way))) || Math.max(...beyond)
    },
  }
}

/** The planes and obstacles of some safety settings, and how near the tool's spheres and the elbow are to them. */
export function fenceOf({ planes, obstacles, toolPositions }: Safety) {
  const planesFor = (...restrictions: PlaneSetting['restriction'][]) =>
    planes
      .filter((plane) => plane.feature_id && restrictions.includes(plane.restriction))
      .map(behind)
  const boxes = obstacles.filter(({ feature_id, disable }) => feature_id && !disable).map(inside)
  const triggers = planesFor('TRIGGER_REDUCED_MODE')
  const normal = [...planesFor('NORMAL', 'BOTH'), ...boxes]
  const reduced = [...planesFor('REDUCED', 'BOTH'), ...boxes]
  const lever = REACH + Math.max(0, ...toolPositions.map(({ position }) => lengthOf(position)))

  /** A gap for each zone and each sphere that the zone keeps back. */
  function gapsAt(joints: Joints, zones: Zone[]) {
    if (!zones.length) return []
    const links = joints.map((angle, joint) => jointFrame(joint, angle))
    const elbow = links.slice(0, 3).reduce(composed)
    const flange = links.slice(3).reduce(composed, elbow)
    const tool = toolPositions.map(({ position, toolRadius }) => ({
      centre: pointIn(flange, position),
      radius: toolRadius,
    }))
    const withElbow = [...tool, { centre: elbow.place, radius: ELBOW_RADIUS }]
    return zones.flatMap((zone) =>
      (zone.keepsElbow ? withElbow : tool).map(({ centre, radius }) => ({
        zone,
        width: zone.distanceOf(centre) - radius,
      })),
    )
  }

  return {
    reduces: (joints: Joints) => gapsAt(joints, triggers).some(({ width }) => width < 0),

    /** The last place on a step before something gets into a zone, or deeper into one. */
    firstContact(from: Joints, to: Joints, isReduced: boolean) {
      const zones = isReduced ? reduced : normal
      const step = minus(to, from)
      const turn = step.reduce((sum, angle) => sum + Math.abs(angle), 0)
      let last = { joints: from, gaps: gapsAt(from, zones) }
      for (let gone = 0; gone < turn;) {
        // Nothing can be reached by a turn that is shorter than the narrowest gap allows.
        const narrowest = Math.min(...last.gaps.map(({ width }) => width))
        gone = Math.min(turn, gone + Math.max(FINEST, narrowest / lever))
        const joints = plus(from, times(step, gone / turn))
        const gaps = gapsAt(joints, zones)
        const closed = gaps.find(({ width }, i) => width < Math.min(0, last.gaps[i].width) - NOISE)
        if (closed) return { joints: last.joints, zone: closed.zone }
        last = { joints, gaps }
      }
      return undefined
    },
  }
}
