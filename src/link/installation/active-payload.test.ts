/*
 * Plays a program run against a faked backend whose payload answer is swapped underway, and checks
 * what `activePayload` holds. The link and a running arm are set up first, because the follower
 * asks only while a program runs on an arm that can tell.
 */
import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dispatch } from '@/store'
import { activePayload, followPayloadOfProgram } from './active-payload'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

test('what a program has put on the arm of an older box is still known once that is off', async () => {
  const backend = fakeBackend()
  const carries = (mass: number) =>
    (backend.answer['GET /api/installation/general/payload/now'] = { mass, cog: [0, 0, 0.1] })
  // The follower reads again every 2000 ms, so the wait has to outlast one such turn.
  const isKnown = (mass: number) =>
    vi.waitFor(() => expect(activePayload.value).toMatchObject({ mass }), { timeout: 4000 })
  carries(0)
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/vuroSDKVersion', 23_000)
  dispatch('data/robotStatusNow', 'Running')
  followPayloadOfProgram()

  dispatch('data/runStatusNow', 'Running')
  await isKnown(0)
  carries(3)
  await isKnown(3)
  carries(0) // as it would say of an arm that is off
  // 23000 is below 24000 and the arm is no longer Running, so `read` gives back the 3 it holds and
  // never meets the 0.
  dispatch('data/robotStatusNow', 'PowerOff')
  dispatch('data/runStatusNow', 'Stopped')
  await activePayload.read()
  expect(activePayload.value).toMatchObject({ mass: 3 })
})
