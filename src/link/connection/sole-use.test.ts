/*
 * Checks how long the note of sole use holds, on a fake clock and with a link that is switched in
 * the store. Each case ends back at the first address, where the answer is read.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { hasSoleUse, noteSoleUse } from './sole-use'

vi.useFakeTimers()
afterAll(() => dispatch('ipConnect/backendWsRes', false))

const MINUTE = 60_000
/**
 * The link has to drop first, since the watcher looks only when its value changes.
 */
const comeTo = (address: string) => {
  dispatch('ipConnect/backendWsRes', false)
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/backendWsRes', true)
}

// Setting the system time runs no timers, just as in sleep: the next look finds a note that is an
// hour old, past the 120 s limit, and drops it.
test.each<[string, boolean, () => void]>([
  ['works on for an hour', true, () => vi.advanceTimersByTime(60 * MINUTE)],
  ['loses its link, or is loaded anew', true, () => comeTo('10.0.0.1')],
  ['slept for an hour', false, () => vi.setSystemTime(Date.now() + 60 * MINUTE)],
  ['has been at another box', false, () => comeTo('10.0.0.2')],
])('a tablet that %s is still the only one: %s', (_, isSo, happens) => {
  comeTo('10.0.0.1')
  noteSoleUse()
  happens()
  vi.advanceTimersByTime(MINUTE / 2)
  comeTo('10.0.0.1')
  expect(hasSoleUse()).toBe(isSo)
})
