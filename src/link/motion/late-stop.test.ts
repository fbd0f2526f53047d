/*
 * Plays the two warnings about a stop that fails to arrive and counts the open dialogs. The first
 * test moves fake time forward to see one warning shared by several signals. The second writes
 * `lostStops` in the store and waits a tick, so that the watcher set up by `tellOfLostStops` can
 * open or close a dialog.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { dialogs } from '@/kit/dialogs/open'
import type { DialogLook } from '@/kit/dialogs/look'
import { dispatch, state } from '@/store'
import { forgetLostStop, tellOfLostStops, warnOfLateStop } from './late-stop'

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
  // Closing aborts no signal, so `insist` pauses for 5000 ms and asks again.
  dialogs.value[0].answer('close')
  expect(await shown()).toBe(0)
  expect(await shown(5000)).toBe(1)
  // The fourth is still late here; its abort ends the pause, and the loop with it.
  third.abort()
  dialogs.value[0].answer('close')
  fourth.abort()
  expect(await shown(5000)).toBe(0)
})

test('each control box that a stop has never reached is named until the operator closes that, or presses STOP again', async () => {
  tellOfLostStops()
  // The second list adds a dialog for B alone, and the third adds none, because `told` already
  // holds both addresses.
  for (const all of [['A'], ['A', 'B'], ['A', 'B']]) {
    dispatch('data/lostStops', all)
    await nextTick()
  }
  const texts = dialogs.value.map(({ props }) => (props as DialogLook).text)
  expect(texts).toEqual(
    ['A', 'B'].map((name) => expect.stringContaining(`control box ${name} may`)),
  )
  dialogs.value[0].answer('close')
  await nextTick()
  expect([state.data.lostStops, dialogs.value.length]).toEqual([['B'], 1])
  forgetLostStop('B')
  await nextTick()
  expect(dialogs.value).toEqual([])
})
