import { expect } from 'vitest'

/** For `toEqual`: these numbers, to so many digits. */
export const near = (values: readonly number[], digits = 3) =>
  values.map((value) => expect.closeTo(value, digits))
