import type { Pose } from '../wire/robot'

export type Vector = readonly number[]
/** A rotation matrix, row by row. */
type Rotation = readonly Vector[]

/** Where a body is and how it is turned, seen from another. */
export interface Frame {
  rotation: Rotation
  place: Vector
}

export const plus = (a: Vector, b: Vector) => a.map((value, i) => value + b[i])
export const minus = (a: Vector, b: Vector) => a.map((value, i) => value - b[i])
export const times = (a: Vector, factor: number) => a.map((value) => value * factor)
export const dot = (a: Vector, b: Vector) => a.reduce((sum, value, i) => sum + value * b[i], 0)
export const lengthOf = (a: Vector) => Math.hypot(...a)
export const unit = (a: Vector) => times(a, 1 / lengthOf(a))
export const cross = ([ax, ay, az]: Vector, [bx, by, bz]: Vector) => [
  ay * bz - az * by,
  az * bx - ax * bz,
  ax * by - ay * bx,
]

export const transposed = (a: Rotation) => a.map((_, column) => a.map((row) => row[column]))
export const rotated = (a: Rotation, vector: Vector) => a.map((row) => dot(row, vector))
/** Three forces and three torques along other axes. The torques stay about the same point. */
export const turnedWrench = (a: Rotation, wrench: Vector) => [
  ...rotated(a, wrench.slice(0, 3)),
  ...rotated(a, wrench.slice(3)),
]
/** Where a point that is given in a frame lies outside it. */
export const pointIn = ({ rotation, place }: Frame, point: Vector) =>
  plus(place, rotated(rotation, point))
export const product = (a: Rotation, b: Rotation) => {
  const columns = transposed(b)
  return a.map((row) => columns.map((column) => dot(row, column)))
}

/** `inner` is given in `outer`; the result is in the frame that holds `outer`. */
export const composed = (outer: Frame, inner: Frame): Frame => ({
  rotation: product(outer.rotation, inner.rotation),
  place: pointIn(outer, inner.place),
})

export function inverted({ rotation, place }: Frame): Frame {
  const back = transposed(rotation)
  return { rotation: back, place: rotated(back, times(place, -1)) }
}

/** Rz·Ry·Rx. */
export function rotationOf([rx, ry, rz]: Vector): Rotation {
  const [sx, sy, sz] = [rx, ry, rz].map(Math.sin)
  const [cx, cy, cz] = [rx, ry, rz].map(Math.cos)
  return [
    [cz * cy, cz * sy * sx - sz * cx, cz * sy * cx + sz * sx],
    [sz * cy, sz * sy * sx + cz * cx, sz * sy * cx - cz * sx],
    [-sy, cy * sx, cy * cx],
  ]
}

export function anglesOf([[xx], [yx, yy, yz], [zx, zy, zz]]: Rotation): Vector {
  const cosine = Math.hypot(xx, yx)
  const isUpright = cosine < 1e-9 // only rx and rz together count here: all goes to rx
  return isUpright
    ? [angle(-yz, yy), angle(-zx, cosine), 0]
    : [angle(zy, zz), angle(-zx, cosine), angle(yx, xx)]
}

/** Half a turn is always π: noise must not make a shown angle jump between 180° and -180°. */
const angle = (sine: number, cosine: number) => Math.atan2(Math.abs(sine) < 1e-9 ? 0 : sine, cosine)

/** The turn about a vector by its length. */
export function rotationAbout(vector: Vector): Rotation {
  const turn = lengthOf(vector)
  const [x, y, z] = turn ? times(vector, 1 / turn) : vector
  const sine = Math.sin(turn)
  const rest = 1 - Math.cos(turn)
  return [
    [1 - rest * (y * y + z * z), rest * x * y - sine * z, rest * x * z + sine * y],
    [rest * x * y + sine * z, 1 - rest * (x * x + z * z), rest * y * z - sine * x],
    [rest * x * z - sine * y, rest * y * z + sine * x, 1 - rest * (x * x + y * y)],
  ]
}

/** The vector about which, and by whose length, a rotation turns. */
export function turnOf(rotation: Rotation): Vector {
  const [[xx, xy, xz], [yx, yy, yz], [zx, zy, zz]] = rotation
  const axis = [zy - yz, xz - zx, yx - xy]
  const [sine, cosine] = [lengthOf(axis) / 2, (xx + yy + zz - 1) / 2]
  if (sine > 1e-6) return times(axis, Math.atan2(sine, cosine) / (2 * sine))
  if (cosine > 0) return times(axis, 0.5)
  // Half a turn has no sine: the axis is the longest column of R + 1.
  const columns = transposed(rotation).map((column, i) => column.map((v, j) => v + Number(i === j)))
  const longest = columns.reduce((a, b) => (lengthOf(b) > lengthOf(a) ? b : a))
  return times(longest, Math.PI / lengthOf(longest))
}

export const frameOf = (pose: Pose): Frame => ({
  rotation: rotationOf(pose.slice(3, 6)),
  place: pose.slice(0, 3),
})

export const poseOf = ({ rotation, place }: Frame): Pose => [...place, ...anglesOf(rotation)]
