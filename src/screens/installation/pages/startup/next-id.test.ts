/*
 * Checks that a new ID follows the highest, fills a gap once 99 is taken, and is undefined when
 * all are.
 */
import { expect, test } from 'vitest'
import { nextId } from './next-id'

test.each([
  [[], 1],
  [[4, 1], 5],
  [[1, 2, 99], 3],
  [Array.from({ length: 99 }, (_, place) => place + 1), undefined],
])('a new entry gets an ID that an input can select (%#)', (ids, next) => {
  expect(nextId(ids.map((id) => ({ id })))).toBe(next)
})
