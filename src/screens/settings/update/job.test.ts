/*
 * Drives `showJob` with fake timers and a scripted box, to check when a job counts as stalled,
 * failed or ended.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/kit/dialogs/open'
import { endOwner } from '@/kit/owner'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { showJob, type Job, type JobView } from './job'

beforeEach(() => {
  vi.useFakeTimers()
  // Restores the link for each test, since one of them takes it down.
  dispatch('ipConnect/backendWsRes', true)
})
afterEach(() => endOwner('box'))

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

function begin(job: Partial<Job>) {
  const told = { status: 1, number: 0, endTag: false }
  // Copies `told` at every call, so a test steers the running job by changing that object.
  const look = vi.fn(async () => ({ ...told }))
  const shown = showJob({ kind: 'firmware', start: async () => {}, look, ...job })
  return { ...shown, told, look, view: (dialogs.value[0].props as { view: JobView }).view }
}

test('firmware that stands still for a minute is warned of once, and followed on', async () => {
  const { told, view, isDone } = begin({})
  await seconds(50)
  // The changed number sets the count of vain looks back to 0, so the next 55 seconds stay below
  // the limit of 60 although 105 have passed. For firmware only `endTag` ends the job, not 100.
  told.number = 100 // not yet the end
  await seconds(55)
  expect(view).toMatchObject({ state: 'running', isStalled: false })
  await seconds(100)
  expect(view.isStalled).toBe(true)
  expect(dialogs.value.map(({ props }) => props)).toMatchObject([{}, { title: 'Update Warning' }])

  told.endTag = true
  await seconds(1)
  expect(await isDone).toBe(true)
})

test('a lost answer or link is no failure, a refused start is one', async () => {
  const { look, told, view } = begin({ start: () => Promise.reject(new Unanswered('Timeout')) })
  look.mockRejectedValueOnce(new Handled('Network error'))
  await seconds(2)
  dispatch('ipConnect/backendWsRes', false)
  await seconds(5)
  dispatch('ipConnect/backendWsRes', true)
  expect(view.state).toBe('running')
  told.status = 0
  await seconds(2)
  expect(view.state).toBe('failed')

  // Clears away the first job's dialog, because `begin` takes its view from the first one in the
  // list.
  endOwner('box')
  const refused = begin({ start: () => Promise.reject(new Handled('Refused')) })
  expect(await refused.isDone).toBe(false)
  expect(refused.view.state).toBe('failed')
  // A refusal ends the job before the first look.
  expect(refused.look).not.toHaveBeenCalled()
})

test('Exit ends the polling', async () => {
  const { look, isDone } = begin({ kind: 'download' })
  await seconds(2)
  endOwner('box')
  expect(await isDone).toBe(false)
  // Forgets the looks made while the job ran, so that the last line counts only those after its
  // end.
  look.mockClear()
  await seconds(5)
  expect(look).not.toHaveBeenCalled()
})
