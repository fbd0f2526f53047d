/*
 * Drives the installation pages for welding crafts, pass sets and production figures in a real
 * browser and compares what they show with the records that the box holds. One box and one page
 * are opened up front and shared, so what one test writes is still there for the next, and a test
 * that needs known records puts them in first. The usual path is a tap or typed digits on the
 * page, then a poll of `stored()` until the write has arrived. Faults set on the calls of the box
 * are mended after each test.
 */
import { afterAll, afterEach, expect, test } from 'vitest'
import { FACTORY_CRAFTS, FACTORY_MOTION, FACTORY_SETS } from '@box/subjects/welding/records/factory'
import { setRecord } from '@box/subjects/welding/records/sets'
import { tell, Told } from '@box/subjects/welding/run/messages'
import { FIRST_MP_PROPS } from '@/plugins/welding/seams/edited'
import { weldingCraftApi, weldingMultiPassApi } from '@/shared/paths/welding'
import { enterInto } from '@test/helpers/browser'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { openProgram } from '@test/helpers/programs'
import { seamScreen } from '@test/helpers/seam-screen'
import { typeInto } from '@test/helpers/settings'
import { noteToasts } from '@test/helpers/toasts'
import { at, jobOf, seamOf } from '@test/helpers/weld-run'
import { openWeldingPage } from '@test/helpers/welding'

/**
 * The program has to use both kinds of record: Lid is a plain line seam, while Foot runs the same
 * two points between a multi-pass start, which carries a pass set, and its end.
 */
const open = await openWeldingPage({}, (box) => {
  const mpLayerParam = setRecord(FACTORY_SETS[0], FACTORY_CRAFTS)
  const start = at('mpStart', [0.45, 0, 0.3], { mpLayerParam, mpProps: FIRST_MP_PROPS })
  const line = [at('line', [0.45, -0.1, 0.2]), at('line', [0.45, 0.1, 0.2])]
  const passes = [start, ...line, at('mpEnd', [0.45, 0, 0.3])]
  openProgram(box, jobOf('Sim', seamOf('Lid', line), seamOf('Foot', passes)))
  // In its zone 12 March has just begun.
  box.settings.set({ clock: { ...box.settings.now.clock, timeZone: 'Pacific/Kiritimati' } })
  // Kiritimati is 14 hours ahead of UTC, so 10:30Z on the 11th is 00:30 on the 12th there. A page
  // that took the day from UTC would still show the 11th.
  box.clock.offset = Date.parse('2025-03-11T10:30Z') - Date.now()
})
afterAll(() => open.close())
const { page, box } = open
page.setDefaultTimeout(20_000)
afterEach(() => box.faults.mendCalls())
// Cancel leaves the box at its shifted time. The wait for the date then makes sure that the page
// has taken over the day of the box before a test starts.
await page.getByRole('dialog').filter({ hasText: 'not synchronized' }).getByText('Cancel').tap()
await page.locator('time', { hasText: '2025-03-12' }).waitFor()
const seeToast = await noteToasts(page)

const [plain, weaving] = FACTORY_CRAFTS
const [threePasses] = FACTORY_SETS
const area = page.locator('.page-area')
const dialog = page.getByRole('dialog')
/**
 * Hands out the current record object itself. The tests compare it by identity: a write puts a new
 * object in its place, so the same object means that nothing was written.
 */
const stored = () => box.installation.data
const soon = <Value>(read: () => Value) => expect.poll(read, { timeout: 20_000 })
const button = (name: string, place = area) => place.getByRole('button', { name, exact: true })
/**
 * Matches contained text, so a craft that several passes use gives several rows. Callers then take
 * the first, since a tap fails when its locator finds more than one element.
 */
const row = (text: string) => area.getByRole('row').filter({ hasText: text })
const listed = (name: string) => area.locator('.named-list').getByText(name, { exact: true })
const chosenSet = (name: string) => area.locator('[aria-current]', { hasText: name }).waitFor()

const enter = (field: string, digits: string) => enterInto(button(field), digits)
async function choose(select: string, option: string) {
  await area.getByRole('combobox', { name: select }).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
}

