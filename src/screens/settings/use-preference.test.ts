import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from '@test/helpers/no-page'
import { usePreference } from './use-preference'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a panel that is left and opened again reads behind what it has sent', async () => {
  let stored = 'old'
  const write = async (value: string) => {
    await new Promise((answer) => setTimeout(answer, 1000))
    stored = value
  }
  function openPanel() {
    let preference!: ReturnType<typeof usePreference<string>>
    const app = createApp({
      setup() {
        preference = usePreference(async () => stored, write)
        return () => null
      },
    })
    app.mount({})
    return { app, preference }
  }
  const { app, preference } = openPanel()
  await vi.advanceTimersByTimeAsync(0)
  void preference.send('new')
  app.unmount()
  const again = openPanel().preference
  await vi.advanceTimersByTimeAsync(900)
  expect([again.value, again.loading]).toEqual([undefined, true])
  await vi.advanceTimersByTimeAsync(100)
  expect(again.value).toBe('new')
})
