/** In radians. */
export const DEGREE = Math.PI / 180

/** The nearest value within the bounds. Where they cross, `min` holds. */
export const clamp = (value: number, min: number, max: number) =>
  Math.max(min, Math.min(max, value))

export const roundTo = (value: number, digits: number) =>
  Math.round((value + Number.EPSILON) * 10 ** digits) / 10 ** digits

/** Joint positions, for example; one degree is a usual tolerance. */
export const arraysAlmostEqual = (a: readonly number[], b: readonly number[], tolerance = 0.001) =>
  a.length === b.length && a.every((value, i) => Math.abs(value - b[i]) <= tolerance)