test("a seam's stored craft can only be read, and another way of a craft or a pass locks the retract", async () => {
  const job = seamScreen(open)
  const retract = (disabled: boolean) =>
    page.getByRole('switch', { name: 'Enable Retract', disabled })
  // Sets the lock to false and waits until the page shows the switch as free before making the
  // change, so a lock seen afterwards comes from this change and not from the one before. The wait
  // for a new record object keeps the job from being opened before the write has landed.
  async function afterStop(key: string, change: () => Promise<void>) {
    tell(box.reports, Told.isRetractLocked, false)
    await retract(false).waitFor()
    await openInstallationPage(open, key)
    const before = stored()
    await change()
    await soon(stored).not.toBe(before)
    await job.open()
  }
  // Returns a function instead of running the edit, because the dialog can be opened only after
  // `afterStop` has brought up the right page.
  const inDialog = (edit: () => Promise<void>) => async () => {
    await button('Edit', row(plain.name).first()).tap()
    await edit()
    await button('Save', dialog).tap()
  }
  await job.open()
  await job.seamRow('Lid').waitFor()
  // Another current alone leaves the retract free. Another weaving type, in the next call, changes
  // the way of the torch and locks it.
  await afterStop(
    'weldingSkill',
    inDialog(() => enter('Welding Current', '170')),
  )
  await retract(false).waitFor()
  await afterStop(
    'weldingSkill',
    inDialog(() => choose('Weaving Type', 'Sine')),
  )
  await retract(true).waitFor()
  // Each entry changes the pass set by another route: its radius, the offset of a pass, whether a
  // pass is enabled, and a pass less. The deletion comes last because the entries before it work
  // on that same first row.
  for (const change of [
    () => enter('Transition Radius', '10'),
    inDialog(() => enter('Z', '2')),
    () => row(plain.name).first().getByRole('checkbox').tap(),
    () => button('Delete', row(plain.name).first()).tap(),
  ]) {
    await afterStop('multiPass', change)
    await retract(true).waitFor()
  }

  await button('Edit', job.seamRow('Lid')).tap()
  await job.nodeRow(2).tap()
  await job.button('View Parameters').tap()
  await button('Welding Current', dialog).getByText('170').waitFor()
  // The 170 entered on the installation page shows up here, so the seam displays the edited craft.
  // Tabs are left out of the list since they only switch the view; OK being the sole enabled
  // button means that no value can be edited.
  expect(await dialog.locator('button:enabled:not([role=tab])').allInnerTexts()).toEqual(['OK'])
  await button('OK', dialog).tap()
})

test('sets are shown without a write, and a late change stays with its own set', async () => {
  const groove = { ...threePasses, uuid: 'g', name: 'Groove', hasDefault: false, weld_type: 0 }
  // Groove stands first in the list, yet the page must open with Three passes chosen, so the
  // choice can't simply be the first entry.
  box.installation.set({ multiPassSets: [{ ...groove, passes: [] }, threePasses] })
  const before = stored()
  await openInstallationPage(open, 'multiPass')
  await chosenSet('Three passes')
  expect(await lookFaults(page)).toEqual([])
  await listed('Groove').tap()
  await area.getByText('Y: Y-Direction Offset').waitFor()
  expect(stored()).toBe(before)

  // Keeps the write of the radius waiting while another set gets chosen. A page that looked up the
  // chosen set only when the write goes through would put the radius into Three passes.
  const release = box.faults.hold(weldingMultiPassApi.multiPassSetConfig)
  await enter('Transition Radius', '12.346')
  await listed('Three passes').tap()
  release()
  // 12.346 is divided by 1000 and rounded to five decimals: 0.012346 becomes 0.01235. The second
  // entry is compared whole, so the other set must be untouched.
  const changed = [{ radius: 0.01235, weld_type: 0 }, threePasses]
  await soon(() => stored().multiPassSets).toMatchObject(changed)
  await soon(() => shownName(page)).toContain('*')

  await button('Add').tap()
  await chosenSet('Multi-Pass_1')
  await listed('Groove').tap()
  // Looked up inside the list, because the rows of the passes have a Delete button of their own.
  await button('Delete', area.locator('.named-list')).tap()
  await chosenSet('Multi-Pass_1')
})

test('a list without a default gets one, and a pass left open is not saved into another set', async () => {
  const sets = ['One', 'Two'].map((name) => ({
    ...threePasses,
    uuid: name,
    name,
    hasDefault: false,
  }))
  box.installation.set({ multiPassSets: sets })
  await openInstallationPage(open, 'multiPass')
  // Here opening the page does write: with no default among the sets, the first one becomes it.
  await soon(() => stored().multiPassSets.map(({ hasDefault }) => hasDefault)).toEqual([
    true,
    false,
  ])

  await listed('Two').tap()
  await button('Edit', row(weaving.name)).tap()
  await dialog.waitFor()
  const here = page.url()
  await page.evaluate(() => (location.hash = '#/dashboard'))
  await area.waitFor({ state: 'detached' })
  // Only the hash differs from the current address, so the browser doesn't load the document again
  // and what the page holds in memory survives. That is what could bring the dialog for a pass of
  // Two back over One.
  await page.goto(here)
  await chosenSet('One')
  expect(await dialog.count()).toBe(0)
})

