/*
 * Plays a browser with six connections and a round trip of 1200 ms, and calls `send` every 100 ms
 * for ten seconds of fake time.
 */
import { expect, test, vi } from 'vitest'
import { pingsTo } from './pings'

const ROUND_TRIP = 1200
const CONNECTIONS = 6 // of a browser to one address

const waiting: (() => void)[] = []
let free = CONNECTIONS
const arrivals: number[] = []
vi.mock('@/link/api/http', () => ({
  async fetchFromBox() {
    if (free) free--
    else await new Promise<void>((begin) => waiting.push(begin))
    setTimeout(() => arrivals.push(performance.now()), ROUND_TRIP / 2)
    await new Promise((answer) => setTimeout(answer, ROUND_TRIP))
    // An answered request hands its connection straight to the longest waiting one, so `free`
    // grows only when nobody waits.
    const next = waiting.shift()
    if (next) next()
    else free++
  },
}))

test('on a slow network the pings arrive without a gap in which the welder would stop', async () => {
  vi.useFakeTimers()
  const pings = pingsTo('127.0.0.1')
  for (let time = 0; time < 10_000; time += 100) {
    pings.send()
    await vi.advanceTimersByTimeAsync(100)
  }
  const gaps = arrivals.slice(1).map((time, place) => time - arrivals[place])
  expect(gaps.length).toBeGreaterThan(20)
  // Once several pings are under way, every third call sends, so they arrive 300 ms apart.
  expect(Math.max(...gaps)).toBeLessThan(400)
  vi.useRealTimers()
})
