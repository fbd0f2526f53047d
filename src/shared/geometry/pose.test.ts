/*
 * Checks the composing of poses, the pose of a plane and the points of straight and curved moves
 * against cases simple enough to work out in the head. Results pass through `near`, since turns
 * leave rounding noise.
 */
import { expect, test } from 'vitest'
import {
  circleFourthPoint,
  getPlanePose,
  pathMovec,
  pathMovel,
  pose_inverse,
  pose_trans,
} from './pose'

const RIGHT = Math.PI / 2
const near = (values: readonly number[]) => values.map((value) => expect.closeTo(value, 9))
const at = (x: number, y: number, z: number) => [x, y, z, 0, 0, 0]

test('poses compose from the outside in, and an inverse takes its pose back', () => {
  const tool = [0.4, 0, 0.3, Math.PI, 0, 0]
  expect(pose_trans(tool, at(0, 0.1, 0.05))).toEqual(near([0.4, -0.1, 0.25, Math.PI, 0, 0]))
  expect(pose_trans([0, 0, 0, 0, 0, RIGHT], at(0.001, 0, 0))).toEqual(
    near([0, 0.001, 0, 0, 0, RIGHT]),
  )

  // At ±90° in the middle angle the other two turn about one axis, so the way back to angles has
  // no single answer there.
  for (const angles of [
    [0.3, -1.2, 2.5],
    [0.4, RIGHT, 0.3],
    [-2, -RIGHT, 0.1],
    [Math.PI, 0, Math.PI],
  ]) {
    const pose = [0.1, -0.2, 0.3, ...angles]
    expect(pose_trans(pose, pose_inverse(pose))).toEqual(near([0, 0, 0, 0, 0, 0]))
  }
})

test('noise does not turn 180° into -180°', () => {
  // Two digits are enough here: -π would be off by 2π.
  expect(pose_trans([0, 0, 0, Math.PI, 0, 0], [0, 0, 0, 1e-15, 0, 0])[3]).toBeCloseTo(Math.PI)
})

// The rows cover a normal that isn't of length 1 (0.5 + 0.1 gives 0.6, not 1.2), an inverse that
// turns z but leaves the place, and a normal along y, which takes the other choice of x axis.
test.each([
  {
    normal: [0, 0, 2],
    distance: 0.5,
    displacement: 0.1,
    inverse: false,
    z: [0, 0, 1],
    place: [0, 0, 0.6],
  },
  {
    normal: [1, 0, 0],
    distance: 0.5,
    displacement: 0,
    inverse: true,
    z: [-1, 0, 0],
    place: [0.5, 0, 0],
  },
  {
    normal: [0, -1, 0],
    distance: -0.2,
    displacement: 0,
    inverse: false,
    z: [0, -1, 0],
    place: [0, 0.2, 0],
  },
])(
  'the plane $normal is the x-y plane of its pose',
  ({ normal, distance, displacement, inverse, z, place }) => {
    const pose = getPlanePose(normal, distance, displacement, inverse)
    expect(pose.slice(0, 3)).toEqual(near(place))
    // With the place zeroed, the point 1 above the origin lands on the z axis itself. The x axis
    // stays unchecked.
    expect(pose_trans([0, 0, 0, ...pose.slice(3)], at(0, 0, 1)).slice(0, 3)).toEqual(near(z))
  },
)

test('a plane without a normal is refused', () => {
  expect(() => getPlanePose([0, 0, 0], 1, 0, false)).toThrow()
})

test('paths leave out what is blended away', () => {
  const line = pathMovel(at(0, 0, 0), 0.1, at(1, 0, 0), 0.2, 0.05)
  expect([line[0], line.at(-1)]).toEqual([near([0.1, 0, 0]), near([0.8, 0, 0])])
  // From 0.6 to 1 - 0.6 = 0.4 nothing is left.
  expect(pathMovel(at(0, 0, 0), 0.6, at(1, 0, 0), 0.6, 0.05)).toEqual([])

  const arc = pathMovec(at(1, 0, 0), 0, at(0, 1, 0), at(0, -1, 0), 0, 0.05)
  expect(arc.at(-1)).toEqual(near([0, -1, 0]))
  expect(arc.every(([x, y]) => Math.abs(Math.hypot(x, y) - 1) < 1e-9)).toBe(true)
  // The arc runs from 0° by 90° to 270°, so it must pass x = -1; the short way round would not.
  expect(arc.some(([x]) => x < -0.99)).toBe(true)
  // Half-way between 270° and 360° is 315°.
  expect(circleFourthPoint(at(1, 0, 0), at(0, 1, 0), at(0, -1, 0)).slice(0, 3)).toEqual(
    near([Math.SQRT1_2, -Math.SQRT1_2, 0]),
  )
})

test('an arc through points in line is a line', () => {
  const path = pathMovec(at(0, 0, 0), 0, at(0.5, 0, 0), at(1, 0, 0), 0, 0.25)
  expect(path.at(-1)).toEqual([1, 0, 0])
})
