/*
 * Runs `execute` against a stubbed page, stubbed controller calls and a service that answers true,
 * and checks when a gripper has to stay still. The stubbed `change` decides whether the settings
 * get stored and what happens meanwhile, so each test steers the run from there.
 */
import { expect, test, vi } from 'vitest'
import type { GripperConfig } from '@/shared/wire/grippers'
import { dispatch } from '@/store'
import { answer } from '@test/helpers/operator'
import { callGripper } from './calls'
import { execute } from './execute'
import type { Order } from './rows'
import type { Grippers } from './use-grippers'

vi.mock('./use-grippers', () => ({ nameInController: () => 'Electric' }))
vi.mock('./calls', () => ({ callGripper: vi.fn(async () => 0) }))
vi.mock('@/link/api/service', () => ({ $service: async () => true }))

test('a gripper is not worked under a running program, even where edits are allowed then', async () => {
  // Gives false without calling its argument, so a permitted run ends right there. Being reached
  // is all that the test checks.
  const change = vi.fn(async () => false)
  const grippers = { page: { change } } as unknown as Grippers
  const run = () => execute(grippers, { enable: true } as GripperConfig, {} as Order)
  dispatch('data/runProgramEditState', true)
  dispatch('data/runStatusNow', 'Running')
  await Promise.all([run(), answer('cancel')])
  expect(change).not.toHaveBeenCalled()

  dispatch('data/runStatusNow', 'Stopped')
  await run()
  expect(change).toHaveBeenCalledOnce()
})

test.each([false, true])(
  'with STOP tapped and released meanwhile (%s) a gripper does not move',
  async (isTapped) => {
    const change = async (store: () => Promise<void>) => {
      // STOP is down and up again before the settings are stored, so a check for a button still
      // held would miss it.
      for (const isPressed of isTapped ? [true, false] : [])
        dispatch('data/isStopPressed', isPressed)
      await store()
      return true
    }
    const grippers = { page: { change } } as unknown as Grippers
    // The mock keeps its calls from one case to the next; the second case would otherwise count
    // those of the first.
    vi.mocked(callGripper).mockClear()
    await execute(grippers, { enable: true } as GripperConfig, { position: 0.01 } as Order)
    const calls = vi.mocked(callGripper).mock.calls.map(([name]) => name)
    // No angle call is expected: the order has no angle and the gripper no model.
    expect(calls).toEqual(isTapped ? [] : ['gripperSetPosition', 'gripperMove'])
  },
)