test('a craft is made and edited, and what was not touched keeps its digits', async () => {
  // This speed has more digits than a field is expected to show. If saving the dialog wrote back
  // displayed values, the comparison at the end of the test would fail.
  const exact = { ...plain, craft_params: { ...plain.craft_params, welding_speed: 0.0087731 } }
  box.installation.set({ weldCrafts: stored().weldCrafts.with(0, exact) })
  await openInstallationPage(open, 'weldingSkill')
  await enter('Tool Speed', '125.125')
  await soon(() => stored().weldMotion).toEqual({ ...FACTORY_MOTION, tool_speed: 0.125125 })

  await button('New').tap()
  await dialog.waitFor()
  expect(await lookFaults(page)).toEqual([])
  // A new craft starts without weaving, so its frequency can't be entered until a weaving type is
  // chosen.
  expect(await button('Weaving Frequency').isDisabled()).toBe(true)
  await choose('Weaving Type', 'Zigzag')
  await enter('Weaving Frequency', '2')
  await enter('Plate Thickness', '12.345')
  await button('Plate Thickness').getByText('12.345').waitFor() // as it was typed
  await button('Save', dialog).tap()
  await row('Skill_1').getByRole('checkbox').tap()
  // Index 3 is the new craft behind the three factory ones. Its tick also takes the default away
  // from the first craft, which the last comparison of this test relies on.
  await soon(() => stored().weldCrafts[3]).toMatchObject({
    hasDefault: true,
    craft_params: { welding_speed: 0.001 },
    weave_params: { weave: 4, frequency: 2, standing_time: -1 },
  })

  // The 1 typed here must vanish with Cancel: the final record differs from `exact` only in name,
  // default and welding current.
  await button('Edit', row(plain.name)).tap()
  await enter('Arc Current', '1')
  await button('Cancel', dialog).tap()
  await button('Edit', row(plain.name)).tap()
  await typeInto(page, 'Skill Name', 'Root')
  await enter('Welding Current', '150')
  await button('Save', dialog).tap()
  await row('Root').waitFor()
  // The current is stored times 1000, so 150 becomes 150_000.
  const craft_params = { ...exact.craft_params, current: 150_000 }
  expect(stored().weldCrafts[0]).toEqual({
    ...exact,
    name: 'Root',
    hasDefault: false,
    craft_params,
  })
})

test('the default craft stays, and a pass whose craft went needs another', async () => {
  // The previous test renamed the first craft to Root, so its factory name would no longer be
  // found without this reset.
  box.installation.set({ weldCrafts: FACTORY_CRAFTS, multiPassSets: FACTORY_SETS })
  await openInstallationPage(open, 'weldingSkill')
  await button('Delete', row(plain.name)).tap()
  await seeToast('Non-Deletable Default Skill Parameters')
  // The wait is set up before the tap, as a request that leaves at once would otherwise be missed.
  const catalogueRead = page.waitForRequest(/channel-parameter/)
  await button('Delete', row(weaving.name)).tap()
  await row(weaving.name).waitFor({ state: 'detached' })
  await catalogueRead

  await openInstallationPage(open, 'multiPass')
  await area.locator('del', { hasText: weaving.name }).waitFor()
  await button('Edit', row(weaving.name)).tap()
  // The refused save leaves the dialog open, and the choice of another craft below happens in it.
  await button('Save', dialog).tap()
  await seeToast('Welding Skill Not Found')
  await choose('Skill Name', 'Stitch 2 mm')
  await enter('B', '90')
  await button('Save', dialog).tap()
  await row('Stitch 2 mm').getByRole('checkbox').tap()
  // Degrees are stored as radians, so 90 becomes π/2, and the tap on the checkbox switches the
  // pass off. The other values of the pass must stay as they were.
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

test('production shows the today of the box, a chosen week and the total', async () => {
  // The figures grow with the count, so each sum below can be traced back to its days.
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
  await openInstallationPage(open, 'productDatas')
  const seams = () => area.locator('.fact-list > :first-child dd').allInnerTexts()
  // 12 March 2025 is a Wednesday in week 11, which starts on Monday the 10th. Today therefore has
  // 20 and the week 10 + 20 = 30.
  await soon(seams).toEqual(['20 Piece', '30 Piece'])

  await button('2025 Week 11').tap()
  const picker = page.getByRole('group', { name: 'Select Week' })
  expect(await button('2025 Week 12', picker).isDisabled()).toBe(true)
  expect(await lookFaults(page)).toEqual([])
  await button('2025 Week 10', picker).tap()
  await soon(seams).toEqual(['20 Piece', '3 Piece'])
  // Tuesday of week 10 is 4 March with a count of 3, and 3 × 1800 seconds are the hour and a half
  // of the tooltip.
  await button('Tue').last().tap()
  await area.getByRole('tooltip').getByText('1 hour 30 minute').waitFor()
  await area.getByRole('tab', { name: 'Total' }).tap()
  // The total is 3 + 10 + 20 = 33, while today's figure stays beside it.
  await soon(seams).toEqual(['20 Piece', '33 Piece'])
})
