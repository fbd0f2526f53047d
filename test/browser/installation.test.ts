/*
 * Drives the installation pages in a browser and compares what they show with what the box holds:
 * the data being edited, the safety settings in force and the saved file. The tests share one page
 * and one box, so the installation, its file and the safety password carry over from test to test,
 * and only the injected call faults are cleared in between. Most steps act on the page by a tap
 * and then poll the box or the name shown, where a trailing "*" stands for unsaved edits. The
 * steering host test leaves the shared page and so comes last.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { askPage, callsOf, openHost } from '@test/helpers/host'
import {
  fileMenu,
  openInstallationPage,
  openSection,
  replaceInstallation,
  setSafetyPassword,
  shownName,
  typeSafetyPassword,
} from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

let open: Awaited<ReturnType<typeof openPage>>

beforeAll(async () => {
  open = await openPage()
})
afterAll(() => open.close())
// Faults live on the shared box. A refusal left by one test would otherwise hit the next, also
// when the test failed halfway.
afterEach(() => {
  open.box.faults.mendCalls()
})

const button = (name: string) => open.page.getByRole('button', { name, exact: true })
/** A button of the dialog that says this. */
const answer = (text: string, name: string) =>
  open.page
    .getByRole('dialog')
    .filter({ hasText: text })
    .getByRole('button', { name, exact: true })
    .tap()
const goTo = (screen: string) =>
  open.page.getByRole('navigation').first().getByText(screen, { exact: true }).tap()
/**
 * Read anew at each call, because the box may replace its installation data as a whole.
 */
const data = () => open.box.installation.data
const nameIs = (name: string) => expect.poll(() => shownName(open.page)).toBe(name)
const sectionIs = (name: string) => open.page.getByRole('tab', { name, selected: true }).waitFor()
/**
 * The refusal holds for each later call of that path, until it is overwritten or mendCalls runs.
 */
const refuse = (path: string, message: string) =>
  (open.box.faults.calls[path] = { refuse: { code: 400, message } })

async function runArm() {
  await powerUp(open.box)
  await open.page.getByRole('banner').getByText('Running').waitFor()
}

test('a home and the name of an input go with their file through Save As, New, Open and a restart; "*" tells what is unsaved', async () => {
  const { box, page } = open
  const area = await openInstallationPage(open, 'Home')
  // The arm has no power yet, so editing a position must end in a notice instead of a trip to
  // another screen.
  await button('Edit Position').tap()
  await page.getByText('The robot is currently unable to move').waitFor()
  await page.locator('.cant-move').tap()

  await runArm()
  await box.arm.moveJoint([0.5, -0.2, 1.7, 0.4, 1.5, 0], 20, 3)
  await box.arm.motion.ended
  // First trip: Cancel comes back without an edit, so the name must still have no "*".
  await button('Edit Position').tap()
  await button('Cancel').tap()
  await nameIs('default')
  // Second trip: it is broken off by going to a screen that has no part in it. The note kept in
  // sessionStorage must then be gone, or a later visit could take up the old trip.
  await button('Edit Position').tap()
  await button('Finish').waitFor()
  await goTo('Home') // a third screen ends the trip
  await expect
    .poll(() => page.evaluate(() => sessionStorage.installation_page_info))
    .toBeUndefined()
  await goTo('Configure')
  await button('Edit Position').tap()
  await button('Finish').tap()
  // The first joint was moved to 0.5 rad, and 0.5 × 180 / π = 28.65 degrees. This number stands
  // for the taught home in the rest of the test.
  await area.getByText('28.65').waitFor()
  await nameIs('default*')
  expect(await lookFaults(page)).toEqual([])

  const nameInput = async (name: string) => {
    await openInstallationPage(open, 'IOSetup')
    await area.getByRole('row').filter({ hasText: 'DI00' }).first().tap()
    await typeInto(page, 'Name:', name)
    await area.getByRole('cell', { name }).waitFor()
  }
  // Visits both pages afresh, so that the name and the home are read from the installation in use,
  // not from a page left open.
  const expectBoth = async () => {
    await openInstallationPage(open, 'IOSetup')
    await area.getByRole('cell', { name: 'Gate' }).waitFor()
    await openInstallationPage(open, 'Home')
    await area.getByText('28.65').waitFor()
  }
  await nameInput('Gate')

  await fileMenu(page, 'Save', 'Save As')
  await page.getByRole('dialog').locator('footer .field').tap()
  await tapKeys(page, 'x', 'confirm')
  await button('Confirm').tap()
  await expect.poll(() => box.installation.file).not.toBe('/default.ins')
  // Cuts the leading slash and the four characters of ".ins": "/default.ins" would give "default".
  const saved = box.installation.file.slice(1, -4)
  await nameIs(saved)

  await button('New').tap()
  // Keeping the safety data does not keep the rest: the input loses its name and the home goes
  // back to the default, shown as 55.00.
  await answer('Keep current safety data', 'Keep')
  await nameIs('Untitled*')
  await area.getByRole('cell', { name: 'Gate' }).waitFor({ state: 'detached' })
  await openInstallationPage(open, 'Home')
  await area.getByText('55.00').waitFor()

  await fileMenu(page, 'Open', 'Control cabinet files')
  // The new installation counts as modified from the start ("Untitled*"), so opening another file
  // asks first.
  await answer('has been modified', 'Discard')
  await page.getByRole('cell', { name: `${saved}.ins`, exact: true }).tap()
  await button('Confirm').tap()
  await nameIs(saved)
  await area.getByText('28.65').waitFor()
  await expectBoth()

  // This edit is left unsaved on purpose. After the restart the box loads the file, so "Gate" must
  // be back and the "*" gone.
  await nameInput('Never saved')
  await nameIs(`${saved}*`)
  await box.restart()
  await answer('(code: 9106)', 'Confirm')
  await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(page)
  await expectBoth()
  await nameIs(saved)
}, 180_000)

