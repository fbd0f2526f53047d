/*
 * Does the plane geometry for the base and its map: angles, distances, rays and areas. Shapes are
 * handled as lists of segments, so most questions come down to nearestOnSegment or to a crossing
 * with one side.
 */
import { calculateCircleFromPoints, distanceBetween } from '@/plugins/mobile-base/curves'
import { clamp } from '@/shared/formats/numbers'
import type { AgvVirtualArea, MapPoint, MapPose } from '@/shared/wire/mobile-base'
import { sidesOf, type Segment } from './hall'

/** An angle, brought between -π and π. */
export const wrapped = (angle: number) => Math.atan2(Math.sin(angle), Math.cos(angle))

export const within = (value: number, limit: number) => clamp(value, -limit, limit)

/** The point at that distance, `bearing` to the left of where the pose looks. */
export const pointFrom = ({ x, y, yaw }: MapPose, distance: number, bearing = 0) => ({
  x: x + distance * Math.cos(yaw + bearing),
  y: y + distance * Math.sin(yaw + bearing),
})

export function nearestOnSegment(point: MapPoint, [a, b]: Segment): MapPoint {
  const [dx, dy] = [b.x - a.x, b.y - a.y]
  // The share of the way from a to b at which the point's foot lies. For (3, 4) and the side from
  // (0, 0) to (2, 0) it is 1.5, which is cut to 1 and gives the end (2, 0). The two ends must
  // differ, or this divides by zero.
  const along = ((point.x - a.x) * dx + (point.y - a.y) * dy) / (dx ** 2 + dy ** 2)
  const t = clamp(along, 0, 1)
  return { x: a.x + t * dx, y: a.y + t * dy }
}

export const distanceToSegments = (point: MapPoint, segments: Segment[]) =>
  Math.min(...segments.map((one) => distanceBetween(point, nearestOnSegment(point, one))))

/** How far a ray from the pose goes to the first of the segments. */
export function reachOfRay({ x, y, yaw }: MapPose, segments: Segment[]) {
  const [rx, ry] = [Math.cos(yaw), Math.sin(yaw)]
  const hits = segments.map(([a, b]) => {
    const [dx, dy] = [b.x - a.x, b.y - a.y]
    // Zero when ray and segment are parallel. The divisions then give infinity or NaN, which fail
    // the test below, so such a segment counts as no hit.
    const across = rx * dy - ry * dx
    const reach = ((a.x - x) * dy - (a.y - y) * dx) / across
    const along = ((a.x - x) * ry - (a.y - y) * rx) / across
    return reach >= 0 && along >= 0 && along <= 1 ? reach : Infinity
  })
  // Infinity when nothing is hit, also for an empty list.
  return Math.min(...hits)
}

/**
 * Counts the sides that a ray to the right crosses; an odd number means inside. Comparing both
 * ends with `>` counts a shared corner once and skips level sides, which would divide by zero.
 */
export const isInPolygon = ({ x, y }: MapPoint, corners: MapPoint[]) =>
  sidesOf(corners).filter(
    ([a, b]) => a.y > y !== b.y > y && x < a.x + ((y - a.y) / (b.y - a.y)) * (b.x - a.x),
  ).length %
    2 ===
  1

/** Negative within it. */
export function distanceToArea(point: MapPoint, { shape, vertex }: AgvVirtualArea) {
  const circle = shape === 'CIRCLE' && calculateCircleFromPoints(vertex)
  if (circle) return distanceBetween(point, circle.centre) - circle.radius
  // Also reached by a circle whose points give none; it is then measured by its sides. A line has
  // no inside, so its distance is never negative.
  const distance = distanceToSegments(point, sidesOf(vertex))
  return shape === 'POLYGON' && isInPolygon(point, vertex) ? -distance : distance
}
