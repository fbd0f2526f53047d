/*
 * Resumes a program under four outcomes and counts the toasts that the operator gets.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { toast } from '@/kit/toast'
import type { RuntimeState } from '@/shared/robot/constants'
import { Handled } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { resumeProgram } from './run-program'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * A `Handled` error means that the operator was already told, so `mustRun` gives false without a
 * wait or a second toast.
 */
const linkLost = async () => {
  throw new Handled('The link to the controller was closed')
}

// The answers are functions, so that the rejected promise of `linkLost` first exists in its own
// case.
test.each<[string, () => unknown, RuntimeState, isTold: boolean]>([
  ['was refused', () => 1, 'Paused', true],
  ['got no answer', () => new Error('too late'), 'Paused', true],
  ['runs although the answer was lost', () => new Error('too late'), 'Running', false],
  ['went out on a link that broke, and may run', linkLost, 'Paused', false],
])('a program that %s', async (_, answer, state, isTold) => {
  vi.mocked(toast).mockClear()
  robot.answer = { resume: answer() }
  dispatch('data/runStatusNow', state)
  const order = resumeProgram()
  // Long enough for the pause after a failure, when the run status decides whether to complain.
  await vi.advanceTimersByTimeAsync(1500)
  await order
  expect(toast).toHaveBeenCalledTimes(Number(isTold))
})
