/*
 * Checks what a settings panel shows when it is reopened while its last change is still on the
 * way. `openDuring` opens a panel, sends a value, closes it, and opens it again along with a
 * different one. The tests then move fake time forward and look at both.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { createApp } from '@test/helpers/no-page'
import { usePreference } from './use-preference'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** What a panel shows when it is opened while a change that it has sent before takes so long. */
async function openDuring(ms: number) {
  // Plays the box: both panels read it, and a write reaches it after `ms`.
  let stored = 'old'
  let preference!: ReturnType<typeof usePreference<string>>
  const write = async (value: string) => {
    await new Promise((answer) => setTimeout(answer, ms))
    stored = value
  }
  // A new component object per call. Pending changes are kept by component, so `own` meets its
  // earlier one and another panel doesn't.
  const panel = () => ({
    setup() {
      preference = usePreference(async () => stored, write)
      return () => null
    },
  })
  const open = (panel: object) => {
    const app = createApp(() => h(panel))
    app.mount({})
    return { app, preference }
  }
  const own = panel()
  const { app } = open(own)
  // Lets the first read finish, as a value sent before that is refused.
  await vi.advanceTimersByTimeAsync(0)
  void preference.send('new')
  app.unmount()
  return { again: open(own).preference, other: open(panel()).preference }
}

test('a panel that is left and opened again reads behind what it has sent', async () => {
  const { again } = await openDuring(1000)
  await vi.advanceTimersByTimeAsync(900)
  expect([again.value, again.loading]).toEqual([undefined, true])
  await vi.advanceTimersByTimeAsync(100)
  expect([again.value, again.isApplying]).toEqual(['new', false])
})

test('a change that takes the box long locks its own panel, which shows what is known, and no other', async () => {
  const { again, other } = await openDuring(20_000)
  await vi.advanceTimersByTimeAsync(100)
  expect([other.value, other.isApplying]).toEqual(['old', false])
  // 2000 ms in, the read has stopped waiting for the write: the old value is shown but locked.
  await vi.advanceTimersByTimeAsync(1900)
  expect([again.value, again.isApplying, again.isOld]).toEqual(['old', true, true])
  // At 20,000 ms the write ends, and the queued reload brings the new value.
  await vi.advanceTimersByTimeAsync(18_000)
  expect([again.value, again.isApplying, again.isOld]).toEqual(['new', false, false])
})
