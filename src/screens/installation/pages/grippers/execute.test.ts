import { expect, test, vi } from 'vitest'
import type { GripperConfig } from '@/shared/wire/grippers'
import { dispatch } from '@/store'
import { answer } from '@test/helpers/operator'
import { execute } from './execute'
import type { Order } from './rows'
import type { Grippers } from './use-grippers'

vi.mock('./use-grippers', () => ({ knownAs: () => 'Electric' }))

test('a gripper is not worked under a running program, even where edits are allowed then', async () => {
  const change = vi.fn()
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
