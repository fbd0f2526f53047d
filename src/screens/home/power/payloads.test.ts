import { expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { createApp } from '@test/helpers/no-page'
import { useScope } from '@/kit/scope'
import { payloads as listed } from '@/link/installation/lists'
import { dispatch } from '@/store'
import { CUSTOM, usePayloads, type Payloads } from './payloads'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const empty = { name: 'Empty', mass: 0, cog: [0, 0, 0], isDefault: true }
const backend = fakeBackend()
backend.answer = {
  'GET /api/installation/general/payload/all': [empty],
  'GET /api/installation/general/payload/now': empty,
}

test('a payload that is being chosen survives new reads, but not another installation', async () => {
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
  const shows = (name: string, mass: number) =>
    vi.waitFor(() => expect(payloads.chosen.value).toMatchObject({ name, mass }))

  /** As when the operator comes back from another screen. */
  async function readAgain() {
    const asked = backend.asked.length
    dispatch('ipConnect/controlWsRes', false)
    await listed.reload()
    dispatch('ipConnect/controlWsRes', true)
    await vi.waitFor(() => expect(backend.asked.length).toBe(asked + 2))
    await new Promise((done) => setTimeout(done))
  }

  await shows('Empty', 0)
  isChoosing.value = true
  payloads.choose(CUSTOM)
  payloads.weigh(5)
  await readAgain()
  await shows(CUSTOM, 5)

  dispatch('data/cacheinstallationName', 'Other')
  await shows(CUSTOM, 0)
  payloads.weigh(5)
  isChoosing.value = false
  await readAgain()
  await shows('Empty', 0)
})
