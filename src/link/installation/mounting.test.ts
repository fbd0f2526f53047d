/*
 * Checks which way up is derived from the gravity the arm reports, with the SDK replaced by a fake
 * that answers as each test says. All tests share the one `mounting`, so what a read leaves behind
 * is there for the next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { Refused } from '../sdk/refused'
import { mounting, up } from './mounting'

const getGravity = vi.hoisted(() => vi.fn<() => Promise<number[]>>())
vi.mock('../sdk/sdk', () => ({
  Refused: class extends Error {},
  getRobotProxy: () => ({ getRobotConfig: () => ({ getGravity }) }),
}))

dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('ipConnect/backendWsRes', true)
// Back to `Idle`, so that a later `Running` is a change that the watch on the mode notices.
afterEach(() => dispatch('data/robotStatusNow', 'Idle'))

test.each([
  ['stands', [0, 0, -9.81], [0, 0, 1]],
  ['hangs on a wall', [9.81, 0, 0], [-1, 0, 0]],
  ["hasn't told all yet", [0, -9.81], [0, 0, 1]],
  ["can't tell", new Refused('No such call'), [0, 0, 1]],
  ["wasn't heard", new Error('No answer'), undefined],
])('an arm that %s', async (_, gravity, direction) => {
  getGravity.mockImplementation(async () => {
    if (gravity instanceof Error) throw gravity
    return gravity
  })
  // Dropping the connection and taking it up again lets each case start without the value of the
  // one before.
  dispatch('ipConnect/backendWsRes', false)
  dispatch('ipConnect/backendWsRes', true)
  await mounting.reload()
  expect(up.value).toEqual(direction)
})

test('a failed read leaves what is known of the arm', async () => {
  getGravity.mockResolvedValueOnce([0, 0, 9.81]).mockRejectedValueOnce(new Error('No answer'))
  await mounting.reload()
  await mounting.reload()
  expect(up.value).toEqual([0, 0, -1])
})

test('an arm that can tell once it runs is asked again, and nobody guesses meanwhile', async () => {
  getGravity.mockResolvedValue([])
  await mounting.reload()
  let tell!: (gravity: number[]) => void
  // This promise stays open until `tell` is called, which keeps the read loading: with no
  // direction known, `up` is then unset rather than upright.
  getGravity.mockReturnValue(new Promise((resolve) => (tell = resolve)))
  dispatch('data/robotStatusNow', 'Running')
  await vi.waitFor(() => expect(up.value).toBe(undefined))
  tell([0, 0, 9.81])
  await vi.waitFor(() => expect(up.value).toEqual([0, 0, -1]))
})
