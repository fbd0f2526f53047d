/*
 * Checks that the request to start a tree's program is aborted once the program runs, and that
 * `run` takes this as success.
 */
import { expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { treeRun } from './run-tree'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

test('the order to run ends with the running program: no browser can repeat it', async () => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  let life: AbortSignal | undefined
  // Never answers: only the abort settles it, so `isStarted` can't resolve earlier.
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    life = signal!
    return new Promise((_, reject) => life!.addEventListener('abort', () => reject(life!.reason)))
  })
  const isStarted = treeRun.run(async (order) => void (await order()))
  await vi.waitUntil(() => life)
  expect(life!.aborted).toBe(false)
  dispatch('data/runStatusNow', 'Running')
  await isStarted
  expect(life!.aborted).toBe(true)
})
