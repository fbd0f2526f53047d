/*
 * Works through three installation pages by touch and checks the result in the box's installation
 * data, its signals or its saved file. One page and one box are opened when the module loads and
 * serve all tests, so bindings and files left by one test are still there in the next. Faults are
 * set per call path, to refuse, delay or hold an answer, and are lifted within the same test. Most
 * tests open their page anew, set the data they depend on and then compare screen and box.
 */
import { afterAll, expect, test } from 'vitest'
import { openPage, tapKeys } from '@test/helpers/browser'
import { fileMenu, openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

// The pages I/O Setup, Startup and Background Script.

const open = await openPage()
const { page, box } = open
afterAll(open.close)

const GENERAL = '/api/installation/general'
const area = page.locator('.page-area')
/**
 * Matches by contained text and takes the first hit, so a pin can be found by its number or by
 * part of what the row shows.
 */
const row = (text: string) => area.locator('.row', { hasText: text }).first()
const button = (name: string, within = area) => within.getByRole('button', { name, exact: true })
const select = (name: string, within = area) => within.getByRole('combobox', { name, exact: true })
const shows = (text: string) => page.getByText(text).first().waitFor()
const rowShows = (pin: string, text: string) => row(pin).getByText(text, { exact: true }).waitFor()
async function choose(name: string, option: string, within = area) {
  await select(name, within).tap()
  await page.getByRole('option', { name: option, exact: true }).first().tap()
}
async function pickFile(name: string) {
  // Only a dialog that has rows is a file chooser; a message without rows that opens over it is
  // passed by.
  const dialog = page.getByRole('dialog').filter({ has: page.locator('.row') })
  await dialog.locator('.row', { hasText: name }).first().tap()
  await dialog.locator('footer').getByRole('button').last().tap()
}
const ACTION = 'Action in Program:'

test('a name is checked against all signals, saved and taken back', async () => {
  await openInstallationPage(open, 'IOSetup')
  await choose('View', 'Tool')
  await row('TI01').tap()
  // DO03 is the name of another signal, and of another group than the one in view. The refused
  // name must not mark the installation as changed.
  await typeInto(page, 'Name:', 'DO03')
  await shows('Name was existed!')
  expect(await shownName(page)).not.toContain('*')

  await typeInto(page, 'Name:', 'Part held')
  await rowShows('TI01', 'Part held')
  await expect.poll(() => shownName(page)).toContain('*')
  await fileMenu(page, 'Save')
  await expect.poll(() => shownName(page)).not.toContain('*')
  // Reads the file itself, since the data in use would hold the name even without a save.
  expect(box.installation.read(box.installation.file).signals.TI01?.name).toBe('Part held')

  await button('Revoke').tap()
  await button('Revoke').waitFor({ state: 'detached' })
  // With its name revoked a signal is called by its pin again.
  expect(box.signals.named('TI01').name).toBe('TI01')
})

test('actions are bound; what is refused or left unfinished does not stay on screen', async () => {
  await openInstallationPage(open, 'IOSetup')
  await row('DI00').tap()
  await choose(ACTION, 'Start program')
  // The icon appears when an input starts the program and no input is bound to stop it. It goes
  // again below, once DI01 gets that action.
  await row('DI00').getByRole('img').waitFor()
  expect(await lookFaults(page)).toEqual([])

  await row('DI01').tap()
  box.switches.trouble(`${GENERAL}/io/setAction`, { refuse: 500 })
  // The wait is set up before the tap, as a quick answer would otherwise be missed. Only after
  // this new reading does the box's own value, None, have to be on screen.
  const reread = page.waitForResponse(/io\/view/)
  await choose(ACTION, 'Stop program')
  await reread
  expect(await select(ACTION).innerText()).toBe('None')
  // Called without a fault, trouble lifts the one set before for this path.
  box.switches.trouble(`${GENERAL}/io/setAction`)
  await choose(ACTION, 'Stop program')
  await row('DI00').getByRole('img').waitFor({ state: 'detached' })

  box.installation.set({ switchPrograms: [{ id: 5, program: '/ask-first.pro' }] })
  await row('DI02').tap()
  await choose(ACTION, 'Load Program')
  // The ID is still empty because no program has been chosen. Going to another row drops this
  // unfinished action, and DI02 falls back to None.
  await rowShows('DI02', 'Load Program ID=')
  await row('DI03').tap()
  await rowShows('DI02', 'None')
  await choose(ACTION, 'Load Program')
  await choose('Select Program', 'ask-first.pro')
  // The ID is looked up from the switch list set above, where ask-first.pro has number 5.
  await rowShows('DI03', 'Load Program ID=5')

  await area.getByRole('tab', { name: 'Output' }).tap()
  await row('DO01').tap()
  await choose(ACTION, 'High at Waypoint')
  await choose('Waypoint', 'parkPoint')
  await rowShows('DO01', 'Waypt-Reached-HI-parkPoint')
  await button('Joint Tolerance Range').tap()
  // The keypad takes degrees and the box stores radians: 3 × π / 180 = π / 60, about 0.052.
  await tapKeys(page, '3', 'confirm')
  await expect
    .poll(() => box.signals.named('DO01'))
    .toMatchObject({
      enableStatus: 2,
      waypoint: { name: 'parkPoint', threshold: expect.closeTo(Math.PI / 60) },
    })
  // An output driven by an action cannot also be set by hand. The choice opens up once the action
  // is None.
  expect(await select('Set by hand:').isDisabled()).toBe(true)
  await choose(ACTION, 'None')
  await choose('Set by hand:', 'Manual mode only')
  await rowShows('DO01', '*')

  await button('Preview').tap()
  const preview = page.getByRole('dialog', { name: 'Preview' })
  await preview.locator('.row', { hasText: 'Stop program' }).getByText('DI01').waitFor()
  await button('Cancel', preview).tap()
})

test('nothing is written over start-up settings that were not read; the default program outlasts its switch', async () => {
  box.switches.trouble(`${GENERAL}/startup`, { refuse: 500 })
  await openInstallationPage(open, 'Startup')
  const [power, load, run] = ['Auto Poweron', 'Auto Load Program', 'Auto Run Program'].map((name) =>
    area.getByRole('region', { name }),
  )
  // Controls stay locked while the stored settings are unknown; a change made now would be written
  // over values nobody has seen.
  expect(await select('Input', power).isDisabled()).toBe(true)
  box.switches.trouble(`${GENERAL}/startup`)
  await button('Retry').tap()

  const stored = () => expect.poll(() => box.installation.data.startup)
  await choose('Input', 'DI05', power)
  await choose('Signal level', 'Logic low', power)
  // Auto Load is still off at this point, and the input for Auto Run is locked.
  expect(await select('Input', run).isDisabled()).toBe(true)
  await load.getByRole('switch').tap()
  await button('Select', load).tap()
  // Listens before the tap that opens the chooser, or the event could pass unseen.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('menuitem', { name: 'Local files' }).tap()
  // Uploads a copy of a program the box already has under a new name, so "/daily.pro" can only
  // come from this upload.
  const buffer = Buffer.from(box.files.read('/ask-first.pro'))
  await (await chooser).setFiles({ name: 'daily.pro', mimeType: 'application/json', buffer })
  await load.getByText('/daily.pro').waitFor()

  await load.getByRole('switch').tap()
  // The box keeps the switch as a string and the program as empty while it is off. The page
  // remembers the path, and switching on again writes "/daily.pro" back.
  await stored().toMatchObject({ autoLoad: 'false', defaultProgram: '' })
  // Asking for the unchecked switch waits until the page shows the first change; a tap before that
  // could work on the old state.
  await load.getByRole('switch', { checked: false }).tap()
  await stored().toMatchObject({
    autoLoad: 'true',
    defaultProgram: '/daily.pro',
    initializeIo: 'DI05',
    toInitialize: 'Low',
  })
})

test('the switch list asks again after a program that cannot be used, and keeps its IDs apart', async () => {
  // A copy of a working program that differs in one thing: it names an installation that does not
  // go with it, which makes it unusable here.
  const orphan = String(box.files.read('/ask-first.pro')).replace(
    /"installationRelativePath": "[^"]*"/,
    '"installationRelativePath": "gone.ins"',
  )
  box.files.write('/orphan.pro', orphan)
  box.installation.set({ switchPrograms: [{ id: 5, program: '/ask-first.pro' }] })
  await openInstallationPage(open, 'Startup')
  await button('Add').tap()
  await pickFile('orphan')
  await page.getByRole('dialog', { name: 'Cannot use this program' }).getByRole('button').tap()
  // The refusal does not end the choice: the file chooser must be there again for a second pick.
  await pickFile('pick-and-place')

  await button('ID', row('pick-and-place')).tap()
  // 5 belongs to ask-first. The keypad stays open with the digit in it, so the 0 typed next makes
  // 50, which is free.
  await tapKeys(page, '5', 'confirm')
  await shows('Program number already in use')
  await tapKeys(page, '0', 'confirm')
  await button('Delete', row('ask-first')).tap()
  await expect
    .poll(() => box.installation.data.switchPrograms)
    .toEqual([{ id: 50, program: '/pick-and-place.pro' }])
  await row('ask-first').waitFor({ state: 'detached' })
  expect(await lookFaults(page)).toEqual([])
})

