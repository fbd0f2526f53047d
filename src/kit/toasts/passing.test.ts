/*
 * Follows the shared map of toasts through fake time.
 */
import { expect, test, vi } from 'vitest'
import { toast } from '../toast'
import { passing } from './passing'

const shown = () => [...passing.values()].map(({ text }) => text)

test('the same toast again is shown once and lasts anew; one without a duration stays until it is closed', () => {
  vi.useFakeTimers()
  const close = toast('Stay', 'info', 0)
  toast('Saved')
  vi.advanceTimersByTime(2000)
  toast('Saved')
  vi.advanceTimersByTime(2000)
  // The second call, at 2000, moved the end from 3000 to 5000, so at 4000 it is still there.
  expect(shown()).toEqual(['Stay', 'Saved'])
  vi.advanceTimersByTime(1000)
  expect(shown()).toEqual(['Stay'])
  close()
  expect(shown()).toEqual([])
})
