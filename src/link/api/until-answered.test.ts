/*
 * Plays a lost link with fake timers to check that `untilStopped` sends a stop again soon after,
 * but counts it as refused when the link returns too late.
 */
import { expect, test, vi } from 'vitest'
import { Unanswered } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { untilStopped } from './until-answered'

test.each([
  [30_000, 2, true],
  [3600_000, 1, false],
])('a stop whose link is back after %i ms is sent %i times', async (gap, times, isStopped) => {
  vi.useFakeTimers()
  dispatch('ipConnect/backendWsRes', false)
  const stop = vi.fn().mockRejectedValueOnce(new Unanswered('no answer')).mockResolvedValue(true)
  const outcome = untilStopped(stop, {})
  // This moves `Date.now()` too, which `untilStopped` compares with `WAITS.stop`.
  await vi.advanceTimersByTimeAsync(gap)
  dispatch('ipConnect/backendWsRes', true)
  await vi.advanceTimersByTimeAsync(1000)
  expect([await outcome, stop.mock.calls.length]).toEqual([isStopped, times])
  vi.useRealTimers()
})
