import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StoreSession } from './session'
import { Upgrade } from './upgrade'

const toast = vi.hoisted(() => vi.fn())
vi.mock('@/kit/toast', () => ({ toast }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  toast.mockClear()
})

/** The upgrade of a store that failed its start-up, and so has no channel yet. */
function upgradeOf({ opens = false, tellsVersion = true }) {
  const store = {
    signal: new AbortController().signal,
    view: { menu: 'maintenance', isShown: true },
    ask: vi
      .fn()
      .mockRejectedValueOnce(new Error('Network error'))
      .mockResolvedValue({ data: true }),
    config: { reload: async () => {}, failed: !tellsVersion },
    listen: () => void Object.assign(store, { channel: { isOpen: opens } }),
  }
  return new Upgrade(store as unknown as StoreSession)
}

test.each([
  ['no channel opens', {}, false, 'contact technical support'],
  ['a message without a state comes', { opens: true }, true, undefined],
  ['the version is not told then', { opens: true, tellsVersion: false }, true, 'upgrade failed'],
])('the waiting ends after three minutes when %s', async (_, store, isPushed, complaint) => {
  const upgrade = upgradeOf(store)
  void upgrade.begin()
  if (isPushed) void upgrade.hear(undefined)
  await vi.advanceTimersByTimeAsync(179_999)
  expect(upgrade.isRunning.value).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(upgrade.isRunning.value).toBe(false)
  expect(toast.mock.calls).toEqual(complaint ? [[expect.stringContaining(complaint), 'error']] : [])
})

test('an open channel that says the upgrade goes on is waited for', async () => {
  const upgrade = upgradeOf({ opens: true })
  void upgrade.begin()
  void upgrade.hear(1)
  await vi.advanceTimersByTimeAsync(600_000)
  expect([upgrade.isRunning.value, toast.mock.calls]).toEqual([true, []])
})

test('an end in a gap of the network is found also when the first request is lost', async () => {
  const upgrade = upgradeOf({ opens: true })
  void upgrade.begin()
  await upgrade.lookForEnd()
  expect(upgrade.isRunning.value).toBe(false)
})
