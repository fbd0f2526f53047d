import type { Joints, Pose } from '@/shared/wire/robot'
import type { EditWeldParam } from '@/shared/wire/welding-crafts'
import { endOf, joined, legOf, partWithin, type Leg } from '../../../controller/arm-course'
import { arcWay, lineWay, Orientation, type Reach, type Way } from '../../../controller/arm-ways'
import type { Segment } from './segments'
import { failAt, type Pass } from './steps'

/** A part of a stretch, in m along it. */
export interface Span {
  from: number
  to: number
}

/** What is welded with one craft, on the way to one node. */
export interface Piece extends Span {
  craft: EditWeldParam
  line: number
  isTracked: boolean
}

/** A row of weld nodes as one way, whose length is that of the tip's path. */
export interface Stretch {
  way: Way
  tool: Pose
  pieces: Piece[]
}

const SHORTEST = 1e-6 // m

export const pieceAt = <One extends Span>(pieces: One[], distance: number) =>
  pieces.find(({ to }) => distance < to) ?? pieces.at(-1)!

function wayOf(start: Joints, { via, to }: Segment, reach: Reach) {
  const way = via
    ? arcWay(start, { via: via.pose, to: to.pose, orientation: Orientation.viaPoint }, reach)
    : lineWay(start, to.pose, reach)
  if (way === undefined) failAt(to.node, 'the three points of the arc lie in one line')
  return typeof way === 'number' ? failAt(to.node, way) : way
}

interface Planning extends Reach {
  /** Of the corner at a boxing node. */
  blend: number
  pass?: Pass
}

/** Throws where the arm can't follow. */
export function planStretch(start: Joints, segments: Segment[], planning: Planning): Stretch {
  const { tcpOffset: tool, blend, pass } = planning
  let legs: Leg[] = []
  /** By the place of each leg. */
  const owners: Segment[] = []
  for (const segment of segments) {
    const next = legOf(wayOf(legs.length ? endOf(legs) : start, segment, planning), 1, 1)
    if (next.to < SHORTEST) continue
    const radius = pass?.radius ?? (segment.from.node.nodeType === 'moveP' ? blend : 0)
    const rest = legs.length ? partWithin(legs.at(-1)!, 'end', radius, tool) : 0
    legs = legs.length ? joined(legs, next, { radius, tool, rest }) : [next]
    while (owners.length < legs.length) owners.push(segment)
  }

  let length = 0
  const pieces = legs.map((leg, index) => {
    const { node } = owners[index].to
    return {
      leg,
      from: length,
      to: (length += leg.to - leg.from),
      craft: pass?.craft ?? node.weldParam!,
      line: node.line,
      isTracked: node.nodeType === 'trackEnd',
    }
  })
  function at(distance: number) {
    if (!pieces.length) return start
    const { leg, from } = pieceAt(pieces, distance)
    return leg.way.at(Math.min(leg.to, leg.from + Math.max(0, distance - from)))
  }
  return { way: { length, at }, tool, pieces }
}
