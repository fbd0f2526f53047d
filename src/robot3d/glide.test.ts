/*
 * Feeds a glide a target that rises by 1 every 100 ms and checks that the shown numbers climb
 * evenly.
 */
import { expect, test } from 'vitest'
import { Glide } from './glide'

test('a glide leads evenly from one delivery to the next', () => {
  const seen: number[] = []
  const glide = new Glide(([value]) => seen.push(value))
  glide.aim([5], 0)
  glide.step(0)
  for (let now = 100; now <= 2000; now += 10) {
    if (now % 100 === 0) glide.aim([5 + now / 100], now)
    glide.step(now)
  }
  const steps = seen.slice(-100).map((value, i, all) => value - (all[i - 1] ?? value))
  expect(seen[0]).toBe(5)
  expect(Math.max(...steps.slice(1)) - Math.min(...steps.slice(1))).toBeLessThan(0.001)
  // The last aim was at 2000, so its 130 ms are over exactly at 2130.
  expect([glide.step(2100), glide.step(2130), seen.at(-1)]).toEqual([true, false, 25])
})
