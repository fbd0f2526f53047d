import { expect, test, vi } from 'vitest'
import { dialogs } from '@/kit/dialogs/open'
import { warnOfLateStop } from './late-stop'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

test('several late stops are told once, and again after a while, until the last has arrived', async () => {
  vi.useFakeTimers()
  async function shown(after = 0) {
    await vi.advanceTimersByTimeAsync(after)
    return dialogs.value.length
  }
  const [first, second, third, fourth] = Array.from({ length: 4 }, () => new AbortController())

  for (const { signal } of [first, second]) void warnOfLateStop(signal)
  expect(await shown(2000)).toBe(1)
  const [warning] = dialogs.value
  first.abort()
  await shown()
  expect(dialogs.value).toEqual([warning]) // not another one, which would flash up
  second.abort()
  expect(await shown()).toBe(0)

  for (const { signal } of [third, fourth]) void warnOfLateStop(signal)
  expect(await shown(2000)).toBe(1)
  dialogs.value[0].answer('close')
  expect(await shown()).toBe(0)
  expect(await shown(5000)).toBe(1)
  third.abort()
  dialogs.value[0].answer('close')
  fourth.abort()
  expect(await shown(5000)).toBe(0)
})
