/*
 * Pins down how versions compare and how a feature's patterns decide, first with patterns made up
 * for the tests, at the end with a real list from `gates`.
 */
import { expect, test } from 'vitest'
import { gates } from './gates'
import { checkVersion, compareVersion, formatVersionCode, versionGte } from './versions'

// 1.41.99 is later than 1.38.4 but of another branch, and still before 1.42.0, so it fails.
test.each([
  ['1.33.8', false],
  ['1.33.9', true],
  ['1.33.10', true],
  ['1.33.9.1', true],
  ['1.33.9-rc1', true],
  ['1.33', false],
  ['1.34.0', false],
  ['1.38.3', false],
  ['1.38.5', true],
  ['1.41.99', false],
  ['1.42', true],
  ['2.0.0', true],
  ['1.0.0.0', false],
])('a feature of 1.33.9, 1.38.4 and 1.42.0 in version %s: %s', (version, expected) => {
  expect(checkVersion(version, '1.33.9', '1.38.4', '1.42.0')).toBe(expected)
  // One match is enough, so the order of the patterns must not matter.
  expect(checkVersion(version, '1.42.0', '1.38.4', '1.33.9')).toBe(expected)
})

// The pattern 2 leaves no branch to compare, so 2.0.1 passes by being later.
test.each([
  ['1.33.9.2', '1.33.9.1', true],
  ['1.33.10.0', '1.33.9.1', false],
  ['2.0.1', '2', true],
  ['1.9', '2', false],
])('%s matches %s: %s', (version, pattern, expected) => {
  expect(checkVersion(version, pattern)).toBe(expected)
})

test('parts compare as numbers, missing ones as 0', () => {
  expect(compareVersion('1.10.0', '1.9.9')).toBe(1)
  expect(compareVersion('1.2', '1.2.0.0')).toBe(0)
  expect(compareVersion('beta2', '1')).toBe(-1)
  expect(versionGte('', '0')).toBe(false)
  expect(formatVersionCode('1001000')).toBe('v1.1.0')
})

test('the I/O actions come from the backend in some builds of 1.15', () => {
  const open = ['1.15.2.2', '1.15.7.3', '1.15.13', '1.29.1', '1.30.0']
  const closed = ['1.15.2.1', '1.15.1.2', '1.15.12', '1.16.0', '1.29.0']
  // `filter` keeps the order, so this proves both lists at once.
  expect(
    [...open, ...closed].filter((version) => checkVersion(version, ...gates.ioActionList)),
  ).toEqual(open)
})