test('on a slow box a new ID keeps the program just chosen, also when the page is left', async () => {
  box.installation.set({ switchPrograms: [{ id: 5, program: '/ask-first.pro' }] })
  await openInstallationPage(open, 'Startup')
  // The new program is under way for 3 seconds. The ID is changed and the page left within that
  // time, so both changes have to be kept apart from any answer.
  box.faults.calls[`${GENERAL}/startup/update-program`] = { delay: 3000 }
  await button('Select', row('ask-first')).tap()
  await page.getByRole('menuitem', { name: 'Control cabinet files' }).tap()
  await pickFile('pick-and-place')
  // The row is still found by its old program, because the change has not come back yet.
  await button('ID', row('ask-first')).tap()
  await tapKeys(page, '7', 'confirm')
  await openInstallationPage(open, 'IOSetup')
  await expect
    .poll(() => box.installation.data.switchPrograms, { timeout: 12_000 })
    .toEqual([{ id: 7, program: '/pick-and-place.pro' }])
  box.faults.mendCalls()
})

test('scripts are added, run, followed and stopped; a failed look covers nothing', async () => {
  // This script ends only when DI09 goes high, which lets the test choose the moment.
  box.files.write('/watch.lua', 'while not getSignal("DI09") do sleep(0.05) end')
  await openInstallationPage(open, 'BackgroundScript')
  // Starts from a saved state, so that the missing "*" further down shows that running and
  // stopping a script is no edit.
  await fileMenu(page, 'Save')
  await expect.poll(() => shownName(page)).not.toContain('*')
  await button('Execute', row('blink')).tap()
  await rowShows('blink', 'Running')
  await button('Stop working').tap()
  await rowShows('blink', 'Not running')
  expect(await shownName(page)).not.toContain('*')

  await button('Execute', row('blink')).tap()
  await rowShows('blink', 'Running')
  // The change of the auto-run box is left hanging while the page is left and opened again.
  // Neither the running state nor the stop may depend on its answer.
  const release = box.faults.hold(`${GENERAL}/background-script/change-auto-run`)
  await row('blink').getByRole('checkbox').tap()
  for (const name of ['Startup', 'BackgroundScript']) await openInstallationPage(open, name)
  await rowShows('blink', 'Running')
  // With force the tap skips Playwright's own checks, such as waiting for the button to be
  // enabled.
  await button('Stop working').tap({ force: true }) // which waits for no change
  await rowShows('blink', 'Not running')
  release()

  await button('Add script').tap()
  await pickFile('watch')
  await button('Execute', row('watch')).tap()
  await rowShows('watch', 'Running')
  expect(await lookFaults(page)).toEqual([])
  // One reading of the list fails while the script runs. After that DI09 ends the script, and the
  // page must still notice it, so the failed reading has not ended the updates.
  box.switches.trouble(`${GENERAL}/background-script/all`, { refuse: 500 })
  await page.waitForResponse(/background-script\/all/)
  box.switches.trouble(`${GENERAL}/background-script/all`)
  box.switches.setInput('DI09', true)
  await rowShows('watch', 'Not running')

  await row('watch').getByRole('checkbox').tap()
  // Selects the row by its file name, since Delete works on the selected script.
  await row('blink').getByText('blink.lua', { exact: true }).tap()
  await button('Delete').tap()
  await expect
    .poll(() => box.installation.data.backgroundScripts)
    .toEqual([{ path: '/watch.lua', isAutoStart: true }])
  await expect.poll(() => shownName(page)).toContain('*')
})

