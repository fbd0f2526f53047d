/*
 * Runs `usePayloads` in a mounted component against a fake backend and follows one arm through a
 * single long story. The backend at first has no answer for the current payload, then gives a
 * listed one, then unlisted ones with and without a centre of gravity. Between these the
 * operator's own choice is made, kept and dropped. The steps build on each other, so their order
 * matters.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { createApp } from '@test/helpers/no-page'
import { useScope } from '@/kit/scope'
import { payloads as listed } from '@/link/installation/lists'
import { dispatch } from '@/store'
import { CUSTOM, usePayloads, type Payloads } from './payloads'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const ALL = 'GET /api/installation/general/payload/all'
const NOW = 'GET /api/installation/general/payload/now'
const backend = fakeBackend()
backend.answer[ALL] = [
  { name: 'Empty', mass: 0, cog: [0, 0, 0], isDefault: true },
  { name: 'Part', mass: 2, cog: [0, 0, 0], isDefault: false },
]

// The dispatches give the store a selected arm, both links and a version before the component is
// mounted.
test('the arm is offered what it carries, once that is known, unless the operator chooses', async () => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('data/vuroSDKVersion', 24_000)
  const isChoosing = shallowRef(false)
  let payloads!: Payloads
  const setup = () => {
    payloads = usePayloads(useScope(), () => isChoosing.value)
    return () => null
  }
  createApp({ setup }).mount({})
  const offers = (name: string, mass: number) =>
    vi.waitFor(
      () => {
        expect(payloads.chosen.value).toMatchObject({ name, mass })
        expect(payloads.isKnown.value).toBe(true)
      },
      { timeout: 3000 }, // what failed is asked again after a second
    )

  await vi.waitFor(() => expect(listed.value).toHaveLength(2)) // but what it carries is refused
  expect([payloads.chosen.value, payloads.isKnown.value]).toEqual([undefined, false])
  await vi.waitFor(() => expect(payloads.mustBeChosen.value).toBe(true))
  payloads.choose('Part')
  expect([payloads.mustBeChosen.value, payloads.isKnown.value]).toEqual([false, true])
  // Both flips happen in one tick. The choice is forgotten only because the watcher in
  // `usePayloads` is synchronous; a batched one would compare false with false and keep `Part`.
  isChoosing.value = true
  isChoosing.value = false
  backend.answer[NOW] = { name: 'Part', mass: 2, cog: [0, 0, 0] }

  await offers('Part', 2)

  isChoosing.value = true
  // The typed 5 outlasts a new answer about the arm and a reloaded list, since neither touches the
  // operator's own entry. Another installation name does clear it, and `Part` comes back.
  payloads.weigh(5)
  dispatch('data/robotStatusNow', 'PowerOff')
  await listed.reload()
  await offers(CUSTOM, 5)
  dispatch('data/cacheinstallationName', 'Other')
  await offers('Part', 2)

  const cog = [0, 0, 0.1]
  backend.answer[NOW] = { mass: 3, cog }
  dispatch('data/robotStatusNow', 'Idle')
  await nextTick()
  // The change of mode asks the arm again, and with no choice left the old answer doesn't count as
  // known meanwhile.
  expect(payloads.isKnown.value).toBe(false)
  await offers(CUSTOM, 3)
  expect(payloads.chosen.value!.cog).toEqual(cog)
  // A typed mass takes over the centre of gravity of the unlisted payload, here 0.1 in the last
  // place. Choosing `CUSTOM` starts from zeros instead, so the 5 that follows has none.
  payloads.weigh(4)
  expect(payloads.chosen.value).toMatchObject({ mass: 4, cog })
  payloads.choose(CUSTOM)
  payloads.weigh(5)
  expect(payloads.chosen.value).toMatchObject({ mass: 5, cog: [0, 0, 0] })

  // An answer with the mass alone is filled up with a centre of gravity of three zeros.
  backend.answer[NOW] = { mass: 6 }
  isChoosing.value = false
  dispatch('data/robotStatusNow', 'PowerOff')
  await offers(CUSTOM, 6)
  expect(payloads.chosen.value!.cog).toEqual([0, 0, 0])
})
