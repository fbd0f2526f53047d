import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { untilConfirmed } from '../motion/until-confirmed'
import { putArmBack } from './before-leaving'
import { currentArm } from './connection'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
beforeEach(() => {
  vi.useFakeTimers()
  dispatch('ipConnect/controlWsRes', true)
})
afterEach(() => void vi.useRealTimers())

test('a stop is answered before the page leaves its arm, but a silent controller keeps nobody', async () => {
  let isTaken = false
  setTimeout(() => (isTaken = true), 1000)
  for (const [isAnswered, after] of [
    [true, 1500],
    [false, 10_000],
  ] as const) {
    const stop = isAnswered ? async () => isTaken : () => new Promise<boolean>(() => {})
    void untilConfirmed(stop, currentArm()).catch(() => {})
    const isDone = vi.fn()
    putArmBack()!.then(isDone)
    await vi.advanceTimersByTimeAsync(900)
    expect(isDone).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(after)
    expect(isDone).toHaveBeenCalledExactlyOnceWith(isAnswered)
  }
})