test('the signals can be looked through while a program runs', async () => {
  await powerUp(box)
  void box.program.start('while true do sleep(0.1) end')
  await openInstallationPage(open, 'IOSetup')
  await page.locator('.page-area.guarded').waitFor()
  // A guarded page catches taps that would change something, but choosing a view must work and
  // must not stop the program.
  await choose('View', 'Tool')
  await row('DI00').waitFor({ state: 'detached' })
  expect(box.program.state).toBe('Running')
  // Ends the endless loop, so that the next test finds the box free.
  box.program.abort()
})

test('in link mode inputs load and run an example, and the page and an output follow', async () => {
  box.installation.set({ switchPrograms: [{ id: 1, program: '/from-taught-point.pro' }] })
  for (const [pin, inputAction] of Object.entries({ DI10: 1001, DI11: 3, DI12: 4 }))
    box.signals.configure(pin, { inputAction })
  box.signals.configure('DO10', { outputAction: 3 })
  // Leaves the setup page first: the loaded program has to show up on a screen that did not cause
  // it.
  await page.getByText('Home', { exact: true }).first().tap()
  await powerUp(box)
  box.operating.link(true)
  // At one hundredth of the speed the run lasts long enough for DO10 to be seen high before DI12
  // stops it.
  box.arm.motion.speedFraction = 0.01

  box.switches.setInput('DI10', true)
  await shows('from-taught-point')
  box.switches.setInput('DI11', true)
  await expect.poll(() => box.switches.getSignal('DO10')).toBe(1)
  box.switches.setInput('DI12', true)
  await expect.poll(() => box.switches.getSignal('DO10')).toBe(0)
})