test('Safety wants its password at each visit, and is of no use without', async () => {
  const { page } = open
  await openSection(open, 'General')
  await page.getByRole('tab', { name: 'Safety' }).tap()
  await answer('Safety password not set', 'Later')
  // Without a password the tab offers just a notice; from here on it asks. The password stays on
  // the shared box for the tests that follow.
  setSafetyPassword(open.box)
  await page.getByRole('tab', { name: 'Safety' }).tap()
  await typeSafetyPassword(page, 'b')
  await page.getByText('The password is wrong').waitFor()
  await answer('Safety password', 'Cancel')
  await sectionIs('General')

  // The page would return to Safety, where it was left, but coming back counts as a new visit.
  // Cancelling the password must land on General.
  await openInstallationPage(open, 'SafeHome')
  await goTo('Home')
  await goTo('Configure')
  await answer('Safety password', 'Cancel')
  await sectionIs('General')

  await openInstallationPage(open, 'SafeHome')
  await goTo('Home')
  // If the box cannot even say whether a password is set, the page must not open Safety on a
  // guess; it shows General.
  refuse('/api/settings/password/findOne', 'No answer')
  await goTo('Configure')
  await sectionIs('General')
})

test('a safety edit is dropped on leaving, outlasts a reload, and is applied to an arm that is off', async () => {
  const { box, page } = open
  // Gives the home a value of its own, so that syncing the safety home from it is a real change.
  box.installation.set({ home: [0.3, -0.2, 1.7, 0.4, 1.5, 0] })
  await runArm()
  // The settings in force are the measure for the dropped edit: after leaving, the edited safety
  // data must equal them again.
  const before = box.installation.inForce
  const sync = async () => {
    await openInstallationPage(open, 'SafeHome')
    await button('Sync from home').tap()
    await page.getByText('not synchronized').waitFor({ state: 'hidden' })
  }

  // The lamp and the variable are edits outside safety. They are made first to show below that
  // dropping the safety edit does not take them along.
  await openInstallationPage(open, 'PilotLamp')
  await page.getByRole('radio', { name: 'Ambient Mode' }).tap()
  await openInstallationPage(open, 'Variables')
  await button('Add').tap()
  await page.getByRole('cell', { name: 'i_var_1' }).last().waitFor()
  await sync()
  // Cancel in the leaving dialog has to put the old safety data back through this call. While it
  // is refused, the user still gets to the other screen but the edit stays.
  refuse('/api/installation/safety/apply', 'Not now')
  const leave = async () => {
    await goTo('Move')
    await answer('Power off robot and apply changes?', 'Cancel')
    await page.waitForURL(/move/)
  }
  await leave()
  box.faults.mendCalls()
  await goTo('Configure')
  await answer('Safety password', 'Cancel')
  await openInstallationPage(open, 'SafeHome')
  expect(data().safety).not.toEqual(before) // the edit is still there, and asked about again
  await leave()
  expect(data().safety).toEqual(before)
  await goTo('Configure')
  await answer('Safety password', 'Cancel')
  // The "*" remains because the lamp and the variable are still unsaved, though the safety edit is
  // gone.
  await expect.poll(() => shownName(page)).toMatch(/\*$/)
  expect(data().pilotLamp.lightMode).toBe(2)
  expect(data().variables.at(-1)!.name).toBe('i_var_1')

  await sync()
  await page.reload()
  await untilConnected(page)
  await openSection(open, 'Safety')
  const checksum = () => button('Safety settings').textContent()
  // The button shows "????" until a checksum is known. Waiting for a real one keeps the
  // placeholder from being taken as the old checksum.
  await expect.poll(checksum).not.toBe('????')
  const oldChecksum = await checksum()
  // From here the edit that outlasted the reload is applied. That powers the arm off, puts the
  // settings in force and writes them to the file, so the "*" goes without a separate Save.
  await button('Apply').tap()
  await answer('Safety settings modified', 'Power Off & Apply')
  await answer('Please confirm changes', 'Confirm')
  await expect.poll(() => box.installation.inForce.safetyHome).toEqual(data().home)
  expect(box.arm.power.mode).toBe('PowerOff')
  await expect
    .poll(() => box.installation.read(box.installation.file).safety)
    .toEqual(data().safety)
  await expect.poll(() => shownName(page)).not.toContain('*')

  await runArm()
  // The new checksum must be neither the placeholder nor the old one; testing for the old one
  // alone would pass while "????" is still shown.
  await expect.poll(async () => ['????', oldChecksum].includes(await checksum())).toBe(false)
})

