/*
 * Tests restart and shutdown of the control box with a stubbed `fetch`, which records the requests
 * in `asked` and answers as `isAccepted` and `looksUntilUp` say. An order is one request; after a
 * restart `/info` is asked until it answers, the time is up or the operator returns early. The
 * tests also count how often the operator is told something and sent back to the choice.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tell } from '@/kit/ask'
import { dispatch } from '@/store'
import { backToChoice } from '../connection'
import { executeOperation, restartNotice, returnFromRestart } from './power-operation'

vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('../connection', () => ({
  backToChoice: vi.fn(),
  // Empties the address, so an operation that read it only after this would ask no box.
  bothDisConnect: async () => dispatch('ipConnect/backendIP', ''),
}))

let asked: string[]
let isAccepted: boolean
/**
 * Number of the first look that succeeds: with 4, three fail. `Infinity` stays `Infinity` when
 * counted down, so the box never comes back.
 */
let looksUntilUp: number
vi.stubGlobal('fetch', async (url: string) => {
  asked.push(url.replace(/^http:..|.api.settings/g, ''))
  if (!url.endsWith('/info')) return new Response(`{"code":200,"data":${isAccepted}}`)
  if (--looksUntilUp > 0) throw new TypeError('Failed to fetch')
  return new Response('{"code":200,"data":{}}')
})

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  asked = []
  isAccepted = true
  looksUntilUp = 1
  dispatch('ipConnect/backendIP', '127.0.11.5')
})
afterEach(() => void vi.useRealTimers())

test('a restart waits until the box answers again, then the operator chooses anew', async () => {
  looksUntilUp = 4
  const start = Date.now()
  const over = executeOperation('hotRestart', { contentText: 'Wait' })
  await vi.advanceTimersByTimeAsync(11_900)
  expect([restartNotice.value, vi.mocked(backToChoice).mock.calls]).toEqual(['Wait', []])
  await vi.advanceTimersByTimeAsync(200)
  expect(await over).toBe(true)
  expect(Date.now() - start).toBeLessThan(12_200)
  expect(asked[0]).toBe('127.0.11.5:8090/preferences/warm-reboot')
  // One order and four looks.
  expect([asked.length, restartNotice.value]).toEqual([5, ''])
  expect(backToChoice).toHaveBeenCalledOnce()
})

test('what is refused or never comes back is told before the operator chooses anew', async () => {
  // A refusal is an HTTP success with `data` false, not a failed request.
  isAccepted = false
  expect(await executeOperation('shutdown')).toBe(false)
  isAccepted = true
  looksUntilUp = Infinity
  const over = executeOperation('systemRestart', { ip: '127.0.11.5' })
  await vi.advanceTimersByTimeAsync(301_000)
  expect(await over).toBe(false)
  expect(vi.mocked(tell).mock.calls.map(([text]) => text)).toHaveLength(2)
  expect(backToChoice).toHaveBeenCalledTimes(2)
})

test('a shutdown is not waited for, and nobody must wait for a restart', async () => {
  expect(await executeOperation('shutdown')).toBe(true)
  expect(asked).toEqual(['127.0.11.5:8090/preferences/shutdown'])

  looksUntilUp = Infinity
  const over = executeOperation('hotRestart', { ip: '127.0.11.5' })
  await vi.advanceTimersByTimeAsync(7000)
  // Taken before the return: one more look in the next 7 s would show that the wait went on.
  const looks = asked.length
  returnFromRestart()
  expect(await over).toBe(false)
  await vi.advanceTimersByTimeAsync(7000)
  expect([asked.length, restartNotice.value]).toEqual([looks, ''])
  expect(tell).not.toHaveBeenCalled()
  // One for the shutdown, one for the return.
  expect(backToChoice).toHaveBeenCalledTimes(2)
})
