import { beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dispatch } from '@/store'
import { emit } from '@/store/bus'
import { serveRuns } from './run-control'

const run = vi.hoisted(() => vi.fn())
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/program/session', () => ({ program: () => ({ run }) }))
vi.mock('@/program/status', () => ({ reportStatus() {} }))
vi.mock('./may-go', () => ({ mayGo: async () => true }))
vi.mock('./drive-to', () => ({}))

serveRuns()
dispatch('data/runStatusNow', 'Stopped')
beforeEach(() => void run.mockReset())

/** Gives what a program asks last, before its script goes out. */
async function prepareRun(): Promise<() => Promise<boolean>> {
  emit('runProgram')
  await vi.waitUntil(() => run.mock.lastCall)
  return run.mock.lastCall![0]
}

test('Stop calls off a run that is being prepared', async () => {
  const mayStart = await prepareRun()
  emit('stopProgram')
  expect(await mayStart()).toBe(false)
})

test('Stop reaches a run that the controller has not reported yet', async () => {
  const mayStart = await prepareRun()
  expect(await mayStart()).toBe(true)
  emit('stopProgram')
  await expect.poll(() => robot.calls).toContain('getRuntimeMachine().abort()')
})