test('Save applies the damping first; if that is refused, no file is written and the edits stay', async () => {
  const { box, page } = open
  const area = await openInstallationPage(open, 'DragDamping')
  const inFile = () => box.installation.read(box.installation.file)
  const first = () => area.getByRole('slider').first().getAttribute('aria-valuenow')
  // An unsaved home of 0.1 serves as a marker: as long as the file does not hold it, no file has
  // been written.
  box.installation.set({ home: [0.1, -0.2, 1.7, 0.4, 1.5, 0] })
  await button('Increase').first().tap()

  refuse('/api/installation/general/drag-damping/set', 'Too stiff')
  await fileMenu(page, 'Save')
  await page.getByText('Too stiff').waitFor()
  await area.getByRole('button', { name: 'Apply', disabled: false }).waitFor()
  // One tap took the first joint from 50 to 51. The slider keeps 51 after the refusal, Apply stays
  // enabled, and the marker is not in the file.
  expect([await first(), inFile().home[0] === 0.1]).toEqual(['51', false])

  box.faults.mendCalls()
  await fileMenu(page, 'Save')
  await expect.poll(() => inFile().dragDamping).toEqual([51, 50, 50, 50, 50, 50])
  await area.getByRole('button', { name: 'Apply', disabled: true }).waitFor()
  expect(await lookFaults(page)).toEqual([])

  // This tap makes 52 but is not applied. Leaving drops it, so on return the slider shows the
  // applied 51.
  await button('Increase').first().tap()
  await goTo('Home')
  await goTo('Configure')
  await expect.poll(first).toBe('51')
})

