/*
 * Sends requests to the craft, set and statistics routes of one started box and checks both the
 * replies and what is stored. The installation is created anew before each test, so crafts and
 * sets begin with the factory values; the settings, which hold the daily figures, carry over from
 * test to test.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import {
  weldingCraftApi as crafts,
  weldingMultiPassApi as sets,
  weldingStatsApi,
} from '@/shared/paths/welding'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../../box'
import { FACTORY_CRAFTS, FACTORY_MOTION, FACTORY_SETS } from './factory'
import { countWelding } from './statistics'

const box = await startBox({ address: await freeAddress() })
afterAll(box.stop)
beforeEach(() => box.installation.create(true))
const { call } = clientOf(box)
const post = async (path: string, body: object) => (await call('POST', path, body)).data

const [plain, weaving, stitch] = FACTORY_CRAFTS
const [{ name, passes, uuid }] = FACTORY_SETS
/**
 * The craft records as a job would receive them, in the order of the passes of the factory set.
 */
const craftsOfPasses = async () =>
  (await post(sets.multiPassChannelParameter, { name })).channel_parameter.map(
    ({ craft_param }: { craft_param: object }) => craft_param,
  )

test('passes follow the new name of their craft, and name one that is gone', async () => {
  await post(crafts.addWeldingParameter, { ...weaving, name: 'Cap', old_name: weaving.name })
  // Passes store just the name of their craft. The uuid seen here is looked up by that name, so it
  // shows that the rename reached the pass.
  expect((await craftsOfPasses())[2]).toMatchObject({ name: 'Cap', uuid: weaving.uuid })
  await post(crafts.removeWeldingParameter, { name: 'Cap' })
  // With the craft gone the pass keeps the last name, and the empty uuid marks that nothing was
  // found.
  expect((await craftsOfPasses())[2]).toEqual({ name: 'Cap', uuid: '' })
})

test('a set keeps its uuid, and there is always one default', async () => {
  // The reply to an addition is the chosen name itself, not a record.
  const added = await post(sets.multiPassAdd, {})
  await post(sets.multiPassSetDefault, { name: added })
  await post(sets.multiPassRename, { old_name: name, new_name: 'Root' })
  // The added set is the default at this point, so its removal has to hand the mark back to the
  // set that is left.
  await post(sets.multiPassRemove, { name: added })
  expect((await call('GET', sets.multiPassAllNames)).data).toEqual([
    { uuid, name: 'Root', hasDefault: true, radius: 0.02, weld_type: 1 },
  ])
})

const tooSlow = { ...plain.craft_params, welding_speed: 0 }
test.each([
  ['a new craft of a taken name', crafts.addWeldingParameter, { ...plain, uuid: undefined }],
  ['a rename to a taken name', crafts.addWeldingParameter, { ...plain, name: stitch.name }],
  [
    'an edit of a craft that is gone',
    crafts.addWeldingParameter,
    { ...plain, uuid: 'x', old_name: 'x' },
  ],
  ['a speed of 0', crafts.addWeldingParameter, { ...plain, craft_params: tooSlow }],
  ['the loss of the default craft', crafts.removeWeldingParameter, { name: plain.name }],
  ['a tool speed beyond its bound', crafts.setMotionParam, { ...FACTORY_MOTION, tool_speed: 3 }],
  ['the loss of the last set', sets.multiPassRemove, { name }],
  ['a pass that is gone', sets.multiPassLayersEdit, { ...passes[0], name, id: 9 }],
  ['a pass below the seam', sets.multiPassLayersEdit, { ...passes[0], name, z: -0.01 }],
])('%s is refused', async (_what, path, body) => {
  const before = box.installation.data
  expect((await call('POST', path, body)).code).not.toBe(200)
  // Compared by identity: even storing equal values would count as a change.
  expect(box.installation.data).toBe(before)
})

test("welding counts on the box's own day, and outlives the installation", async () => {
  const range = { start_time: '2001-02-27', end_time: '2001-03-01' }
  const ask = () => post(weldingStatsApi.getProductionStatsByDateRange, range)
  const before = await ask()
  box.settings.set({ clock: { ...box.settings.now.clock, timeZone: 'Asia/Tokyo' } })
  // 20:00 UTC is 05:00 of the next day in Tokyo, so the figures belong to 28 February although UTC
  // still has the 27th.
  box.clock.offset = Date.parse('2001-02-27T20:00Z') - Date.now()
  countWelding(box, { length: 0.25, seconds: 30 })
  countWelding(box, { seams: 1, length: 0.5, isVertical: true, seconds: 60 })
  box.installation.create(true)

  const { records, total_welding_count } = await ask()
  // Both counts fall on one day: 0.25 m flat and 0.5 m vertical make 0.75 m, and 30 s and 60 s
  // make 90 s. Days without welding appear as zeros.
  expect(records.map(Object.values)).toEqual([
    ['2001-02-27', 0, 0, 0, 0, 0],
    ['2001-02-28', 1, 0.75, 0.25, 0.5, 90],
    ['2001-03-01', 0, 0, 0, 0, 0],
  ])
  // The totals reach beyond the asked range, so they are compared with those from before.
  expect(total_welding_count).toBe(before.total_welding_count + 1)
})
