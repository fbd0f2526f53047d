/*
 * Pins judgeVersion's edges: 1.0.1 and 0.0.9 are refused, 1.0.0 fits, an empty version stays
 * undecided.
 */
import { expect, test } from 'vitest'
import { judgeVersion } from './judge-version'

test.each([
  ['1.0.0', true],
  ['1.0.1', false],
  ['1.2.3.4', true],
  ['2.0.1', true],
  ['0.0.9', false],
  ['0.1.0', true],
  ['', undefined],
])('a backend of version "%s" fits: %s', (version, fits) => {
  expect(judgeVersion(version)).toBe(fits)
})
