import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { ask } from '@/kit/ask'
import { dispatch, state } from '@/store'
import { compareClocks, readControllerClock } from './clocks'
import { currentArm, type Connection } from './connection'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/ask', () => ({ ask: vi.fn() }))

const backend = fakeBackend()
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  { what: 'one busy moment of the page', delays: [2000, 40], asked: 2, ahead: 20 },
  { what: 'a slow network', delays: [400, 300, 600, 400, 400, 40], asked: 5, ahead: 150 },
])('after $what both clocks, which agree, are known to', async ({ delays, asked, ahead }) => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  backend.asked = []
  // The answer is given at once, and heard late.
  Object.defineProperty(backend.answer, 'GET /api/settings/preferences/dateTime', {
    configurable: true,
    get() {
      const dateTime = new Date().toISOString()
      vi.setSystemTime(Date.now() + delays[backend.asked.length - 1])
      return { dateTime }
    },
  })
  await readControllerClock(currentArm())
  expect([backend.asked.length, state.data.controlBoxTimeDiffer]).toEqual([asked, ahead])
})

test.each([
  { differ: 14_999, took: 10, isAsked: false },
  { differ: 15_000, took: 10, isAsked: true },
  { differ: 16_000, took: 2000, isAsked: false }, // of these the question has spent two seconds on its way
])('clocks that $differ ms apart after $took ms: asked $isAsked', async (row) => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  vi.mocked(ask).mockClear()
  Object.defineProperty(backend.answer, 'POST /api/settings/preferences/get-time-interVal', {
    configurable: true,
    get() {
      vi.setSystemTime(Date.now() + row.took)
      return row.differ
    },
  })
  await compareClocks(currentArm() as Connection)
  expect(ask).toHaveBeenCalledTimes(Number(row.isAsked))
})
