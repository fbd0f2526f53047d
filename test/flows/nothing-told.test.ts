/*
 * Checks that the seams of a welding job stay the same when the box answers a parameter request
 * with success but without data. Each row opens a program, reads the catalogue, notes the seams,
 * empties the answer of one path, reads again and compares. The box, the store and the effect
 * scope are set up once and shared by the rows.
 */
import { effectScope, nextTick } from 'vue'
import { afterAll, expect, test, vi } from 'vitest'
import { startBox } from '@box/box'
import { WELDING_BOX } from '@box/subjects/welding/edition'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { loadForms } from '@/link/api/shapes'
import { catalogue } from '@/plugins/welding/crafts/catalogue'
import { followCatalogue } from '@/plugins/welding/job/follow-catalogue'
import { seams } from '@/plugins/welding/job/job'
import { program } from '@/program/session'
import { settled } from '@/program/turns'
import { weldingCraftApi, weldingMultiPassApi } from '@/shared/paths/welding'
import { defaultCustomization } from '@/shared/robot/machine'
import { dispatch } from '@/store'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('@/link/motion/stop-program', () => ({ stopProgram: async () => true }))

await loadForms()
const box = await startBox({ address: await freeAddress(), ...WELDING_BOX })
dispatch('ipConnect/backendIP', box.options.address)
dispatch('ipConnect/backendInterfaceVersion', box.options.interfaceVersion)
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/customizationData', { ...defaultCustomization, ...WELDING_BOX.customization })
dispatch('data/customizationSystemMode', 'skill')
/**
 * followCatalogue runs outside a component here, so this scope collects its effects and lets the
 * teardown stop them.
 */
const scope = effectScope()
scope.run(followCatalogue)
afterAll(() => {
  scope.stop()
  box.stop()
})

test.each([
  ['multi-pass', weldingMultiPassApi.multiPassChannelParameter],
  ['basic-seams', weldingCraftApi.getMotionParams],
  ['basic-seams', weldingCraftApi.getCraftParams],
])('the seams of %s stay as they are while %s tells nothing', async (name, path) => {
  // After the reload, nextTick lets Vue's effects see the new catalogue, and settled waits for the
  // edits that follow. A comparison made earlier could still see the old seams.
  const readAgain = () => catalogue.reload().then(nextTick).then(settled)
  await program().open({ name: `${name}.pro`, path: '/welding' })
  await readAgain()
  // Kept as text, because a reference to the value would follow changes made in place.
  const before = JSON.stringify(seams.value)
  box.faults.calls[path] = { refuse: { code: 200, message: '', data: null } }
  await readAgain()
  expect(JSON.stringify(seams.value)).toBe(before)
  // The next row uses the same box and needs full answers for its first reading.
  box.faults.mendCalls()
})
