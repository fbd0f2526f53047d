import { afterAll, afterEach, expect, test } from 'vitest'
import { FACTORY_CRAFTS, FACTORY_MOTION, FACTORY_SETS } from '@box/subjects/welding/records/factory'
import { weldingCraftApi, weldingMultiPassApi } from '@/shared/paths/welding'
import { tapKeys } from '@test/helpers/browser'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { typeInto } from '@test/helpers/settings'
import { noteToasts } from '@test/helpers/toasts'
import { openWeldingPage } from '@test/helpers/welding'

const open = await openWeldingPage()
afterAll(() => open.close())
const { page, box } = open
page.setDefaultTimeout(20_000)
afterEach(() => box.faults.mendCalls())
const seeToast = await noteToasts(page)

const [plain, weaving] = FACTORY_CRAFTS
const [threePasses] = FACTORY_SETS
const area = page.locator('.page-area')
const dialog = page.getByRole('dialog')
const stored = () => box.installation.data
const soon = <Value>(read: () => Value) => expect.poll(read, { timeout: 20_000 })
const button = (name: string, place = area) => place.getByRole('button', { name, exact: true })
const row = (text: string) => area.getByRole('row').filter({ hasText: text })
const listed = (name: string) => area.locator('.named-list').getByText(name, { exact: true })
const chosenSet = (name: string) => area.locator('[aria-current]', { hasText: name }).waitFor()

async function enter(field: string, digits: string) {
  await button(field).tap()
  await tapKeys(page, ...digits, 'confirm')
}
async function choose(select: string, option: string) {
  await area.getByRole('combobox', { name: select }).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
}

test('sets are shown without a write, and a late change stays with its own set', async () => {
  const groove = { ...threePasses, uuid: 'g', name: 'Groove', hasDefault: false, weld_type: 0 }
  box.installation.set({ multiPassSets: [{ ...groove, passes: [] }, threePasses] })
  const before = stored()
  await openInstallationPage(open, 'multiPass')
  await chosenSet('Three passes')
  expect(await lookFaults(page)).toEqual([])
  await listed('Groove').tap()
  await area.getByText('Y: Y-Direction Offset').waitFor()
  expect(stored()).toBe(before)

  const release = box.faults.hold(weldingMultiPassApi.multiPassSetConfig)
  await enter('Transition Radius', '12.346')
  await listed('Three passes').tap()
  release()
  await soon(() => shownName(page)).toContain('*')
  expect(stored().multiPassSets).toMatchObject([{ radius: 0.01235, weld_type: 0 }, threePasses])

  await button('Add').tap()
  await chosenSet('Multi-Pass_1')
  await listed('Groove').tap()
  await button('Delete', area.locator('.named-list')).tap()
  await chosenSet('Multi-Pass_1')
})

test('a craft is made and edited, and what was not touched keeps its digits', async () => {
  const exact = { ...plain, craft_params: { ...plain.craft_params, welding_speed: 0.0087731 } }
  box.installation.set({ weldCrafts: stored().weldCrafts.with(0, exact) })
  await openInstallationPage(open, 'weldingSkill')
  await enter('Tool Speed', '125.125')
  await soon(() => stored().weldMotion).toEqual({ ...FACTORY_MOTION, tool_speed: 0.125125 })

  await button('New').tap()
  await dialog.waitFor()
  expect(await lookFaults(page)).toEqual([])
  expect(await button('Weaving Frequency').isDisabled()).toBe(true)
  await choose('Weaving Type', 'Zigzag')
  await enter('Weaving Frequency', '2')
  await button('Save', dialog).tap()
  await row('Skill_1').getByRole('checkbox').tap()
  await soon(() => stored().weldCrafts[3]).toMatchObject({
    hasDefault: true,
    craft_params: { welding_speed: 0.001 },
    weave_params: { weave: 4, frequency: 2, standing_time: -1 },
  })

  await button('Edit', row(plain.name)).tap()
  await enter('Arc Current', '1')
  await button('Cancel', dialog).tap()
  await button('Edit', row(plain.name)).tap()
  await typeInto(page, 'Skill Name', 'Root')
  await enter('Welding Current', '150')
  await button('Save', dialog).tap()
  await row('Root').waitFor()
  const craft_params = { ...exact.craft_params, current: 150_000 }
  expect(stored().weldCrafts[0]).toEqual({
    ...exact,
    name: 'Root',
    hasDefault: false,
    craft_params,
  })
})

test('the default craft stays, and a pass whose craft went needs another', async () => {
  box.installation.set({ weldCrafts: FACTORY_CRAFTS, multiPassSets: FACTORY_SETS })
  await openInstallationPage(open, 'weldingSkill')
  await button('Delete', row(plain.name)).tap()
  await seeToast('Non-Deletable Default Skill Parameters')
  const catalogueRead = page.waitForRequest(/channel-parameter/)
  await button('Delete', row(weaving.name)).tap()
  await row(weaving.name).waitFor({ state: 'detached' })
  await catalogueRead

  await openInstallationPage(open, 'multiPass')
  await area.locator('del', { hasText: weaving.name }).waitFor()
  await button('Edit', row(weaving.name)).tap()
  await button('Save', dialog).tap()
  await seeToast('Welding Skill Not Found')
  await choose('Skill Name', 'Stitch 2 mm')
  await enter('B', '90')
  await button('Save', dialog).tap()
  await row('Stitch 2 mm').getByRole('checkbox').tap()
  await soon(() => stored().multiPassSets[0].passes[2]).toEqual({
    ...threePasses.passes[2],
    craft_name: 'Stitch 2 mm',
    b: Math.PI / 2,
    enable: false,
  })
})

test('a value that the box refuses is not shown as stored', async () => {
  await openInstallationPage(open, 'weldingSkill')
  box.faults.calls[weldingCraftApi.setMotionParam] = { refuse: { code: 400, message: 'Not now' } }
  await enter('Lift Distance', '35')
  await seeToast('Not now')
  expect(await button('Lift Distance').textContent()).toContain('20.00')
})

test('production shows today, a chosen week and the total', async () => {
  const figures = (count: number) => ({
    welding_count: count,
    welding_length: 1.5 * count,
    flat_welding_length: count,
    vertical_welding_length: 0.5 * count,
    welding_time: 1800 * count,
  })
  box.settings.set({
    weldedByDay: { '2025-03-04': figures(3), '2025-03-10': figures(10), '2025-03-12': figures(20) },
  })
  await page.clock.setFixedTime(new Date(2025, 2, 12, 12))
  await openInstallationPage(open, 'productDatas')
  const seams = () => area.locator('.fact-list > :first-child dd').allInnerTexts()
  await soon(seams).toEqual(['20 Piece', '30 Piece'])

  await button('2025 Week 11').tap()
  const picker = page.getByRole('group', { name: 'Select Week' })
  expect(await button('2025 Week 12', picker).isDisabled()).toBe(true)
  expect(await lookFaults(page)).toEqual([])
  await button('2025 Week 10', picker).tap()
  await soon(seams).toEqual(['20 Piece', '3 Piece'])
  await button('Tue').last().tap()
  await area.getByRole('tooltip').getByText('1 hour 30 minute').waitFor()
  await area.getByRole('tab', { name: 'Total' }).tap()
  await soon(seams).toEqual(['20 Piece', '33 Piece'])
})
