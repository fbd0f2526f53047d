/*
 * Checks the vision nodes of the program editor and the installation pages of the camera plug-ins
 * against cameras that the box plays. The first group gets its screen from onBothSides and builds
 * programs in it; the second opens its own page with the plug-ins enabled and shares it among its
 * tests. In both, the box decides what a camera sees: the tests move or remove a workpiece or
 * marker, silence a device, and then look at poses, notices and the marks on program rows.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { armConfiguration } from '../../box/controller/arm-configuration'
import { vision } from '../../box/examples/vision'
import { onBothSides } from '../helpers/both-sides'
import { openPage, tapKeys } from '../helpers/browser'
import { openInstallationPage, shownName } from '../helpers/installation'
import { lookFaults } from '../helpers/look'
import { powerUp } from '../helpers/power'
import { programScreen } from '../helpers/program'
import { expr, main, openProgram, startProgram, waitFor } from '../helpers/programs'
import { noteToasts } from '../helpers/toasts'

/**
 * Spread into a copy of its own, so nothing done with it here can alter the shared arm
 * configuration.
 */
const HOME = [...armConfiguration.Geometry.q_home]
/**
 * Moves count from the first place of the object, so six zeros put it back there.
 */
const AS_AT_FIRST = [0, 0, 0, 0, 0, 0]