test('Save also takes the damping that was edited during a slow Apply', async () => {
  const { box, page } = open
  await openInstallationPage(open, 'DragDamping')
  const before = data().dragDamping[0]
  // The held call stays unanswered until release is called, which leaves time for a second edit
  // while Apply is still under way.
  const release = box.faults.hold('/api/installation/general/drag-damping/set')
  await button('Increase').first().tap()
  await button('Apply').tap()
  await button('Increase').first().tap()
  await fileMenu(page, 'Save')
  release()
  await expect
    .poll(() => box.installation.read(box.installation.file).dragDamping[0])
    .toBe(before + 2)
})

test('the lamp is locked until it is read, takes changes in turn, and shows no refused value', async () => {
  const { box, page } = open
  const LAMP = '/api/installation/general/indicator-light'
  const radio = (name: string) => page.getByRole('radio', { name })
  // Starts from mode 2, so that the two mode changes below can be told from the starting state.
  box.installation.set({ pilotLamp: { ...data().pilotLamp, lightMode: 2, atmosphereMode: 'NEON' } })
  refuse(LAMP, 'No lamp')
  const area = await openInstallationPage(open, 'PilotLamp')
  await area.getByText('could not be read').waitFor()
  expect(await radio('Ambient Mode').isDisabled()).toBe(true)

  // Overwrites the refusal under the same path, so Retry succeeds, but each answer now takes 300
  // ms. That makes the two taps below overlap.
  box.faults.calls[LAMP] = { delay: 300 }
  await button('Retry').tap()
  await radio('One color').tap()
  await radio('Status-indicate').tap() // before the first change has come back
  await expect
    .poll(() => data().pilotLamp)
    .toMatchObject({
      lightMode: 1,
      dualColor1: data().pilotLamp.singleColor,
      dualColor2: [0, 0, 0],
    })
  await page.getByRole('radio', { name: 'Status-indicate', checked: true }).waitFor()

  // The box now refuses the change, so the radio must fall back to the last value the box took,
  // not keep the tapped one.
  refuse(LAMP, 'Not now')
  await radio('Ambient Mode').tap()
  await page.getByText('Not now').first().waitFor()
  expect(await radio('Status-indicate').isChecked()).toBe(true)
})

test('the handheld controller is changed only after its warning, and not while it connects', async () => {
  const { box, page } = open
  const customFucArr = [{ order: 1, name: 'F1', action: 'RecordPoint' }]
  // Only the function keys are replaced; the other handheld settings are spread in as they are.
  box.installation.set({ handheld: { ...data().handheld, customFucArr } })
  const area = await openInstallationPage(open, 'HandleSetting')
  const list = area.getByRole('combobox', { name: 'F1' })
  const chooseHome = () => page.getByRole('option', { name: 'Back Home' }).tap()
  box.switches.setHandheldState('Connecting')
  await area.getByText('Connecting', { exact: true }).waitFor()
  expect(await list.isDisabled()).toBe(true)
  box.switches.setHandheldState('Connected')

  // The same choice is made twice. Cancel must bring the old action back on screen, Confirm must
  // keep the new one; in both cases nothing is left to apply.
  for (const [choice, shown] of [
    ['Cancel', 'Record feature'],
    ['Confirm', 'Back Home'],
  ]) {
    await list.tap()
    await chooseHome()
    await button('Apply').tap()
    await answer('carefully evaluate', choice)
    await area.getByRole('button', { name: 'Apply', disabled: true }).waitFor()
    await expect.poll(() => list.textContent()).toContain(shown)
  }
  await expect
    .poll(() => data().handheld.customFucArr)
    .toEqual([{ order: 1, name: 'F1', action: 'GoHome' }])
  expect(await lookFaults(page)).toEqual([])
  await list.tap()
  // "Record feature" could be shown as the stored action, but once it has been replaced the list
  // does not offer it again.
  expect(await page.getByRole('option').allTextContents()).not.toContain('Record feature')
  await chooseHome()
})

