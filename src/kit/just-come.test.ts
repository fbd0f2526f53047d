/*
 * Follows one held finger on a fake clock: its lifting at 300 ms begins the 400 ms anew, so the
 * marks stay until 700.
 */
import { expect, test, vi } from 'vitest'
import { useJustCome } from './just-come'

vi.mock('./taps', () => ({ isTouched: () => true }))

test('what has come over a held key takes no tap until its finger had time to press that again', () => {
  vi.useFakeTimers()
  const screen = new EventTarget()
  // The code listens on the global object, so an event target takes its place here.
  vi.stubGlobal('addEventListener', screen.addEventListener.bind(screen))
  const justCome = useJustCome(() => 'an alarm')
  vi.advanceTimersByTime(300)
  screen.dispatchEvent(new Event('pointerup'))
  vi.advanceTimersByTime(300)
  // 600 ms in all, but only 300 since the finger was lifted.
  expect(justCome.value).toHaveProperty('data-just-come')
  vi.advanceTimersByTime(100)
  expect(justCome.value).toEqual({})
})
