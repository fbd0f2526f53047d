/*
 * Runs the check of the safety limits against a fake backend, answers its dialog and compares the
 * requests that change something. Powering off is mocked, so each case decides whether the arm
 * went off. The order matters: the limits are corrected first and applied after.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dialogs } from '@/kit/dialogs/open'
import { powerOffAndWait } from '@/link/power/power'
import { dispatch, state } from '@/store'
import { safetyRound } from '../safety/apply'
import { checkLimits } from './limits'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/link/power/power', () => ({ powerOffAndWait: vi.fn() }))

const backend = fakeBackend()
const CHECK = 'GET /api/installation/safety/verify-data-available'
const CORRECT = 'POST /api/installation/safety/make-data-available'
const APPLY = 'PUT /api/installation/safety/apply'

/**
 * Returns the requests of one check without the reads. The dialog must be answered while the check
 * is still pending, so its promise is awaited last.
 */
async function check(answer: string) {
  backend.asked = []
  const checked = checkLimits()
  await expect.poll(() => dialogs.value).toHaveLength(1)
  dialogs.value[0].answer(answer)
  await new Promise((done) => setTimeout(done, 50))
  // Closes a dialog that followed the first, such as the message that powering off failed;
  // otherwise the check would not end.
  dialogs.value.at(0)?.answer()
  await checked
  return backend.asked.filter((service) => !service.startsWith('GET'))
}

beforeEach(() => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('data/robotStatusNow', 'Running')
  backend.answer = {
    [CHECK]: { jointLimit: true, robotLimit: false },
    [CORRECT]: true,
    [APPLY]: true,
  }
})

test('limits of another arm are corrected once the arm is off, or not at all', async () => {
  vi.mocked(powerOffAndWait).mockResolvedValueOnce(true)
  const round = safetyRound.value
  expect(await check('ok')).toEqual([CORRECT, APPLY])
  // An open page would send the old ones back with its next edit, and the file lacks the new ones.
  expect([safetyRound.value, state.data.installationDataIsChange]).toEqual([round + 1, true])
  // With the arm still powered, nothing may be sent, although the operator agreed.
  vi.mocked(powerOffAndWait).mockResolvedValueOnce(false)
  expect(await check('ok')).toEqual([])
  expect(await check('cancel')).toEqual([])
})
