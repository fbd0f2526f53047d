/*
 * Checks what becomes of a stop that was not confirmed at once: sent again, given up, or ended by
 * a refusal. `stopAndLeave` brings a stop for box A to the point where nobody sends it but it is
 * still noted in the store, and the tests that use it decide what comes next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dispatch, state } from '@/store'
import { Refused } from '../sdk/refused'
import { endForSure, isStopping, resendStops, untilConfirmed } from './until-confirmed'

/**
 * `vi.mock` is moved above the imports, so what its factory uses must be hoisted too.
 */
const link = vi.hoisted(() => ({ ping: vi.fn(async () => {}) }))
vi.mock('../carriers', () => ({ sdkCarrier: () => ({ ...link, isClosed: () => false }) }))

const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Gives a stop for box A, and leaves that before it has arrived. */
async function stopAndLeave() {
  const stop = vi.fn(async () => false)
  const left = new AbortController()
  const outcome = untilConfirmed(stop, { address: 'A', signal: left.signal }).then(
    () => 'confirmed',
    () => 'forgotten',
  )
  await after(300)
  left.abort()
  stop.mockClear()
  await after(1000)
  expect([stop.mock.calls.length, isStopping('A'), isStopping('B')]).toEqual([0, true, false])
  return { stop, outcome }
}
const { signal } = new AbortController()

test('a stop goes out again with the next connection to its control box', async () => {
  const { stop, outcome } = await stopAndLeave()
  resendStops({ address: 'A', signal })
  expect(stop).toHaveBeenCalledOnce()
  // The call just counted still gives false; a repeat within the next 300 ms is confirmed.
  stop.mockResolvedValue(true)
  await after(300)
  expect([await outcome, isStopping('A')]).toEqual(['confirmed', false])
})

test.each<[string, () => void]>([
  ['another control box', () => void resendStops({ address: 'B', signal })],
  [
    'whoever works there after the tablet has slept for an hour',
    () => {
      // Moves the clock without firing timers: the minute since the tap is over when `resendStops`
      // looks.
      vi.setSystemTime(Date.now() + 3600_000)
      resendStops({ address: 'A', signal })
    },
  ],
])('%s never gets it, and the operator reads that', async (_, happens) => {
  dispatch('data/lostStops', [])
  const { stop, outcome } = await stopAndLeave()
  happens()
  expect([await outcome, stop.mock.calls.length, isStopping('A')]).toEqual(['forgotten', 0, false])
  expect(state.data.lostStops).toEqual(['A'])
})

test('a refusal ends the wait for the end, unless it only says that nobody has logged in', async () => {
  // With the link up `isAnswered` gives true for a refusal too, which ends the stop. With it down,
  // the order would go out again.
  dispatch('ipConnect/controlWsRes', true)
  const end = vi.fn(() => Promise.reject(new Refused('No such call')))
  const tell = vi.fn()
  link.ping.mockRejectedValueOnce(new Error('Log in first'))
  void endForSure(end, tell, { connection: { address: 'A', signal } })
  await after(0)
  expect([tell.mock.calls.length, isStopping('A')]).toEqual([0, true])
  await after(300)
  expect([tell.mock.calls.length, isStopping('A')]).toEqual([1, false])
})
