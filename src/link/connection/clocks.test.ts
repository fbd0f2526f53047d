import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dispatch, state } from '@/store'
import { readControllerClock } from './clocks'
import { currentArm } from './connection'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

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
