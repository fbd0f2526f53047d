import type { AgvMapPath, MapPoint } from '@/shared/wire/mobile-base'

// The shapes of the base's map. The page draws them, and the simulated base drives on them.

export const distanceBetween = (a: MapPoint, b: MapPoint) => Math.hypot(b.x - a.x, b.y - a.y)

export const headingOf = (from: MapPoint, to: MapPoint) => Math.atan2(to.y - from.y, to.x - from.x)

export const lengthOfWay = (points: MapPoint[]) =>
  points.slice(1).reduce((sum, point, i) => sum + distanceBetween(points[i], point), 0)

/** The point at `t`, from 0 to 1, of the Bézier curve of any degree. */
export function multiPointBezier(polygon: MapPoint[], t: number): MapPoint {
  const degree = polygon.length - 1
  const point = { x: 0, y: 0 }
  let binomial = 1
  for (const [j, { x, y }] of polygon.entries()) {
    const weight = binomial * (1 - t) ** (degree - j) * t ** j
    point.x += weight * x
    point.y += weight * y
    binomial *= (degree - j) / (j + 1)
  }
  return point
}

/** From the start on; the end isn't among them. */
export const createBezierPoints = (polygon: MapPoint[], count = 1000) =>
  Array.from({ length: count }, (_, i) => multiPointBezier(polygon, i / count))

export const isStraight = ({ shape, useDirection }: AgvMapPath) => shape === 'LINE' && !useDirection

export const controlPointsOf = (path: AgvMapPath) =>
  isStraight(path) ? [] : (path.controlPoints ?? [])

const SPACING = 0.05 // m between the points of a path, about

/** The path as it is drawn, from its start to its end. */
export function pointsOfPath(path: AgvMapPath, start: MapPoint, end: MapPoint) {
  const polygon = [start, ...controlPointsOf(path), end]
  const count = Math.max(1, Math.ceil(lengthOfWay(polygon) / SPACING))
  return [...createBezierPoints(polygon, count), { x: end.x, y: end.y }]
}

/** Through the first three points. None if they lie on one line. */
export function calculateCircleFromPoints([a, b, c]: MapPoint[]) {
  if (!c) return undefined
  const [bx, by, cx, cy] = [b.x - a.x, b.y - a.y, c.x - a.x, c.y - a.y]
  const divisor = 2 * (bx * cy - by * cx)
  if (Math.abs(divisor) < 1e-9) return undefined
  const [toB, toC] = [bx ** 2 + by ** 2, cx ** 2 + cy ** 2]
  const [x, y] = [(cy * toB - by * toC) / divisor, (bx * toC - cx * toB) / divisor]
  return { centre: { x: a.x + x, y: a.y + y }, radius: Math.hypot(x, y) }
}
