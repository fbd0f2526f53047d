/*
 * Registers a single long test in which an operator sets up a cell through the page, while the
 * outcome is mostly checked in the box behind it. Small helpers tap, type and choose; larger ones
 * each carry out one stage and wait until page or box shows its result. The stages depend on each
 * other: the plane's points feed the safety plane, the signal names feed the program, and the
 * saved program is what must come back after the restart. Page, box and screen are shared by all
 * stages, so their order is fixed.
 */
import type { Locator } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { featuresOf } from '@box/backend/features'
import { EXAMPLE_TOOL, exampleAround } from '@/screens/installation/pages/tcp/examples'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { OperationalMode } from '@/shared/robot/constants'
import { openPage, tapKeys, untilConnected } from './browser'
import { fileMenu, openInstallationPage, openSection, shownName } from './installation'
import { inForms } from './logic'
import { powerUpByTouch } from './power'
import { programScreen, SIDES, type Side } from './program'
import { point, variablesOf } from './programs'

/**
 * Gives joint angles for a place, not the place itself: the results go to the arm and to
 * `forwardKinematics`.
 */
const at = (x: number, y: number, z: number) => point('', x, y, z).position
/**
 * All three have y = 0.25, so they span a plane of constant y. The pick (y = -0.2) and the corners
 * (y = -0.1 and 0.1) lie on one side of it.
 */
const FENCE = [at(0.4, 0.25, 0.4), at(0.4, 0.25, 0.52), at(0.52, 0.25, 0.4)]
const PICK = at(0.35, -0.2, 0.4)
const CORNERS = [at(0.45, -0.1, 0.35), at(0.45, 0.1, 0.35)]
const ABOVE_CORNER = at(0.45, -0.1, 0.45)

/**
 * From a fresh box to a cell that works by itself, by touch. The test plays only the world beyond the page: the hand
 * that leads the arm to a pose, the sensor on an input, the network and the mains.
 */