test('while a program runs, a tap on the page only asks to stop it', async () => {
  const { box, page } = open
  await runArm()
  await openInstallationPage(open, 'Home')
  const { home } = data()
  // The program loops for ever, so its promise is not awaited. The page must be seen as guarded
  // before the tap, or Reset would act at once.
  void box.program.start('while true do sleep(0.1) end')
  await page.locator('.page-area.guarded').waitFor()
  await button('Reset').tap()
  await answer('Stop the running program to proceed?', 'Stop program')
  await page.locator('.page-area.guarded').waitFor({ state: 'detached' })
  // Compares by identity: even an equal array written in place of the old home would fail, so this
  // proves that the first tap changed nothing.
  expect(data().home).toBe(home)

  // The guard is gone now, and the same button does its work.
  await button('Reset').tap()
  await answer('Set default home success', 'OK')
  await page.getByText('55.00').waitFor()
})

test.each([
  ['MODBUS', 'Add Modbus Unit', '/ask-first.pro'],
  ['Payload', 'Measure', '/pick-and-place.pro'],
])('%s: what "%s" has opened goes with its installation', async (key, opener, program) => {
  await openInstallationPage(open, key)
  await button(opener).tap()
  const dialog = open.page.getByRole('dialog')
  await dialog.waitFor()
  // Loads the installation that belongs to the program while the dialog is open. What the dialog
  // was editing no longer exists, so it must close by itself.
  replaceInstallation(open.box, program)
  await expect.poll(() => dialog.count()).toBe(0)
})

test('the app store opens a page by its key, once, and none that is not offered', async () => {
  const { page } = open
  await openSection(open, 'General')
  // The check at the head of the loop also judges the round before: after "Vuroagv" the page must
  // still be on General. "EtherNetIp" is offered and opens its page, known by the Signals tab.
  for (const name of ['Vuroagv', 'EtherNetIp']) {
    await sectionIs('General')
    await goTo('Home')
    await page.evaluate((name) => (sessionStorage.appStore_page_info = `{"name":"${name}"}`), name)
    await goTo('Configure')
  }
  await page.getByRole('tab', { name: 'Signals' }).waitFor()
  // The key is used up when it is read, so a later visit does not open the page again.
  expect(await page.evaluate(() => sessionStorage.appStore_page_info)).toBeUndefined()
})

test('a steering host names the page, and gets the control back', async () => {
  await open.page.goto('about:blank') // lets go of the box
  setSafetyPassword(open.box)
  // A home of its own makes the safety home differ from it, which gives "Sync from home" something
  // to do below.
  open.box.installation.set({ home: [0.2, -0.2, 1.7, 0.4, 1.5, 0] })
  const page = await openHost(open, { htmlSource: 'steering' })
  const show = (subName?: string) => askPage(page, 'goToPage', { name: 'Installation', subName })
  // Counts how often the control was handed back. The numbers add up over the test, so each step
  // expects one more than the last.
  const handBacks = async () => (await callsOf(page)).filter((call) => call === 'goBackSteering')
  await page.waitForURL(/#\/program/) // where this edition begins, once it is connected

  await show()
  await page.locator('[data-page="PilotLamp"]').waitFor()
  // Without a page named, the host gets the list, and Home is not in it.
  expect(await page.locator('[data-page="Home"]').count()).toBe(0)

  await show('SafeHome')
  // Giving up at the password hands the control back at once, as there is no page to show.
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).tap()
  await expect.poll(handBacks).toHaveLength(1)
  await show('SafeHome')
  await typeSafetyPassword(page)
  await page.getByRole('button', { name: 'Sync from home', disabled: false }).tap()
  await page.getByRole('button', { name: 'Back' }).tap()
  // Back with an unsaved safety edit asks first; the control returns only after that dialog is
  // answered.
  await page.getByRole('dialog', { name: 'Safety Configuration' }).getByText('Cancel').tap()
  await expect.poll(handBacks).toHaveLength(2)

  await show('Home')
  await page.getByRole('heading', { name: 'Origin' }).waitFor()
  await page.getByRole('button', { name: 'Back' }).tap()
  await expect.poll(handBacks).toHaveLength(3)
})
