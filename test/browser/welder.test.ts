/*
 * Exercises the welder page against a simulated welder: live state, communication settings, keys
 * that act while held, and simulation curves. The page, the box, the finger and two spies are
 * shared, and before each test the three welder records go back to factory values and the page is
 * opened anew. Settings are checked in the installation data. Held keys are checked by `orders()`,
 * the on and off commands that reached the welder in their order, because a start without its stop
 * would leave an arc, gas or wire running.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { weldingWelderApi as api } from '@/shared/paths/welding'
import { SafetyInput } from '@/shared/robot/safety-inputs'
import { tapKeys } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { noteToasts } from '@test/helpers/toasts'
import { openWeldingPage } from '@test/helpers/welding'

const open = await openWeldingPage()
const { page, box } = open
/**
 * A tap goes down and up at once, whereas this finger stays on a key until `lift`, as the held
 * keys need.
 */
const finger = await fingerOn(page)
const toastShown = await noteToasts(page)
/**
 * Both spies still run the real method, so the simulated welder reacts while its calls are
 * recorded.
 */
const byHand = vi.spyOn(box.welder, 'switchByHand')
const ping = vi.spyOn(box.welder, 'ping')
afterAll(open.close)

const data = () => box.installation.data
const dialog = page.getByRole('dialog')
/**
 * When a name occurs more than once, the last in document order is taken, as a tap on several
 * matches would fail.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
const select = (name: string) => page.getByRole('combobox', { name, exact: true }).last()
const state = (text: string) => page.getByRole('img', { name: text })
const show = () => openInstallationPage(open, 'weldingWelder')
const orders = () => byHand.mock.calls.map((call) => call.join(' '))

async function choose(name: string, option: string) {
  await select(name).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
}

beforeEach(async () => {
  const { welderParameter, welderCommunication, welderCurves } = box.factory.installation
  box.installation.set({ welderParameter, welderCommunication, welderCurves })
  byHand.mockClear()
  await show()
})
// A test that fails in the middle of a press would otherwise leave the finger down and its faults
// in place for the next one.
afterEach(async () => {
  await finger.lift()
  box.faults.mendCalls()
})

test('the page shows the welder live, and tells of a lost service once', async () => {
  await state('Welding Machine Ready: Yes').waitFor()
  // Opening the page must not count as a change, so the name has no asterisk yet.
  expect(await shownName(page)).not.toContain('*')
  expect(await lookFaults(page)).toEqual([])
  box.welder.begin()
  box.welder.strike(180.5, 22)
  await page.getByText('180.5 A').waitFor()
  await state('Arc Start Success: Yes').waitFor()

  box.cut('welder')
  await state('Connection Status: No').waitFor()
  await button('OK').tap()
  // Two more requests fail while the service is away. The message was already closed with OK and
  // must not return for them.
  for (let round = 0; round < 2; round++) await page.waitForEvent('requestfailed')
  expect(await dialog.count()).toBe(0)
  // Ends the weld before the service returns, so the tests that follow don't start with a burning
  // arc.
  box.welder.end()
  await box.open('welder')
  await state('Connection Status: Yes').waitFor()
})

test('a welder brings its own ways of communication, and gets the given values', async () => {
  await choose('Welding Machine Type', 'VW-500 Bus')
  // The new type doesn't keep the way of communication of the old one: it is -1 until one is
  // chosen, and the current falls to 0.
  await expect
    .poll(() => data().welderParameter)
    .toMatchObject({ communication_type: -1, current: 0 })
  await choose('Comm Settings', 'Device Net')
  await expect.poll(() => data().welderParameter.communication_type).toBe(2)
  await choose('Welding Machine Type', 'VW-500')
  await select('Comm Settings').getByText('IO').waitFor()
  await expect.poll(() => shownName(page)).toContain('*')

  await button('Set Current').tap()
  await tapKeys(page, '8', '0', 'confirm')
  await toastShown('Success')
  // The given value goes two ways: 80 is stored as typed, and the analog output stands at 2 for
  // it.
  expect([data().welderParameter.current, box.switches.getSignal('AO00')]).toEqual([80, 2])
})

test('what was cancelled in one dialog is not saved by the other', async () => {
  await button('Comm Settings').tap()
  await choose('Gas Supply', 'DO09')
  expect(await lookFaults(page)).toEqual([])
  await button('Cancel').tap()
  await choose('Comm Settings', 'Modbus Tcp')
  await select('Comm Settings').getByText('Modbus Tcp').waitFor()
  // The same button now opens the settings for Modbus. Both dialogs save into one communication
  // record, so a leftover of the cancelled one could slip in with this save.
  await button('Comm Settings').tap()
  await button('Slave Number').tap()
  await tapKeys(page, '7', 'confirm')
  await button('Save').tap()
  await dialog.waitFor({ state: 'detached' })
  // The gas port still has its factory value 8, as the choice of DO09 was cancelled, and only the
  // slave number is new.
  expect(data().welderCommunication).toMatchObject({
    io_conf: { gas_port: 8 },
    modbus_conf: { id: 7 },
  })

  await finger.press('Jog Gas Supply')
  await dialog.getByText('[-4] Welder Not Connected').waitFor()
  // The stop is expected before the finger is lifted: a start that fails is followed by a stop of
  // its own.
  await expect.poll(orders).toEqual(['gas_port true', 'gas_port false'])
  await finger.lift()
  await button('OK').tap()
  await dialog.waitFor({ state: 'detached' }) // the stop's -4 isn't told again
})

test('a dialog that was left while the box took its time is not closed by the late answer once it is open again', async () => {
  await button('Comm Settings').tap()
  const release = box.faults.hold(api.welderCommunication)
  await button('Save').tap()
  await button('Cancel').tap() // offered after three seconds
  await dialog.waitFor({ state: 'detached' })
  await button('Comm Settings').tap()
  await dialog.waitFor()
  // Set up before the release so the answer can't be missed. Only a POST counts, since the same
  // path may also be read.
  const answered = page.waitForResponse(
    (response) =>
      response.request().method() === 'POST' && response.url().endsWith(api.welderCommunication),
  )
  release()
  await answered
  await page.waitForTimeout(300) // one that closes has gone
  expect(await dialog.count()).toBe(1)
  await button('Cancel').tap()
})

test('no arc burns while a typed current waits for its tick', async () => {
  await button('Set Current').tap()
  await tapKeys(page, 'Clear All', '9', '0')
  // A tap beside the keypad must not throw the typed 90 away: the confirm further down still
  // stores it.
  await page.touchscreen.tap(3, 400)
  await finger.press('Manual Tack Weld')
  await page.waitForTimeout(1000)
  await finger.lift()
  await tapKeys(page, 'confirm')
  // The key was held for a second, long enough for a start to arrive, so an empty list means that
  // none was sent.
  expect(orders()).toEqual([])
  await expect.poll(() => data().welderParameter.current).toBe(90)
})

test('however a press ends, its stop goes out', async () => {
  async function holdArc() {
    byHand.mockClear()
    ping.mockClear()
    // The wait begins before the press, and a request without a body counts as an empty text in
    // the match.
    const isAnswered = page.waitForResponse((response) =>
      /setArcStatus.*\[true\]/.test(response.request().postData() ?? ''),
    )
    await Promise.all([isAnswered, finger.press('Manual Tack Weld')]) // or its stop goes out twice
    // At least three pings show that the page keeps reporting the press for as long as it lasts.
    await expect.poll(() => ping.mock.calls.length).toBeGreaterThan(2)
  }
  // The whole list is compared, so a missing stop fails as well as a second one.
  const isStopped = () => expect.poll(orders).toEqual(['arc_port true', 'arc_port false'])

  await holdArc()
  await finger.lift()
  await isStopped()

  await holdArc()
  // Leaves the page with the finger still down, so no lift can be what triggers the stop.
  await page.evaluate(() => (location.hash = '#/'))
  await isStopped()
  await finger.lift()
  await show()

  await powerUp(box)
  // The page has to know that the arm runs before the press, as the loss of power is what must end
  // it.
  await page.getByRole('banner').getByText('Running').waitFor()
  await holdArc()
  box.arm.power.off() // as another device may
  await isStopped()
  await finger.lift()

  // A start that the box works at is stopped once more when it has answered.
  byHand.mockClear()
  // The start leaves at once but is worked at only after 1.5 seconds, while the finger is lifted
  // after about half a second.
  box.faults.calls['Welder.setGasStatus'] = { delay: 1500 }
  const leaves = page.waitForRequest((request) => !!request.postData()?.includes('[true]'))
  await Promise.all([leaves, finger.press('Jog Gas Supply')])
  await page.waitForTimeout(500)
  // Mended before the lift so that only the start is slow. The stop then overtakes it, which gives
  // false, true and a final false.
  box.faults.mendCalls()
  await finger.lift()
  await expect.poll(orders).toEqual(['gas_port false', 'gas_port true', 'gas_port false'])
  expect(box.welder.isOn('gas_port')).toBe(false)

  // Without any pins the key must explain itself and send nothing to the welder.
  box.installation.set({ welderCommunication: { ...data().welderCommunication, io_conf: {} } })
  byHand.mockClear()
  await show()
  await finger.press('Jog Wire Feed')
  await toastShown('I/O Address Unconfigured')
  await finger.lift()
  expect(orders()).toEqual([])
})

test('behind an open door wire is fed by hand, and no arc burns', async () => {
  const { io } = box.installation.data.safety
  const door = { actionEnum: SafetyInput.safeguardStop, actionName: 'input_safeguardStop' }
  // Only input 0 becomes the safeguard stop; the others keep their assignment.
  const inputIoSetting = io.inputIoSetting.map((input, at) => (at ? input : { ...input, ...door }))
  box.installation.setSafety({ io: { ...io, inputIoSetting } })
  box.installation.apply()
  await powerUp(box)
  box.switches.setSafetyInput(0, true)
  await page.getByRole('banner').getByText('SafeguardStop').waitFor()

  await finger.press('Manual Tack Weld')
  await toastShown('Robot safety mode is SafeguardStop')
  await finger.lift()
  await finger.press('Jog Wire Feed')
  await expect.poll(() => box.welder.isOn('wire_port')).toBe(true)
  // The finger is still on the key here, so the wire stops because of the emergency stop and not
  // through a lift.
  box.switches.emergencyStop()
  await expect.poll(() => box.welder.isOn('wire_port')).toBe(false)
  // Asks only for the absence of a start, since a stop sent as a precaution would do no harm.
  expect(orders()).not.toContain('arc_port true')
  box.switches.releaseEmergencyStop()
  // The records reset before each test don't include the safety settings, so the door has to be
  // closed again by hand.
  box.switches.setSafetyInput(0, false)
  await page.locator('.banners').waitFor({ state: 'detached' }) // what is below moves up
})

test('on the Welding screen the keys are off until the pins are known, also after a failed read', async () => {
  const key = page.getByRole('button', { name: 'Gas Test' })
  // Set before the screen is opened, so that its read of the pins is the one that fails.
  box.faults.calls[api.welderCommunication] = { refuse: { code: 400, message: 'Not now' } }
  await page.locator('aside').getByText('Welding', { exact: true }).tap()
  await toastShown('Not now')
  expect(await key.isDisabled()).toBe(true)
  box.faults.mendCalls()
  // The screen isn't left in between: once the read goes through again, the same key must come to
  // life.
  await finger.press('Gas Test')
  await expect.poll(() => box.welder.isOn('gas_port')).toBe(true)
  await finger.lift()
  await expect.poll(() => box.welder.isOn('gas_port')).toBe(false)
})

test('curves are edited and stored, and the welder type follows only a rename that succeeded', async () => {
  async function rename(name: string) {
    await button('Rename').tap()
    await page.locator('.keyboard input').fill(name)
    await page.keyboard.press('Enter')
  }
  // Waits until the dialog is gone, so it suits only a save that succeeds as a whole.
  async function confirm() {
    await button('Confirm').tap()
    await page.getByRole('tab', { name: 'Set Current' }).waitFor({ state: 'detached' })
  }
  const rows = dialog.locator('tbody tr')

  await button('Simulation Curve').tap()
  await page.getByRole('tab', { name: 'Set Current' }).tap()
  await dialog.locator('canvas').waitFor()
  expect(await lookFaults(page)).toEqual([])
  // Ticks the third row, then selects the first so that Add inserts below it. The ticked row moves
  // to fourth place, and the third is now 80; a tick kept by position would delete that value.
  await rows.nth(2).getByRole('checkbox').tap()
  await rows.nth(0).getByRole('cell').nth(1).tap()
  await button('Add').tap() // the tick moves down with its row
  await button('Delete').tap()
  await rows.nth(1).getByRole('button').last().tap()
  await tapKeys(page, '9', 'confirm')
  await rename('VW-500 Bus')
  // A name that another welder has is refused. The edits made so far must survive this and the
  // cancelled close.
  await toastShown('Name already exist')
  await button('Close').tap()
  await page.getByRole('dialog', { name: 'Discard changes?' }).getByText('Cancel').tap()
  await rename('Mine')
  await confirm()
  await select('Welding Machine Type').getByText('Mine').waitFor()
  const { data_points } = data().welderCurves[0].actual_current_to_sim_voltage
  expect(data_points.map(({ welder_value }) => welder_value)).toEqual([0, 9, 80, 410, 500])
  // The chosen type was renamed, not changed, so it keeps its way of communication.
  await expect
    .poll(() => data().welderParameter)
    .toMatchObject({ welder_type: 'Mine', communication_type: 1 })

  box.faults.calls[api.welderCurveRename] = { refuse: 500 }
  await button('Simulation Curve').tap()
  await rename('Yours')
  // The dialog has more than one Add, and the first one adds a welder.
  await dialog.getByRole('button', { name: 'Add' }).first().tap()
  await button('Confirm').tap()
  const names = () => data().welderCurves.map(({ welder_name }) => welder_name)
  // The added welder is stored although the rename failed. The chosen type must stay Mine, or it
  // would name a welder that doesn't exist.
  await expect.poll(names).toEqual(['Mine', 'VW-500 Bus', 'Custom Welder_1'])
  expect(data().welderParameter.welder_type).toBe('Mine')

  box.faults.mendCalls()
  await confirm() // what was refused is still there
  // The second confirm sends what is left. A single Custom Welder_1 shows that the stored part
  // wasn't added again.
  expect(names()).toEqual(['Yours', 'VW-500 Bus', 'Custom Welder_1'])
  await expect.poll(() => data().welderParameter.welder_type).toBe('Yours')
})
