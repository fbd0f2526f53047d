/*
 * Checks the pure functions that turn ids, versions, kinematics and firmware rules into cells. No
 * language is started, so the captions of the rules appear as their keys.
 */
import { expect, test } from 'vitest'
import { ruleText } from './firmware-packages'
import { inLines, kinematicsRows, versionRows } from './tables'

test.each([
  ['', ''],
  ['12345678', '12345678'],
  ['1234567890', '12345678\n90'],
])('the id "%s" is broken into lines', (id, shown) => expect(inLines(id)).toBe(shown))

test('what a part does not tell shows as "--"', () => {
  // One part for two columns: the second column has no part at all, and the empty UUID of the
  // first counts as not told.
  const parts = [{ firmware: 'v1.1.0-rc', hardware: 'v1.0.0', UUID: '' }]
  expect(versionRows(parts, 2, inLines).map(({ cells }) => cells)).toEqual([
    ['v1.1.0-rc', '--'],
    ['v1.0.0', '--'],
    ['--', '--'],
  ])
})

test('kinematics differ by real minus theory, to nine digits', () => {
  const joint = { theta: [0], beta: [0], d: [0], a: [0.3], alpha: [1.5] }
  // 0.1 + 0.2 misses 0.3 by about 5.6e-17, which nine digits round away to "0".
  const real = { ...joint, a: [0.1 + 0.2], alpha: [1.5004] }
  const rows = kinematicsRows(real, joint)
  expect(rows.map(({ cells }) => cells[0])).toEqual(['0', '0', '0', '0', '0.0004'])
  // Without values the captions remain but have no cells.
  expect(kinematicsRows(undefined)[0].cells).toEqual([])
})

// toEqual overlooks an undefined mark, so tagType 0 needs none in the expected cell.
test.each([
  [
    { type: 1, version: ['v1'], tagType: 2 },
    { text: 'firmware.Greater Than v1', mark: 'grey' },
  ],
  [
    { type: 2, version: ['v1', 'v2'], tagType: 1 },
    { text: 'v1 ~ v2', mark: 'red' },
  ],
  [{ type: 2, version: ['v1'], tagType: 0 }, { text: 'v1' }],
  [{ type: 3, version: ['v1'], tagType: 0 }, { text: 'firmware.Less Than v1' }],
  [{ type: 4, version: ['v1'], tagType: 0 }, { text: '' }],
  [{ type: 1, version: [], tagType: 1 }, { text: '' }],
])('%j of a firmware package', (rule, cell) => expect(ruleText(rule)).toEqual(cell))
