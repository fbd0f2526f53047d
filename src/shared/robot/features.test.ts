/*
 * Checks that translated names of the arm's own frames resolve to English and count as fixed.
 */
import { expect, test } from 'vitest'
import { isFixed, nameOfFrame } from './features'

test.each([
  ['工具', 'Tool', true],
  ['ベース', 'Base', true],
  ['Table', 'Table', false],
])('%s is the frame %s, fixed: %s', (name, frame, isOwn) =>
  expect([nameOfFrame({ name }), isFixed({ name })]).toEqual([frame, isOwn]),
)
