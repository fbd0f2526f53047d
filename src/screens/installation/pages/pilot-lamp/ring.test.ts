/*
 * Checks that `colourAt` and `placeOnRing` undo each other over all 1530 places, and that white,
 * being off the ring, gives 0.
 */
import { expect, test } from 'vitest'
import { colourAt, placeOnRing, RING_END } from './ring'

test('each place on the ring has a colour of its own, and is found again by it', () => {
  const places = Array.from({ length: RING_END + 1 }, (_, place) => place)
  expect(places.map(colourAt).map(placeOnRing)).toEqual(places)
  expect([0, 510, 1020, RING_END].map(colourAt).map(String)).toEqual([
    '255,0,0',
    '0,255,0',
    '0,0,255',
    '255,0,1',
  ])
  expect(placeOnRing([255, 255, 255])).toBe(0)
})
