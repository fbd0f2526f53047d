import { anglesOf, product, rotationAbout, rotationOf } from '@/shared/geometry/frame'
import { inverseKinematics } from '@/shared/geometry/kinematics'

export const EXAMPLE_TOOL = 0.18 // m

const POINT = [0.55, -0.12, 0.16]
const ELBOW_UP = [0, -0.26, 1.75, 0.44, 1.57, 0]
const TILTS = [
  [0, 0, 0],
  [0, 0.85, 0],
  [0, -0.85, 0],
  [0.85, 0, 0],
]

/** One of four postures that hold the tip of a tool at the same point. */
export function exampleAround(index: number) {
  const angles = anglesOf(product(rotationAbout(TILTS[index]), rotationOf([Math.PI, 0, 0])))
  return inverseKinematics(ELBOW_UP, [...POINT, ...angles], [0, 0, EXAMPLE_TOOL, 0, 0, 0])[0]
}
