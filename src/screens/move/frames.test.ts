/*
 * Follows `isFrameKnown` for the view, the frame chosen at first, until `base_to_view_` holds six
 * numbers.
 */
import { expect, test } from 'vitest'
import { dispatch } from '@/store'
import { isFrameKnown } from './frames'

test('nothing is moved as the operator sees it before it is known how the arm hangs', () => {
  expect(isFrameKnown.value).toBe(false)
  dispatch('data/base_to_view_', [Math.PI, 0, 0, 0, 0, 0])
  expect(isFrameKnown.value).toBe(true)
})
