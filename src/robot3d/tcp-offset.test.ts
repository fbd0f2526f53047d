/*
 * Takes `applyTcpOffset` through one long story with a fake controller and the real store: no
 * link, a running program, a stopped one, two calls at once and a refusal. Each step builds on the
 * offset, count and store state left by those before.
 */
import { expect, test, vi } from 'vitest'
import type { RobotConfig } from '@/shared/wire/robot'
import { dispatch } from '@/store'
import { applyTcpOffset } from './tcp-offset'

/**
 * Vitest moves `vi.mock` above the imports, so what its factory uses must be hoisted too.
 */
const config = vi.hoisted(() => ({ active: [0, 0, 0, 0, 0, 0], sets: 0, code: 0 }))
vi.mock('@/link/sdk/sdk', () => {
  const getRobotConfig = () =>
    ({
      getTcpOffset: async () => config.active,
      async setTcpOffset(offset) {
        if (!config.code) config.active = offset
        config.sets++
        return config.code
      },
    }) satisfies Partial<RobotConfig>
  return { getRobotProxy: () => ({ getRobotConfig }) }
})

test('the controller takes over another tool offset, but never under a running program', async () => {
  const tool = [0, 0, 0.1, 0, 0, 0]
  await applyTcpOffset(tool)
  expect(config.sets).toBe(0) // no link yet
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/runStatusNow', 'Running')
  expect([await applyTcpOffset(tool), config.sets]).toEqual([false, 0])
  // 1e-9 is within the rounding of 1e-6, so the offset counts as active although the program runs.
  expect(await applyTcpOffset([0, 0, 1e-9, 0, 0, 0])).toBe(true) // it works with this one

  dispatch('data/runStatusNow', 'Stopped')
  expect(await applyTcpOffset(tool)).toBe(true)
  expect(await applyTcpOffset([...tool])).toBe(true)
  await applyTcpOffset([])
  expect(config).toEqual({ active: tool, sets: 1, code: 0 })

  // there and back: the last one counts
  await Promise.all([applyTcpOffset([1, 0, 0, 0, 0, 0]), applyTcpOffset([...tool])])
  // The first call finds itself outdated after its await and sends nothing.
  expect(config.active).toEqual(tool)

  config.code = 1
  expect(await applyTcpOffset([1, 0, 0, 0, 0, 0])).toBe(1)
})
