/*
 * Drives `stopMoveForSure` against a fake robot under fake timers, and reads in `robot.calls`
 * whether a stop goes out that is no longer due.
 */
import { expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { MoveTypeEnum } from '@/shared/wire/socket'
import { dispatch } from '@/store'
import { stopMoveForSure } from './stop-moving'
import { resendStops } from './until-confirmed'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

test('a stop that the next link has brought is not sent again when the one before has waited in vain', async () => {
  vi.useFakeTimers()
  dispatch('ipConnect/backendIP', 'A')
  const link = { address: 'A', signal: new AbortController().signal }
  const inVain = new Promise((_, fail) => setTimeout(fail, 6000, new Error('no answer')))
  robot.answer.stopJoint = inVain
  const isStopped = stopMoveForSure(MoveTypeEnum.MOVE_JOINT, link)
  await vi.advanceTimersByTimeAsync(3000)
  robot.answer.stopJoint = 0
  resendStops(link)
  expect(await isStopped).toBe(true)
  robot.calls = []
  // The first call fails at 6000 ms, within these 10 s. Its loop then pauses with the turn that
  // `resendStops` has aborted, so the pause rejects before a second attempt.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(robot.calls).toEqual([])
  vi.useRealTimers()
})

test('a late stop for the control box before does not stop the arm of this one', async () => {
  vi.useFakeTimers()
  dispatch('ipConnect/backendIP', 'B')
  robot.calls = []
  // The store holds B, so the stop keeps its own target, whose signal is already aborted.
  void stopMoveForSure(MoveTypeEnum.MOVE_JOINT, { address: 'A', signal: AbortSignal.abort() })
  await vi.advanceTimersByTimeAsync(1000)
  expect(robot.calls).toEqual([])
  vi.useRealTimers()
})
