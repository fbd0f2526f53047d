export const roundTo = (value: number, digits: number) =>
  Math.round((value + Number.EPSILON) * 10 ** digits) / 10 ** digits

/** Joint positions, for example; one degree is a usual tolerance. */
export const arraysAlmostEqual = (a: readonly number[], b: readonly number[], tolerance = 0.001) =>
  a.length === b.length && a.every((value, i) => Math.abs(value - b[i]) <= tolerance)
