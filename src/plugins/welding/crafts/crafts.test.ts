/*
 * Checks the craft conversions, the texts made from them, the name check and the shared catalogue,
 * mostly on factory records. The texts depend on the units in the store, so the order of the
 * dispatches in that test matters. The last test reads the catalogue through a fake backend and
 * takes away one route at a time.
 */
import { expect, test, vi } from 'vitest'
import { FACTORY_CRAFTS, FACTORY_MOTION, FACTORY_SETS } from '@box/subjects/welding/records/factory'
import { dispatch } from '@/store'
import { setLanguage } from '@/texts'
import { fakeBackend } from '@test/helpers/fake-backend'
import { catalogue } from './catalogue'
import { changesWay, craftRecord, flatCraft, NEW_CRAFT, valuesOf } from './fields'
import { nameFault } from './name-fault'
import { cellOf, craftLines } from './summary'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.stubGlobal('localStorage', { setItem() {} })
vi.stubGlobal('document', { documentElement: {} })
await setLanguage('en')
const [plain, weaving] = FACTORY_CRAFTS

test('the flat form keeps every value but the common dwell time, and comes back as the record', () => {
  const flat = flatCraft({
    ...weaving,
    weave_params: { ...weaving.weave_params, standing_time: 2 },
  })
  const { welding_speed, weld_type, ...welder } = weaving.craft_params
  // The field table has no rows for these two. flatCraft sets them to 0 in `motion`, and
  // craftRecord carries them back into `craft_params`.
  const unused = { attenuation_ratio: 0, spot_weld_time: 0 }
  expect(flat.welder).toEqual(welder)
  expect(flat.motion).toEqual({
    welding_speed,
    weld_type,
    ...weaving.weave_params,
    ...weaving.intermittent_params,
    ...unused,
    standing_time: -1,
  })
  expect(craftRecord(flat)).toEqual({
    ...weaving,
    craft_params: { ...weaving.craft_params, ...unused },
  })
})

test('nothing stands in for a welder value that a craft lacks', () => {
  // `current` is required and stays undefined, while the switch falls back to its start value,
  // false.
  const { current, is_intermittent_welding } = valuesOf({ welder: {}, motion: {} } as never)
  expect([current, is_intermittent_welding]).toEqual([undefined, false])
})

// The first row changes three values at once, none of them in SHAPING; the others each change one
// that is.
test.each([
  [{ current: 150_000, frequency: 2, amplitude: 0.01 }, false],
  [{ weave: 2 }, true],
  [{ is_intermittent_welding: true }, true],
  [{ intermittent_non_weld_length: 0.01 }, true],
])('the edit %o changes the way: %s', (edit, isSo) => {
  expect(changesWay(NEW_CRAFT, { ...NEW_CRAFT, ...edit })).toBe(isSo)
})

test('cells and summaries follow the units, and an odd choice is no other choice', () => {
  // There are six weaving types, so 7 finds no name. `weld_type` has two choices, where anything
  // but 0 reads as the second.
  const odd = { ...NEW_CRAFT, weave: 7, weld_type: 3, angle: Math.PI / 2 }
  const cells = () => (['weave', 'weld_type', 'angle'] as const).map((key) => cellOf(odd, key))
  dispatch('data/rotateUnit', 'angle')
  expect(cells()).toEqual(['Unknow', 'Vertical Weld', '90.00'])
  expect(craftLines(flatCraft(plain))).toEqual(['10.00mm/s 160A 20V'])

  dispatch('data/cacheUnitData', 'IMPERIAL')
  dispatch('data/rotateUnit', 'radian')
  expect(cells()[2]).toBe('1.57')
  expect(craftLines(flatCraft(weaving))).toEqual([
    '0.20in/s 140A 19V',
    expect.stringMatching(/ 1\.5Hz 0\.12in$/),
  ])
})

// A string only has to occur in the fault, and an empty one would fit any, so "no fault" needs a
// pattern. Plain braces are allowed, full-width ones aren't.
test.each([
  [' ', 'be empty'],
  ['Taken', 'already exists'],
  ['a｛b', '｛'],
  ['Free {1}', /^$/],
])('the name "%s"', (name, fault) => expect(nameFault(name, ['Taken'])).toMatch(fault))

test('what could not be read leaves the rest of the catalogue known', async () => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
  const backend = fakeBackend()
  const record = { name: 'Three passes', channel_parameter: [] }
  const replies = {
    crafts: { 'POST /api/welding/craft/craft-params': [plain] },
    motion: { 'GET /api/welding/craft/motion-params': FACTORY_MOTION },
    sets: { 'GET /api/welding/multi-pass/names': FACTORY_SETS },
    referencePoints: { 'GET /api/welding/reference-point/all': [] },
  }
  const records = { 'POST /api/welding/multi-pass/channel-parameter': record }
  const all = Object.assign({}, ...Object.values(replies))
  for (const [part, failing] of Object.entries(replies)) {
    // A new object each round: the delete below would otherwise take the route out of `all`, for
    // later rounds and the last check too.
    backend.answer = { ...all, ...records }
    await catalogue.reload()
    expect(catalogue.value).toMatchObject({ crafts: [flatCraft(plain)], sets: [{ record }] })

    delete backend.answer[Object.keys(failing)[0]]
    await catalogue.reload()
    // The part that failed loses even the value it had a moment before, and the other three are
    // known.
    const unknown = Object.entries(catalogue.value).filter(([, value]) => !value)
    expect(unknown).toEqual([[part, undefined]])
  }

  // Now the sets can be listed but their passes can't be read, so each keeps its name and gets a
  // null record.
  backend.answer = all
  await catalogue.reload()
  expect(catalogue.value.sets).toMatchObject(
    FACTORY_SETS.map(({ name }) => ({ name, record: null })),
  )
})