onBothSides((screen) => {
  const capture = () => screen.form.getByRole('button', { name: 'Photo detection' }).tap()
  // The capture test ends with no workpiece and a silent device, so both are restored before each
  // test. The marker is not, which is why the test that moves it puts it back itself.
  beforeEach(() => {
    screen.box.switches.moveWorkpiece(AS_AT_FIRST)
    screen.box.switches.silenceDevice('SW-300', false)
  })

  test('the tool goes to the workpiece where it lies now', async () => {
    const { page, form, box } = screen
    await screen.stand(HOME)
    await screen.add('Vision')
    await form.getByRole('button', { name: 'Vision Localization' }).tap()
    // The camera must be chosen first: that creates Vision_Waypoint_1, which the Move node below
    // picks as its target.
    await screen.choose('Select Camera', 'Locator')
    await form.getByText('Vision_Waypoint_1').waitFor()
    await screen.add('Move')
    await screen.select('Waypoint_1')
    await screen.button('Variable Pos').tap()
    await form
      .getByRole('combobox', { name: /variable/i })
      .last()
      .tap()
    await page.getByRole('option', { name: 'Vision_Waypoint_1' }).tap()
    // A row with an exclamation mark is incomplete, and the program is played only when none is
    // left.
    await expect.poll(async () => (await screen.rows()).join()).not.toContain('!')

    // The workpiece moves after the program is finished, so only a capture during the run can find
    // it. From x 0.44 it goes to 0.47, which the poll reads as 470 after multiplying by 1000 and
    // rounding.
    box.switches.moveWorkpiece([0.03, 0, 0, 0, 0, 0])
    await screen.play()
    await expect
      .poll(() => box.arm.pose.slice(0, 3).map((at) => Math.round(at * 1000)))
      .toEqual([470, 410, 120])
    await screen.untilRunState('Stopped')
  })

  test('a capture becomes the base pose, and one that fails keeps it', async () => {
    const { page, form, box } = screen
    await screen.stand(HOME)
    await screen.add('Vision')
    await form.getByRole('button', { name: 'Vision Localization' }).tap()
    // With this camera the node yields an offset and the choice under Acquire is locked; with
    // Locator the same field can be switched from waypoint to offset.
    await screen.choose('Select Camera', 'Corrector')
    await form.getByText('Vision_Offset_1').waitFor()
    expect(await form.getByRole('combobox', { name: 'Acquire' }).isDisabled()).toBe(true)

    await screen.choose('Select Camera', 'Locator')
    await form.getByText('Vision_Waypoint_1').waitFor()
    await screen.choose('Acquire', 'Offset Variable')
    await form.getByText('Vision_Offset_1').waitFor()
    await capture()
    // The page separates the numbers with full-width commas, so an ordinary comma would not match.
    // The text breaks off after the position and leaves the rotation open.
    await form.getByText('{0.44，0.41，0.12，').waitFor()
    expect(await lookFaults(page)).toEqual([])

    // Notes are taken from here on, so that a notice which vanishes quickly is still found.
    const told = await noteToasts(page)
    // Two different failures: first the camera answers but finds no object, then it does not
    // answer. Each has its own message, and after both the earlier pose must still be displayed.
    box.switches.moveWorkpiece(null)
    await capture()
    await told('No object detected.')
    box.switches.silenceDevice('SW-300', true)
    await capture()
    await told('Capture trigger failed.')
    await form.getByText('{0.44，0.41，0.12，').waitFor()

    await form.getByRole('checkbox', { name: 'Max Recognition Offset:' }).tap()
    await form.getByText('100.00').waitFor()
  })

  test('our own camera asks before it keeps a pose; a deleted one is let go', async () => {
    const { page, form, box } = screen
    const dialog = page.getByRole('dialog')
    await screen.stand(HOME)
    // The first node names a camera that the page cannot offer, the second our own; last() and
    // first() on the rows below tell them apart.
    await screen.load('two', main(vision('gone'), vision('camera-own', { expression: expr('7') })))
    const rows = screen.row('Vision Localization')
    await rows.last().locator('.title').tap()
    await capture()
    await dialog.getByText('Marker detected', { exact: true }).waitFor()

    box.switches.moveMarker(null)
    await dialog.getByRole('button', { name: 'Photo detection' }).tap()
    await dialog.getByText('No marker detected').waitFor()
    // Without a marker there is no pose to keep, so Save stays locked until a new picture finds
    // one.
    expect(await dialog.getByRole('button', { name: 'Save' }).isDisabled()).toBe(true)
    box.switches.moveMarker(AS_AT_FIRST)
    await dialog.getByRole('button', { name: 'Photo detection' }).tap()
    await dialog.getByRole('button', { name: 'Save' }).tap()
    await form.getByText(/\{0\.5\d*，0\.5/).waitFor()

    await capture()
    await dialog.waitFor()
    // The answer is held until the dialog has been cancelled, so it arrives when nobody waits for
    // it. The capture after that must work normally and must not find a dialog left open.
    const release = box.faults.hold('/api/program/visual/base-point')
    await dialog.getByRole('button', { name: 'Photo detection' }).tap()
    await dialog.getByRole('button', { name: 'Cancel' }).tap()
    release()
    const told = await noteToasts(page)
    box.switches.moveMarker(null)
    // Registered before the capture, as a response that came earlier would be missed.
    const answer = page.waitForResponse('**/api/program/visual/base-point')
    await capture()
    await answer // the notice may still be the one of before
    await told('No part detected')
    expect(await dialog.count()).toBe(0)
    box.switches.moveMarker(AS_AT_FIRST)

    await rows.first().locator('.title').tap()
    await form.getByRole('combobox', { name: 'Select Camera' }).getByText('gone').waitFor()
    // Picking a camera that exists completes the first node, so the exclamation mark goes from its
    // row.
    await screen.choose('Select Camera', 'Locator')
    await form.getByText('Save data to:').waitFor()
    await expect.poll(screen.rows).not.toContain('  !Vision Localization')
  })
})

describe('with the plug-ins', () => {
  // Both are filled in beforeAll, so they can be used inside tests and hooks but not while the
  // tests are being declared.
  let open: Awaited<ReturnType<typeof openPage>>
  let told: Awaited<ReturnType<typeof noteToasts>>
  beforeAll(async () => {
    const customization = { enableVisionLocalization: true, enableMMVision: 1, enableEncryption: 1 }
    open = await openPage({ customization })
    told = await noteToasts(open.page)
    await powerUp(open.box)
    await programScreen(open).stand(HOME)
  })
  // Wrapped in a function because the page does not exist yet when this line is read.
  afterAll(() => open.close())

  test('the localisation page links, and keeps its test picture', async () => {
    const { page, box } = open
    // Set before the page opens, so that it starts without a controller; after the switch it must
    // show the change.
    box.localization.isRunning = false
    const area = await openInstallationPage(open, 'VisualLocalization')
    const tap = (name: string) => area.getByRole('button', { name, exact: true }).tap()
    await area.getByText('No Controller.').waitFor()
    box.localization.isRunning = true
    await tap('Port:')
    // No camera answers at this port, so linking fails, and without a link the test picture fails
    // too.
    await tapKeys(page, '1', 'confirm')
    await tap('Connect')
    await told('No camera answers at port 1')
    await area.getByText('With controller').waitFor()
    await tap('Correction')
    await tap('Photo detection')
    await told('Picture failed')

    await tap('Programming use')
    await tap('Connect')
    await expect.poll(() => box.localization.isLinked).toBe(true)
    await tap('Correction')
    await tap('Photo detection')
    await area.locator('img').waitFor()
    // Leaving the tab and returning must not lose the picture. decode() rejects on broken image
    // data, so it proves more than the presence of an element.
    await tap('Instructions for use')
    await tap('Correction')
    await area.locator('img').evaluate((image: HTMLImageElement) => image.decode())
    expect(await lookFaults(page)).toEqual([])
    // Linking and taking test pictures leave the installation itself unchanged, so its name gets
    // no star.
    expect(await shownName(page)).not.toContain('*')
  })

  test('the monitor shows picture and pose until its camera is unplugged', async () => {
    const { page, box } = open
    const area = await openInstallationPage(open, 'MechMind')
    const monitor = area.getByRole('tab', { name: 'Monitor' })
    await area.getByRole('button', { name: 'IP' }).getByText('127').waitFor()
    await area.getByRole('button', { name: 'Connect' }).tap()
    await monitor.tap()
    await area.getByText('x: 0.44').waitFor()
    await area.locator('img').evaluate((image: HTMLImageElement) => image.decode())
    expect(await lookFaults(page)).toEqual([])

    // The page has to notice the loss without a tap: it asks for a connection and locks the
    // monitor tab. Connecting again then fails, since the device is still silent.
    box.switches.silenceDevice('MM', true)
    await area.getByText('请先连接 MM 相机').waitFor()
    expect(await monitor.isDisabled()).toBe(true)
    await area.getByRole('button', { name: 'Connect' }).tap()
    await told('连接失败')
  })

  test('the encryption table fills while a program runs', async () => {
    const { page, box } = open
    const area = await openInstallationPage(open, 'Encryption')
    await area.getByRole('switch').tap()
    // The program waits for an input that the test does not set, so it runs until the abort while
    // the table fills.
    openProgram(box, main(waitFor('DI00')))
    const { ended } = startProgram(box)
    await area.getByRole('cell', { name: '密文' }).first().waitFor()
    box.program.abort()
    // The run must really be over before the page is expected to say that it has stopped.
    await ended
    await area.getByText('停止').waitFor()
    await area.getByRole('switch').tap()
    await area.getByRole('cell', { name: '明文' }).first().waitFor()
    expect(await lookFaults(page)).toEqual([])
  })

  test('a Location node is complete once it has recorded a marker', async () => {
    const screen = programScreen(open)
    await screen.open()
    await screen.newProgram()
    await screen.add('Location')
    expect(await screen.rows()).toContain('  !Location')
    await screen.form.getByRole('button', { name: 'Record feature code' }).tap()
    // The record is made after the tap, so the rows are polled until the exclamation mark
    // disappears.
    await expect.poll(screen.rows).toContain('  Location')
    await screen.form.locator('img').evaluate((image: HTMLImageElement) => image.decode())
    expect(await lookFaults(open.page)).toEqual([])
  })
})
