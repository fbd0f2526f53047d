import {
  PathDirection,
  type AgvMap,
  type AgvMapPath,
  type AgvVirtualArea,
  type MapPoint,
} from '@/shared/wire/mobile-base'
import {
  calculateCircleFromPoints,
  controlPointsOf,
  createBezierPoints,
  distanceBetween,
  isStraight,
} from '../../../curves'
import { toPixels, type Fit } from './coordinates'
import { AREA_FILLS, COLOURS } from './look'

// What the map holds, in pixels of the fitted picture. It is worked out once, whatever the zoom.

const SHAPES = ['LINE', 'BEZIER', 'ARC']
const PAIR_GAP = 3 // px to the left of its own direction

const pair = ({ x, y }: MapPoint) => `${x},${y}`

/** The command that goes through so many control points. */
const COMMANDS = ['L', 'Q', 'C']

function outlineOf(fit: Fit, polygon: MapPoint[]) {
  const command = COMMANDS[polygon.length - 2]
  const points = command ? polygon : [...createBezierPoints(polygon), polygon.at(-1)!]
  const [first, ...rest] = points.map((point) => pair(toPixels(fit, point)))
  return `M${first}${command ?? 'L'}${rest.join(' ')}`
}

function shiftToTheLeft(from: MapPoint, to: MapPoint) {
  const share = PAIR_GAP / distanceBetween(from, to)
  return Number.isFinite(share)
    ? { x: share * (to.y - from.y), y: -share * (to.x - from.x) }
    : undefined
}

/** A path that has a reverse of its shape is drawn beside that, without arrowheads. */
export function drawnPaths(fit: Fit, { stations, paths }: Pick<AgvMap, 'stations' | 'paths'>) {
  const poses = new Map(stations?.map(({ id, pose }) => [String(id), pose]))
  const ways = new Set(
    paths?.map((path) => `${path.shape} ${path.startStationId} ${path.endStationId}`),
  )

  function draw(path: AgvMapPath) {
    const { shape, startStationId, endStationId, direction } = path
    const [start, end] = [startStationId, endStationId].map((id) => poses.get(String(id)))
    if (!start || !end || !SHAPES.includes(shape)) return []
    const hasReverse = ways.has(`${shape} ${endStationId} ${startStationId}`)
    const shift = hasReverse ? shiftToTheLeft(toPixels(fit, start), toPixels(fit, end)) : undefined
    const leadsTo = (way: number) =>
      !shift && (direction === way || direction === PathDirection.BOTH)
    return {
      kind: isStraight(path) ? 'paths-line' : 'paths-bezier',
      outline: outlineOf(fit, [start, ...controlPointsOf(path), end]),
      colour: shift ? COLOURS.twoWay : COLOURS.oneWay,
      shift,
      hasArrowAtStart: leadsTo(PathDirection.TO_START),
      hasArrowAtEnd: leadsTo(PathDirection.TO_END),
    }
  }
  return (paths ?? []).flatMap(draw)
}

/** The SVG element for an area, with its attributes. Nothing for an area that has no shape. */
export function drawnArea(fit: Fit, { type, shape, vertex }: AgvVirtualArea) {
  const fill = AREA_FILLS[type] ?? 'none'
  const points = vertex.map((point) => pair(toPixels(fit, point)))
  if (shape === 'POLYGON') {
    const edge = { stroke: COLOURS.areaEdge, 'stroke-width': 1, 'stroke-dasharray': '3.3' }
    return { tag: 'polygon', attributes: { points: points.join(' '), fill, ...edge } }
  }
  if (shape === 'LINE')
    return {
      tag: 'polyline',
      attributes: { points: points.slice(0, 2).join(' '), stroke: fill, 'stroke-width': 4 },
    }

  const circle = shape === 'CIRCLE' && calculateCircleFromPoints(vertex)
  if (!circle) return undefined
  const { x: cx, y: cy } = toPixels(fit, circle.centre)
  return {
    tag: 'circle',
    attributes: { class: 'virtualCircle', cx, cy, r: circle.radius * fit.pixelsPerMetre, fill },
  }
}

/** The points are drawn as one path, which would end at the first that is no number. */
export const drawnLaserPoints = (fit: Fit, points: { x?: number | null; y?: number | null }[]) =>
  points.flatMap(({ x, y }) =>
    typeof x === 'number' && typeof y === 'number' ? toPixels(fit, { x, y }) : [],
  )
