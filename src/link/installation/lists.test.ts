/*
 * Checks that shared values and owners end with their installation, and that a failed read is
 * repeated without passing for an empty list. The tests use one store and go on from the box and
 * name that the one before has left. Time is faked, so repeats come only when a test advances the
 * clock.
 */
import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { untilEndOf } from '@/kit/owner'
import { toast } from '@/kit/toast'
import { Handled } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { learnInstallation, mayReplaceInstallation } from './current'
import { tcps } from './lists'
import { sharedValue } from './shared-value'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('@/texts', () => ({ t: (text: string) => text }))

dispatch('ipConnect/backendIP', '127.0.0.1')
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
vi.useFakeTimers()
const settled = () => vi.advanceTimersByTimeAsync(0)

test('a value goes with its installation at once, and no late answer brings it back', async () => {
  // Holds the open requests, the newest last. Each round answers the one that the round before
  // left, and ends with exactly one new request waiting.
  const answers: ((value: string) => void)[] = []
  const shared = sharedValue(() => new Promise<string>((answer) => answers.push(answer)))
  const stop = shared.follow()
  const changes = [
    () => dispatch('data/cacheinstallationName', 'Other'),
    () => dispatch('ipConnect/backendIP', '127.0.0.2'),
    () => mayReplaceInstallation(Promise.resolve()), // the same name again
    () => mayReplaceInstallation(Promise.reject(new Handled())).catch(() => {}),
  ]
  for (const change of changes) {
    answers.pop()!('known')
    await settled()
    void shared.reload()
    const late = answers.pop()!
    expect(shared.value).toBe('known')
    // Not awaited: the old value has to be gone in the same step, before a reply or a watcher's
    // later turn.
    void change()
    expect(shared.value).toBeUndefined()
    late('of the one before')
    await settled()
    expect([shared.value, shared.loading, answers.length]).toEqual([undefined, true, 1])
  }

  stop()
  dispatch('data/cacheinstallationName', 'Unused')
  expect(answers, 'nobody uses it').toHaveLength(1)
})

test('what is open about an installation goes with it, not with a link that is lost for a moment', () => {
  const life = untilEndOf('installation')
  // Without a link `currentInstallation` is unset, and afterwards it is the same text again, which
  // counts as no arrival.
  dispatch('ipConnect/backendWsRes', false)
  dispatch('ipConnect/backendWsRes', true)
  expect(life.aborted).toBe(false)
  dispatch('data/cacheinstallationName', 'Next')
  expect(life.aborted).toBe(true)
})

test('the name that a box tells first is no other installation', () => {
  dispatch('ipConnect/backendIP', '127.0.0.3')
  // Taken after the new address, which is itself a change of installation and would have ended an
  // earlier one. The first name for this arm then passes as a renaming, the second as another
  // installation.
  const life = untilEndOf('installation')
  expect([learnInstallation('Found'), life.aborted]).toEqual([false, false])
  expect([learnInstallation('Chosen by an input'), life.aborted]).toEqual([true, true])
})

test('a failed read is no empty list: it is shown once, and repeated while somebody waits', async () => {
  const broken = vi.fn(() => Promise.reject(new TypeError('Failed to fetch')))
  vi.stubGlobal('fetch', broken)
  const stop = tcps.follow()
  const known = tcps.whenKnown(new AbortController().signal)
  // Three requests fall into this time, but only the first failure is shown.
  await vi.advanceTimersByTimeAsync(2500)
  expect([tcps.value, tcps.failed]).toEqual([undefined, true])
  expect([broken.mock.calls.length, vi.mocked(toast).mock.calls.length]).toEqual([3, 1])

  const tool = { name: 'TCP', offset: [0, 0, 0, 0, 0, 0], isDefault: true }
  const backend = fakeBackend()
  backend.answer = { 'GET /api/installation/general/tcp/all': [tool] }
  await vi.advanceTimersByTimeAsync(2000)
  expect(await known).toEqual([tool])

  backend.answer = {}
  // A failed read also drops the list known until then, rather than leaving an old one to be taken
  // for the present.
  await expect(tcps.read()).rejects.toBeInstanceOf(Handled)
  expect(tcps.value, 'it may have been changed').toBeUndefined()
  stop()
  await vi.advanceTimersByTimeAsync(10_000)
  // One request brought the tool and one failed. After `stop` nobody waits, so ten more seconds
  // add none.
  expect(backend.asked).toHaveLength(2)
})
