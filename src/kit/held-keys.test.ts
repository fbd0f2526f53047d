import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { createApp } from '@test/helpers/no-page'
import { dispatch } from '@/store'
import { letGoOfAll, useHeldKeys, type HeldWork } from './held-keys'

/**
 * `vi.mock` is lifted above the imports, so what its factory uses must be hoisted too.
 */
const fingers = vi.hoisted(() => new Set<AbortController>())
vi.mock('./press', () => ({
  LONG_PRESS: 350,
  // The controller that came with the event is the finger itself: aborting it is lifting it.
  pressOn: ({ finger }: { finger: AbortController }) => (fingers.add(finger), finger),
  endPresses: () => fingers.forEach((finger) => finger.abort()),
}))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function openKeys(work: Partial<HeldWork<string>> = {}) {
  const sent: string[] = []
  let keys!: ReturnType<typeof useHeldKeys<string>>
  const app = createApp({
    setup() {
      keys = useHeldKeys<string>({
        keepAlive: { every: 100, send: (key) => sent.push(`alive ${key}`) },
        stop: (key, hadStarted) => sent.push(`${hadStarted ? 'stop' : 'idle stop'} ${key}`),
        ...work,
        // Stands after the spread, so a test's own `start` can't push out the log entry. Its
        // answer is passed on, as false or a promise decides what follows.
        start: (key) => (sent.push(`start ${key}`), work.start?.(key)),
      })
      return () => null
    },
  })
  app.mount({})
  function press(key: string) {
    const finger = new AbortController()
    keys.begin({ button: 0, finger } as unknown as PointerEvent, key)
    return () => finger.abort()
  }
  return { sent, press, app }
}

test('a press ends with one stop, however it ends', async () => {
  const may = ref(true)
  const { sent, press, app } = openKeys({ mayGoOn: () => may.value })
  const ends = [
    (lift: () => void) => lift(),
    () => (may.value = false),
    () => dispatch('data/isStopPressed', true),
    () => app.unmount(),
  ]
  for (const end of ends) {
    may.value = true
    dispatch('data/isStopPressed', false)
    const lift = press('gas')
    await vi.advanceTimersByTimeAsync(460)
    end(lift)
    await vi.advanceTimersByTimeAsync(1000)
    expect(sent).toEqual(['start gas', 'alive gas', 'stop gas'])
    // The finger is lifted after the press has ended otherwise; a second stop would make four
    // entries.
    lift()
    expect(sent.splice(0)).toHaveLength(3)
  }
})

test('a short, a refused and a failed press keep nothing alive, nor does a late answer', async () => {
  const answers: Record<string, () => unknown> = {
    // False clears `held`, hence "idle stop"; a rejection leaves it set, hence "stop".
    refused: () => false,
    failed: () => Promise.reject(new Error('no')),
    // Started at 350, it answers at 2350, long after the finger left at 1000.
    late: () => new Promise((answer) => setTimeout(answer, 2000)),
  }
  const { sent, press } = openKeys({ start: (key) => answers[key]() })
  for (const key of ['short', ...Object.keys(answers)]) {
    const lift = press(key)
    await vi.advanceTimersByTimeAsync(key === 'short' ? 300 : 1000)
    lift()
    await vi.advanceTimersByTimeAsync(3000)
  }
  expect(sent.join()).toBe(
    'idle stop short,start refused,idle stop refused,start failed,stop failed,start late,stop late',
  )
})

test('a second finger takes over, and lifting the first stops it too', async () => {
  // With 0 there is no pause: `begin` starts the key before it returns, and the second `begin`
  // stops the first key before starting its own.
  const { sent, press } = openKeys({ after: 0 })
  const liftFirst = press('ahead')
  press('left')
  await vi.advanceTimersByTimeAsync(110)
  liftFirst()
  await vi.advanceTimersByTimeAsync(1000)
  expect(sent).toEqual(['start ahead', 'stop ahead', 'start left', 'alive left', 'stop left'])
})

test('a key is let go when the page was too busy to keep its machine going', async () => {
  const { sent, press } = openKeys()
  press('gas')
  await vi.advanceTimersByTimeAsync(460)
  // The last word went out at 450. At the next one the clock stands at least 600 ms later, over
  // the limit of 500, so the key ends instead of sending.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 600)
  await vi.advanceTimersByTimeAsync(1000)
  now.mockRestore()
  expect(sent).toEqual(['start gas', 'alive gas', 'stop gas'])
})

test('who leaves a control box ends what is held there, and waits until its machine has answered', async () => {
  const { sent, press } = openKeys({
    stop: () => new Promise((answer) => setTimeout(answer, 300)).then(() => sent.push('stopped')),
  })
  press('gas')
  await vi.advanceTimersByTimeAsync(360)
  const isLetGo = letGoOfAll()
  await vi.advanceTimersByTimeAsync(300)
  // The stop is awaited first; by then it has left the set, so the second call finds nothing to
  // wait for.
  expect([await isLetGo, sent, letGoOfAll()]).toEqual([true, ['start gas', 'stopped'], undefined])
})