export async function operatorsDay(side: Side) {
  // The hooks and the test are registered after this await, so a caller has to await the whole
  // function while its test file is being collected.
  const open = await openPage({ ...SIDES[side], pace: 20 })
  afterAll(open.close)
  const { page, box } = open
  const screen = programScreen(open)
  const { radio, checkBox } = inForms(screen)
  page.setDefaultTimeout(20_000)

  // A dialog may hold a button of the same name as the page under it; `last` takes the one that
  // comes later in the document.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()
  const answer = (name: string) =>
    page.getByRole('dialog').getByRole('button', { name, exact: true }).last().tap()
  const row = (name: string) => page.getByRole('row').filter({ hasText: name }).first()
  const goTo = (name: string) =>
    page.getByRole('navigation').first().getByText(name, { exact: true }).tap()

  // Text with anything but digits first empties the entry, key by key: "part" replaces a suggested
  // name. Digits alone are typed straight away, so "2" becomes the keys 2 and confirm.
  async function type(field: string | Locator, text: string) {
    await (typeof field === 'string' ? button(field) : field).tap()
    const entry = page.locator('.keyboard').locator('input, textarea').first()
    if (/\D/.test(text)) while (await entry.inputValue()) await tapKeys(page, 'delete')
    await tapKeys(page, ...text, 'confirm')
  }
  // Returns once the field itself shows the option, so the next step doesn't act on the old
  // choice.
  async function choose(field: string, option: string) {
    await page.getByRole('combobox', { name: field }).tap()
    await page.getByRole('option', { name: option, exact: true }).tap()
    await page.getByRole('combobox', { name: field }).getByText(option).waitFor()
  }
  // The tap on Finish doesn't wait for the Move screen to go. Without this wait, the next tap
  // could still land there.
  async function finishAt(joints: readonly number[]) {
    await screen.finishAt(joints)
    await button('Finish').waitFor({ state: 'hidden' })
  }
  async function teach(opener: string | RegExp, joints: readonly number[]) {
    await button(opener).tap()
    await finishAt(joints)
  }
  /** The page has said that one is missing. */
  async function setPassword(password: string) {
    await answer('Set Now')
    await type('New password', password)
    await type('Confirm new password', password)
    await button('Apply').tap()
    await answer('OK')
  }
  async function powerOn() {
    await goTo('Home')
    await powerUpByTouch(page)
  }

  async function setUpTool() {
    await openInstallationPage(open, 'TCP')
    await page
      .getByRole('group', { name: 'Position' })
      .getByRole('button', { name: 'Measure' })
      .tap()
    // Index 0 opens the button that begins with "Waypoint 1". The pattern has no end mark, so the
    // name may go on after the number.
    for (const index of [0, 1, 2, 3])
      await teach(new RegExp(`^Waypoint ${index + 1}`), exampleAround(index))
    await button('Set').tap()
    await expect.poll(() => box.arm.tcpOffset[2]).toBeCloseTo(EXAMPLE_TOOL, 4)

    await openInstallationPage(open, 'Payload')
    await type('Mass', '2')
    // The typed mass is awaited in the installation's data before Set Now is tapped; the arm's own
    // payload is checked after that.
    await expect.poll(() => box.installation.data.payloads[0].mass).toBe(2)
    await button('Set Now').tap()
    await answer('OK')
    expect(box.arm.payload.mass).toBe(2)
  }

  async function fence() {
    await openInstallationPage(open, 'Coordinate')
    await button('Plane').tap()
    for (const [index, joints] of FENCE.entries()) {
      await row(`Plane_1_${index + 1}`).tap()
      await button('Teach point').tap()
      await answer('Continue')
      await finishAt(joints)
      // The next row is tapped only when this point can be moved to, which shows that the page has
      // taken it.
      await button('Joint Move Here').and(page.locator(':enabled')).waitFor()
    }
    // The last point taught lies on the plane itself, so the arm has to leave it before the plane
    // comes into force.
    await screen.stand(PICK) // on the side that stays open

    const tapSafety = async () => {
      await openSection(open, 'General')
      await page.getByRole('tab', { name: 'Safety' }).tap()
    }
    // The first tap meets the missing password and leads to setting one. The second meets the
    // lock, which that password opens.
    await tapSafety()
    await setPassword('tulip')
    await tapSafety()
    await type('Safety password', 'tulip')
    await answer('Unlock')
    await page.locator('[data-page="Planes"]').tap()
    await button('Add plane').tap()
    await page.getByRole('row', { selected: true }).getByText('Safety plane_1').waitFor()
    await choose('Copy Coordinate:', 'Plane_1')
    await choose('Restrictions:', 'Both')
    await button('Apply').tap()
    await answer('Power Off & Apply')
    await answer('Confirm')
    // Looks at the planes in force, not at the edited data, so it passes only when the change has
    // been applied.
    await expect.poll(() => box.installation.inForce.planes).toHaveLength(2)
    await expect.poll(() => shownName(page)).not.toContain('*')
  }

  // The program's selects and the box's switches find the signals by these names later on, so a
  // change here has to be made there too.
  async function nameSignals() {
    await openInstallationPage(open, 'IOSetup')
    for (const [tab, pin, name] of [
      ['Input', 'DI00', 'part'],
      ['Output', 'DO00', 'grip'],
    ]) {
      await page.getByRole('tab', { name: tab }).tap()
      await row(pin).tap()
      await type('Name:', name)
      await row(pin).getByText(name, { exact: true }).waitFor()
    }
    await fileMenu(page, 'Save')
    await expect.poll(() => shownName(page)).not.toContain('*')
  }

  // A new node is expected to read Off by itself, so only On needs a tap.
  async function addGrip(isOn: boolean) {
    await screen.add('Set')
    await radio('Digital Output:').tap()
    await screen.choose('Digital Output:', 'grip')
    await screen.untilTaken()
    if (isOn) await screen.form.getByRole('button', { name: 'High' }).first().tap()
    await screen.row(`Set grip=${isOn ? 'On' : 'Off'}`).waitFor()
  }

  // Loses the connection and regains it, and expects the same rows as before. The disabled menu is
  // awaited first: otherwise the wait for an enabled one could pass before the page had noticed
  // the loss.
  async function cutLink() {
    const rows = await screen.rows()
    const modeMenu = button('Manual Mode (Restricted)')
    box.cut('socket')
    await modeMenu.and(page.locator(':disabled')).waitFor()
    await box.open('socket')
    await modeMenu.and(page.locator(':enabled')).waitFor()
    await expect.poll(screen.rows).toEqual(rows)
  }

  async function writeProgram() {
    await screen.open()
    await screen.newProgram()
    await screen.select('Program')
    await screen.choose('Program start waypoint:', 'Ignore')
    await screen.untilTaken()
    // The program must not loop forever, since the test ends by waiting for it to stop.
    if (await checkBox('Program Loops Forever').isChecked())
      await checkBox('Program Loops Forever').tap()
    await screen.untilTaken()

    await screen.add('SubProg')
    await type('Rename', 'pick')
    await screen.row('pick').waitFor()
    await addGrip(true)
    await screen.add('Move')
    await screen.select(/^Waypoint_\d+$/)
    await teach('Set Waypoint', PICK)
    // The output was added before the move. Moving it down makes the arm reach the pick before the
    // output is switched.
    await screen.select('Set grip=On')
    await screen.act('Move down')

    // A tap needs exactly one match, so only one row may be called Empty here. Each block that is
    // added brings the next such row.
    await screen.select('Empty')
    await screen.add('Loop')
    await radio('Loop N times').tap()
    await screen.row(/0 times$/).waitFor()
    await button('Loop count').tap()
    await tapKeys(page, '2')
    // The link is cut with the 2 typed but not confirmed, so the open entry has to outlive the
    // reconnection.
    await cutLink()
    await tapKeys(page, 'confirm')
    await screen.row(/2 times$/).waitFor()
    await screen.select('Empty')
    await screen.add('Wait')
    await radio('Wait for Digital Input:').tap()
    await screen.choose('Di.Input', 'part')
    await screen.row('Wait: part==Low').waitFor()
    await screen.form.getByRole('button', { name: 'High' }).tap()
    await screen.row('Wait: part==High').waitFor()
    await screen.add('Call')
    await screen.choose('Subroutine name:', 'pick')
    await screen.row('Call pick').waitFor()

    await screen.add('Pallet')
    // With one column, two corners are enough: the group for the fourth disappears, and only the
    // first two are taught.
    await screen.enter('Column:', 1)
    await screen.form.getByRole('group', { name: 'Corner 4' }).waitFor({ state: 'hidden' })
    await teach('Corner 1', CORNERS[0])
    await teach('Corner 2', CORNERS[1])
    for (const waypoint of ['Approach_1', 'Exit_1']) {
      await screen.select(waypoint)
      await teach('Set Waypoint', ABOVE_CORNER)
    }
    await screen.select('Empty')
    await addGrip(false)
    // An incomplete row carries "!", so this waits until the whole program can be run.
    await expect.poll(async () => String(await screen.rows())).not.toContain('!')
  }

  const partComes = (isThere: boolean) => box.switches.setInput('part', Number(isThere))
  const isWaiting = () => expect.poll(screen.running).toEqual(['Wait: part==High'])

  // Pauses at the wait, lets the part come and steps once, which must lead to the call. The input
  // is reset at the end so that the next run has to wait again.
  async function tryProgram() {
    await screen.play()
    await isWaiting()
    await button('Pause').tap()
    await screen.untilRunState('Paused')
    partComes(true)
    await button('Step').tap()
    await expect.poll(screen.running).toEqual(['Call pick'])
    await screen.untilRunState('Paused')
    await button('Stop').tap()
    await screen.untilRunState('Stopped')
    partComes(false)

    await button('Play').waitFor()
    await screen.fileMenu('Save', 'Save As')
    await type(page.getByRole('dialog').locator('footer .field'), 'cell')
    await answer('Confirm')
    await expect.poll(screen.fileName).toBe('cell')
  }

  async function goAutomatic() {
    await button('Manual Mode (Restricted)').tap()
    await button('Auto Mode').tap()
    await setPassword('rose')
    // Setting the password leaves the mode at manual, but the button has lost its "(Restricted)",
    // hence the other name and the second attempt.
    await button('Manual Mode').tap()
    await button('Auto Mode').tap()
    await expect
      .poll(() => box.settings.now.operationModel.operationalMode)
      .toBe(OperationalMode.Automatic)
  }

  async function restart() {
    await box.restart()
    await answer('Confirm')
    await answer('Connect')
    await untilConnected(page)
    // The button comes back with this name only if the automatic mode has outlived the restart.
    await button('Auto Mode').waitFor()
  }

  test('a cell is set up, taught and run, and works again after a restart', async () => {
    await powerOn()
    await setUpTool()
    await fence()
    await nameSignals()
    // Applying the safety planes powered the arm off.
    await powerOn()
    await writeProgram()
    await tryProgram()
    await goAutomatic()
    await restart()
    await powerOn()

    await screen.open()
    await expect.poll(screen.fileName).toBe('cell')
    await screen.play()
    await isWaiting()
    // The input stays high, so both rounds of the loop get past the wait.
    partComes(true)
    await screen.untilRunState('Stopped')

    const tip = (joints: number[]) => forwardKinematics(joints, box.arm.tcpOffset).slice(0, 3)
    // The exit was taught at corner 1, where y is -0.1. The second round shifts it by the 0.2
    // between the corners, so the arm ends at y = 0.1 with x and z unchanged.
    const [x, , z] = tip(ABOVE_CORNER)
    expect(box.arm.pose.slice(0, 3)).toEqual([x, 0.1, z].map((value) => expect.closeTo(value, 3)))
    // Two rounds count two places, and each round ends by switching the output off.
    expect([variablesOf(box).Pallet_1_cnt, box.switches.getSignal('grip')]).toEqual([2, 0])
    expect([box.arm.payload.mass, box.arm.tcpOffset[2]]).toEqual([
      2,
      expect.closeTo(EXAMPLE_TOOL, 4),
    ])
    expect(box.installation.inForce.planes).toHaveLength(2)
    expect(featuresOf(box).map((feature) => feature.name)).toContain('Plane_1')
  }, 400_000)
}
