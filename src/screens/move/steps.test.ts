/*
 * Checks that a linear step moves as far as its rounded display reads, and keeps its stored size
 * where that display reads zero.
 */
import { expect, test } from 'vitest'
import { slideStep, steps } from './steps'

test.each([
  [0.005, 'METRIC', 0.005],
  [0.005, 'IMPERIAL', 0.00508],
  [0.00001, 'IMPERIAL', 0.00001],
] as const)('a step of %f m, shown %s, moves a linear axis by %f m', (position, system, moved) => {
  steps.position = position
  expect(slideStep({ system, angle: 'angle' })).toBeCloseTo(moved, 9)
})
