import { times, type Vector } from '@/shared/geometry/frame'
import type { Box } from '../../box'

/** The plate is a spring that gives way straight down, in N/m. */
export const SPRING = 10_000
/** How far from the middle of the hole the tool still slips in, and how deep. In m. */
export const HOLE = { play: 0.002, depth: 0.03 }

const isOverHole = ({ hole }: Box, [x, y]: Vector) =>
  Math.hypot(x - hole.x, y - hole.y) <= HOLE.play

export const isInHole = (box: Box, place: Vector) =>
  isOverHole(box, place) && place[2] <= (box.plate.height ?? -Infinity)

/** How far a place lies below what is under the tool there; below 0 in the air. */
export function depthAt(box: Box, place: Vector) {
  const { height } = box.plate
  if (height === null) return -Infinity
  return height - (isOverHole(box, place) ? HOLE.depth : 0) - place[2]
}

/** Gives the force on a tool at this place, in N. The readings have it until `leavePlate`. */
export function touchPlate(box: Box, place: Vector) {
  const force = times([0, 0, SPRING], Math.max(0, depthAt(box, place)))
  box.contact.force = [...force, 0, 0, 0]
  return force
}

export const leavePlate = ({ contact }: Box) => void (contact.force = [0, 0, 0, 0, 0, 0])
