/*
 * Checks that `withoutJitter` keeps the old array through noise and gives a new one after a
 * visible change.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { withoutJitter } from './steady'

test('only what can be seen counts as a movement', () => {
  const told = shallowRef([0, 0, Math.PI])
  const seen = withoutJitter(() => told.value)
  const start = seen.value
  // From π to −π is a whole turn, and 2·sin(−π) is practically 0.
  told.value = [0.0001, 0, -Math.PI] // noise
  expect(seen.value).toBe(start)
  told.value = [0.0003, 0, Math.PI] // so slowly that no single step would count
  expect(seen.value).toEqual([0.0003, 0, Math.PI])
  told.value = []
  expect(seen.value).toEqual([])
})
