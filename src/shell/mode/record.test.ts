/*
 * Checks how recorded modes reach the backend, with fake timers and a fetch stub that can fail:
 * choices keep their order, a failed one is repeated, and a late one is repeated only if the arm
 * still has that mode.
 */
import { expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { OperationalMode } from '@/shared/robot/constants'
import { dispatch } from '@/store'
import { modeRecorded, recordMode } from './record'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

test('a mode is told until the backend has answered, before the next one, unless it was left', async () => {
  vi.useFakeTimers()
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  const told: unknown[] = []
  let isAway = true
  // The mode is noted before the failure, so told counts attempts and not successes.
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    told.push(JSON.parse(body).operationalMode)
    if (isAway) throw new TypeError('Failed to fetch')
    return Response.json({ code: 200, data: true })
  })
  const { Automatic, Manual } = OperationalMode
  recordMode({ operationalMode: Manual })
  recordMode({ operationalMode: Automatic })
  const isRecorded = vi.fn()
  void modeRecorded().then(isRecorded)
  await vi.advanceTimersByTimeAsync(500)
  // Automatic waits in the queue behind the unanswered Manual, and modeRecorded waits behind both.
  expect([told, isRecorded.mock.calls.length]).toEqual([[Manual], 0])
  isAway = false
  await vi.advanceTimersByTimeAsync(1100)
  expect([told, isRecorded.mock.calls.length]).toEqual([[Manual, Manual, Automatic], 1])

  told.length = 0
  robot.answer.isLinkModeEnabled = false
  for (const now of ['Manual', 'Automatic']) {
    isAway = true
    recordMode({ operationalMode: Automatic, linkMode: false })
    dispatch('ipConnect/backendWsRes', false)
    // Long enough for the repeat to count as late, so the arm is asked for its mode first.
    await vi.advanceTimersByTimeAsync(600_000)
    isAway = false
    robot.answer.getOperationalMode = now // somebody else may have chosen it
    dispatch('ipConnect/backendWsRes', true)
    await vi.advanceTimersByTimeAsync(1000)
  }
  // The round with "Manual" gives one attempt, as the choice is outdated by then; the round with
  // "Automatic" gives two.
  expect(told).toEqual([Automatic, Automatic, Automatic])
  vi.useRealTimers()
})
