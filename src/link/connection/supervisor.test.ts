/*
 * Drives the watch over a link with a fake one, whose state the tests switch through plain
 * variables. `watchOver` runs in the background from the start of each test, so a test changes a
 * variable, moves the fake clock and reads when the link was opened and what the operator sees.
 * `checkConnect` spares a test the usual 8 s until the next look.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { beginConnection, endConnection } from './connection'
import { checkConnect, reconnectDelaySchedule, watchOver, type Link } from './supervisor'

let isThere: boolean
let canOpen: boolean
let isClosed: boolean
let isUrgent: boolean
let isBusy: boolean
let opened: number[] // s
let heardAt: () => number | undefined
let looks: number

const link: Link = {
  canOpen: () => canOpen,
  async open() {
    // In seconds, rounded to tenths, so that a few milliseconds of timer drift don't count.
    opened.push(Math.round(Date.now() / 100) / 10)
    return isThere
  },
  isUrgent: () => isUrgent,
  isClosed: () => isClosed,
  isBusy: () => isBusy,
  isUp: () => state.ipConnect.backendWsRes,
  heardAt: () => heardAt(),
  async isAlive() {
    looks++
    return isThere
  },
  down: () => dispatch('ipConnect/backendWsRes', false),
  up: async () => dispatch('ipConnect/backendWsRes', true),
  connecting: { code: 9113, wait: reconnectDelaySchedule },
  lost: {
    code: 9103,
    mask: { type: '9103', from: 2 },
    count: 'ipConnect/hbBkndRenum',
    wait: reconnectDelaySchedule,
  },
}
const shown = () => [state.ipConnect.hbBkndRenum, state.ipConnect.connectMaskType]

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  dispatch('ipConnect/backendWsRes', true)
  isThere = canOpen = true
  isClosed = isUrgent = isBusy = false
  opened = []
  heardAt = () => undefined
  looks = 0
  const connection = beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0)
  // The watch ends only by rejecting, when the connection is ended after the test.
  watchOver(link, connection).catch(() => {})
})
afterEach(() => {
  endConnection()
  vi.useRealTimers()
})

test('a lost link is noticed, tried ever less often, and open again as soon as the box is back', async () => {
  await vi.advanceTimersByTimeAsync(9000)
  expect(opened).toEqual([])

  isThere = false
  await vi.advanceTimersByTimeAsync(7100)
  // The look at 8 s still found the box, the one at 16 s doesn't. Attempts 1 to 4 have no wait,
  // and the fifth is already counted while it waits its 1 s.
  expect(opened).toEqual([16, 16, 16, 16])
  expect(shown()).toEqual([5, '9103'])
  expect(state.ipConnect.backendWsRes).toBe(false)
  await vi.advanceTimersByTimeAsync(15_000)
  // Attempts 5 to 9 wait 1 s each, from the tenth on it is 5 s.
  expect(opened.slice(4)).toEqual([17, 18, 19, 20, 21, 26, 31])

  isThere = true
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown()).toEqual([0, ''])
  expect(state.ipConnect.backendWsRes).toBe(true)
  expect([29, 30, 49, 50].map(reconnectDelaySchedule)).toEqual([5000, 15_000, 15_000, 30_000])
})

test('a link that always speaks is looked at as soon as it is silent', async () => {
  heardAt = Date.now
  await vi.advanceTimersByTimeAsync(5000)
  const last = Date.now()
  heardAt = () => last
  await vi.advanceTimersByTimeAsync(1900)
  // Silence starts at 5 s and is counted in steps of 500 ms: at 6.9 s only three are full. The
  // ordinary look would come at 8 s, so one by 7.5 s is due to the silence.
  expect(looks).toBe(0)
  await vi.advanceTimersByTimeAsync(600)
  expect(looks).toBe(1)
})

test('a link that came up in vain is opened once more', async () => {
  // The socket is open again, but the link is never reported as up, so `reopen` has to make a
  // second attempt.
  const isTooBusyToSayWhoItIs = async () => void (isClosed = false)
  vi.spyOn(link, 'up').mockImplementationOnce(isTooBusyToSayWhoItIs)
  isClosed = true
  checkConnect()
  await vi.advanceTimersByTimeAsync(1000)
  expect(state.ipConnect.backendWsRes).toBe(true)
  expect(opened).toHaveLength(2)
})

test('while the other end is busy a silent link is left alone, a closed one is not', async () => {
  isThere = false
  isBusy = true
  checkConnect()
  await vi.advanceTimersByTimeAsync(100)
  expect(opened).toEqual([])

  // A closed socket is proof enough, so it is judged before the link is asked whether it is busy.
  isClosed = true
  checkConnect()
  await vi.advanceTimersByTimeAsync(100)
  expect(opened).toHaveLength(4)
})

test('a link that becomes urgent leaves its long wait', async () => {
  isThere = false
  checkConnect()
  await vi.advanceTimersByTimeAsync(6000)
  const before = opened.length
  isUrgent = true
  await vi.advanceTimersByTimeAsync(1000)
  // The wait of 5 s is cut into spans of 200 ms. The urgent link leaves it at the end of a span,
  // and then tries once per span.
  expect(opened.length - before).toBe(5)
})

test('a link that depends on the other one waits for it, and counts anew', async () => {
  isThere = false
  checkConnect()
  await vi.advanceTimersByTimeAsync(1500)
  expect(shown()).toEqual([6, '9103'])
  canOpen = false
  await vi.advanceTimersByTimeAsync(20_000)
  // The sixth attempt still runs at 2 s. Only then does the loop see that it can't open, and sets
  // the count back.
  expect(shown()).toEqual([0, ''])
  const before = opened.length
  canOpen = true
  await vi.advanceTimersByTimeAsync(200)
  // Four attempts without a wait show that the count began at 1; the seventh would have waited 1
  // s.
  expect(opened.length - before).toBe(4)
})

test('nothing goes on once the connection has ended', async () => {
  isThere = false
  checkConnect()
  await vi.advanceTimersByTimeAsync(100)
  endConnection()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(opened).toHaveLength(4)
  // The fifth attempt is cut off in its wait, and `reopen` clears count and mask on its way out.
  expect(shown()).toEqual([0, ''])
})
