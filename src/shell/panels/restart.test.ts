/*
 * Checks which kind of restart a control box gets, and that a failed preparation stops the restart
 * and lifts the mask.
 */
import { expect, test, vi } from 'vitest'
import { executeOperation } from '@/link/power/power-operation'
import { dispatch, state } from '@/store'
import { isRestarting, restart, restartOf } from './restart'

// Keeps the test from sending a real power command and lets it count the calls.
vi.mock('@/link/power/power-operation', () => ({ executeOperation: vi.fn() }))

// The first and last rows differ only in version: 1.15.0 restarts hot, even without reboot
// support, where 1.14.0 must shut down.
test.each([
  ['1.15.0', false, 'software', 'hotRestart'],
  ['1.15.0', true, 'system', 'systemRestart'],
  ['1.15.0', false, 'system', 'shutdown'],
  ['1.14.0', true, 'software', 'systemRestart'],
  ['1.14.0', false, 'software', 'shutdown'],
] as const)(
  'at %s, able to reboot: %s, a new %s takes a %s',
  (version, isRebootSupport, what, operation) => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    dispatch('data/uniqueFunction', { ...state.data.uniqueFunction, isRebootSupport })
    expect(restartOf(what)).toBe(operation)
  },
)

test('nothing restarts and no mask stays when what comes first fails', async () => {
  expect(await restart('hotRestart', async () => false)).toBe(false)
  // The error reaches the caller unchanged.
  await expect(restart('hotRestart', () => Promise.reject(new Error('No')))).rejects.toThrow('No')
  // Covers both attempts above.
  expect(executeOperation).not.toHaveBeenCalled()
  expect(isRestarting.value).toBe(false)
})
