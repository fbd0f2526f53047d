import type { Pose } from '../wire/robot'
import { FACES, type Faces } from '../wire/safety-shapes'
import { minus, plus, times } from './frame'
import { pose_trans } from './pose'

/** X, Y and Z of the negative faces, then of the positive ones. */
export const placesOf = (faces: Faces) => FACES.map((face) => faces[face])

export const facesOf = (places: readonly number[]) =>
  Object.fromEntries(FACES.map((face, i) => [face, places[i]])) as Faces

/** The pose of an obstacle's centre in the base, and its size along X, Y and Z. */
export function cuboidOf(obstacle: Faces & { feature_pose: Pose }) {
  const places = placesOf(obstacle)
  const [low, high] = [places.slice(0, 3), places.slice(3)]
  return {
    pose: pose_trans(obstacle.feature_pose, [...times(plus(low, high), 0.5), 0, 0, 0]),
    size: minus(high, low).map(Math.abs),
  }
}
