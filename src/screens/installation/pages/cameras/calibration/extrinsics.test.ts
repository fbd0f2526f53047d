/*
 * Checks how a calibration result is turned into text, including results that are absent or empty.
 */
import { expect, test } from 'vitest'
import { matrixOf, translationOf } from './extrinsics'

test('the matrix is cut to six places, the translation is not', () => {
  const result = {
    R_cam2gripper: [0.9876549, -0.2468139, -0.5, 1, 9e-7, -9e-7, 0.000251, 0.1000009, 1e-6, 7],
    t_cam2gripper: [0.1, -0.02, 0.123456789],
  }
  // Digits are cut, not rounded: 0.9876549 ends in 4. Below a millionth is 0, and the tenth value,
  // 7, has no place in three rows of three.
  expect(matrixOf(result)).toEqual([
    ['0.987654', '-0.246813', '-0.5'],
    ['1', '0', '0'],
    ['0.000251', '0.1', '0.000001'],
  ])
  expect(translationOf(result)).toBe('{0.1 , -0.02 , 0.123456789}')
})

test.each([undefined, {}, { R_cam2gripper: [], t_cam2gripper: [] }])('%j shows zeros', (result) => {
  expect(matrixOf(result).flat().join('')).toBe('000000000')
  expect(translationOf(result)).toBe('{0 , 0 , 0}')
})
