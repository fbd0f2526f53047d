import { isOpenArc } from '@/plugins/welding/seams/paths'
import {
  cross,
  dot,
  frameOf,
  lengthOf,
  minus,
  plus,
  poseOf,
  product,
  rotated,
  rotationAbout,
  times,
  unit,
  type Vector,
} from '@/shared/geometry/frame'
import { arcThrough } from '@/shared/geometry/pose'
import type { Pose } from '@/shared/wire/robot'
import type { Pass, SeamNode } from './steps'

/** A node, and where the tip is to be there in this run. */
export interface Station {
  node: SeamNode
  pose: Pose
}

/** Straight, or an arc through `via`. */
export interface Segment {
  from: Station
  via?: Station
  to: Station
}

const UP = [0, 0, 1]
const NEAR = 1e-5 // m
const SHARPEST = 0.25 // of one and the cosine of a corner: a pass sticks out no further there

const placeOf = ({ pose }: Station) => pose.slice(0, 3)

export function segmentsOf(stations: Station[]): Segment[] {
  const isVia = ({ node }: Station) => isOpenArc(node) && node.pathIndex === 1
  return stations.flatMap((to, index) => {
    const before = stations[index - 1]
    if (!before || isVia(to)) return []
    return isVia(before) ? { from: stations[index - 2], via: before, to } : { from: before, to }
  })
}

/** The direction of travel at each station of a segment; none for one that only turns the torch. */
function headingsOf({ from, via, to }: Segment): [Station, Vector][] {
  const arc = via && arcThrough(from.pose, via.pose, to.pose)
  if (arc) {
    const heading = (angle: number) => unit(minus(arc.at(angle + NEAR), arc.at(angle - NEAR)))
    return [
      [from, heading(0)],
      [via, heading(arc.viaAngle)],
      [to, heading(arc.angle)],
    ]
  }
  const line = minus(placeOf(to), placeOf(from))
  return lengthOf(line) < NEAR ? [] : [from, to].map((station) => [station, unit(line)])
}

/** Y lies level and across the seam, Z above it. Of an upright seam, Z points to the torch. */
function axesAt({ pose }: Station, x: Vector) {
  const isUpright = Math.abs(dot(x, UP)) > 0.9
  const y = unit(cross(isUpright ? rotated(frameOf(pose).rotation, [0, 0, -1]) : UP, x))
  return { x, y, z: cross(x, y) }
}

/** The stations of a stretch, as a pass places the torch against the seam. */
export function shiftedByPass(stations: Station[], pass: Pass): Station[] {
  const headings = segmentsOf(stations).flatMap(headingsOf)
  if (!headings.length) return stations
  const side = pass.outward && dot(axesAt(...headings[0]).y, pass.outward) < 0 ? -1 : 1

  return stations.map((station) => {
    const here = headings.filter(([at]) => lengthOf(minus(placeOf(at), placeOf(station))) < NEAR)
    const own = here.filter(([at]) => Math.abs(at.node.line - station.node.line) <= 1)
    const ends = [own[0] ?? headings[0], own.at(-1) ?? headings[0]]
    const [a, b] = ends.map(([, x]) => axesAt(station, x))
    // At a corner both sides keep their distance.
    const mitre = (axis: 'y' | 'z') =>
      times(plus(a[axis], b[axis]), 1 / Math.max(SHARPEST, 1 + dot(a[axis], b[axis])))
    const shift = plus(times(mitre('y'), side * pass.y), times(mitre('z'), pass.z))
    const mean = (axis: 'x' | 'y') => times(plus(a[axis], b[axis]), 0.5)
    const turn = plus(times(mean('x'), side * pass.a), times(mean('y'), pass.b))
    const { place, rotation } = frameOf(station.pose)
    const frame = { place: plus(place, shift), rotation: product(rotationAbout(turn), rotation) }
    return { ...station, pose: poseOf(frame) }
  })
}

export const backwards = (segments: Segment[]) =>
  segments.toReversed().map(({ from, via, to }) => ({ from: to, via, to: from }))
