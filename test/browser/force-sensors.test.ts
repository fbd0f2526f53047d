/*
 * Drives the force sensor pages of the installation in a browser and checks both what the page
 * shows and what the control box holds. One page and one box are opened on loading and shared, so
 * the tests run in order and build on each other: the sensor enabled in the second test is the one
 * measured with and zeroed later. Refusals set in box.faults.calls are mended after each test,
 * while switches, arm settings and installation data carry over until something sets them again.
 * The last test puts another page and box in the same variables, which the helpers read when they
 * are called.
 */
import { afterAll, afterEach, expect, test } from 'vitest'
import { openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { BIAS, enableSensor } from '@test/helpers/force-sensor'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { noteToasts } from '@test/helpers/toasts'

let open = await openPage({ pace: 40 })
let { page, box } = open
/**
 * Bound to the first page. The last test opens another one and therefore checks dialogs and
 * buttons instead of toasts.
 */
const told = await noteToasts(page)
await powerUp(box)
// Reads the variable when it runs, so it closes whichever page is open by then.
afterAll(() => open.close())
afterEach(() => box.faults.mendCalls())

const API = '/api/installation/general/toolIo'
/**
 * The whole object is a fault for box.faults.calls; its inner part also serves as the body of a
 * reply that the browser route gives itself.
 */
const REFUSED = { refuse: { code: 400, message: 'Not now' } }
/** With the flange's Z, X and Y pointing down. */
const DOWN = [
  [-0.06, -0.19, 1.9, 0.52, 1.57, -1.72],
  [-0.14, -0.15, 1.74, 1.88, 1.71, 3],
  [-0.14, -0.15, 1.74, 1.88, 1.71, 1.65],
]

const button = (name: string) => page.getByRole('main').getByRole('button', { name, exact: true })
/**
 * Dialogs can lie on top of each other; the last one in the page is taken.
 */
const inDialog = (name: string) =>
  page.getByRole('dialog').last().getByRole('button', { name, exact: true })
const see = (text: string) => page.getByText(text).first().waitFor()
const select = (name: string) => page.getByRole('combobox', { name, exact: true })
/**
 * Read afresh at each call, because the box may have been given other data since.
 */
const stored = () => box.installation.data

async function choose(name: string, option: string) {
  await select(name).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
}

/**
 * Tapping waits for a dialog with this text, so a call also proves that the alert came up.
 */
async function dismiss(alert: string) {
  await page.getByRole('dialog').filter({ hasText: alert }).getByRole('button').last().tap()
}

async function openRs485() {
  await openInstallationPage(open, 'ToolIO')
  await page.getByRole('tab', { name: 'Tool RS485' }).tap()
}

async function openEstimation() {
  await openInstallationPage(open, 'Payload')
  await button('Measure').tap()
  await page.getByRole('radio', { name: 'Payload Estimation (Force Sensor)' }).tap()
  await inDialog('Confirm').tap()
}

async function startRun() {
  await button('Auto Measurement').tap()
  await inDialog('Confirm').tap()
}

/**
 * Puts the arm straight into the pose instead of driving it there. Finish must wait until the page
 * shows the new sixth joint in degrees, or the pose before it could be recorded: 1.65 rad has to
 * appear as 94.54. The wait proves nothing if the arm already had that angle.
 */
async function teach(opener: ReturnType<typeof button>, joints: number[]) {
  await opener.tap()
  await button('Finish').waitFor()
  box.arm.motion.joints = joints
  await page
    .getByRole('main')
    .getByText(((joints[5] * 180) / Math.PI).toFixed(2))
    .first()
    .waitFor()
  await button('Finish').tap()
}

/**
 * Compares the first stored payload with the load that hangs on the box: the mass may be off by
 * less than 2 %, so 1.97 passes for 2, and the centre of gravity by a distance of less than 0.002.
 */
function expectTheLoad() {
  const { mass, cog } = stored().payloads[0]
  expect(Math.abs(mass / box.load.mass - 1)).toBeLessThan(0.02)
  expect(Math.hypot(...cog.map((value, axis) => value - box.load.cog[axis]))).toBeLessThan(0.002)
}

test('the connector shows what the box has stored, also after a refusal', async () => {
  await openInstallationPage(open, 'ToolIO')
  const output = page.getByRole('group', { name: 'TOOL_IO[1]' }).getByText('Output')
  await choose('Tool I/O Output Voltage', 'On (DC 24V)')
  await output.tap()
  // The output is the later of two changes. Once it has arrived, the voltage chosen before it is
  // read without polling.
  await expect.poll(() => stored().toolConnector.toolIos[1].hasInput).toBe(false)
  expect(stored().toolConnector.toolVoltageOut).toBe('24')
  // The asterisk marks an installation with changes that are not saved.
  await expect.poll(() => shownName(page)).toContain('*')
  // The mask would otherwise still cover the page when its look is examined.
  await page.locator('.busy-mask').waitFor({ state: 'detached' })
  expect(await lookFaults(page)).toEqual([])

  // A PUT is answered here and never reaches the box, which therefore keeps 24 V. The refusal
  // stands in the body of a reply with HTTP status 200, and the header lets a page from another
  // origin read it. Other methods go on to the box.
  await page.route(`**${API}`, (route) =>
    route.request().method() === 'PUT'
      ? route.fulfill({ json: REFUSED.refuse, headers: { 'access-control-allow-origin': '*' } })
      : route.continue(),
  )
  await choose('Tool I/O Output Voltage', 'On (DC 12V)')
  await told('Not now')
  expect(await select('Tool I/O Output Voltage').textContent()).toContain('24V')
  // The page is shared, so the route would go on refusing changes in later tests.
  await page.unrouteAll()
})

test('a sensor is chosen and enabled: it answers, is drawn and gets the default TCP', async () => {
  await openRs485()
  const enable = page.getByRole('switch', { name: 'Enable Tool' })
  await enable.tap()
  await told('Please configure the tool parameters before enabling')
  await choose('Type', 'Six-axis force sensor')
  await choose('Brand', 'Tensara')
  await choose('Model', 'TS-200')
  await page.getByRole('img', { name: 'TS-200' }).waitFor()
  await button('Z+').tap()
  await tapKeys(page, '5', 'confirm')
  // The filter makes the tap wait until the typed 5 is shown as 5.00.
  await button('Z+').filter({ hasText: '5.00' }).tap()
  await tapKeys(page, 'Clear All', 'confirm') // which changes nothing

  box.switches.refuseForceSensor(true)
  await enable.tap()
  await told('Enable failed')
  expect(await enable.isChecked()).toBe(false)

  // Listening begins before the switch is tapped, because the model may be requested at any moment
  // after that. The answer is awaited once the Payload page is open.
  const model = page.waitForResponse(/TS-200\.urdf/)
  box.switches.refuseForceSensor(false)
  await enable.tap()
  // A disabled button matches by its role too, so the enabled state has to be asked for.
  await button('Sensor Diagnostics').and(page.locator(':enabled')).waitFor()
  await expect.poll(() => box.arm.tcpOffset[2]).toBeCloseTo(0.037, 4)
  expect(await select('Model').isDisabled()).toBe(true)
  await openInstallationPage(open, 'Payload')
  expect((await model).ok()).toBe(true)
})

test('an automatic run finds the load, which is kept until the box has stored it', async () => {
  await openEstimation()
  await see('Tensara/TS-200 - Tool RS485')
  await startRun()
  await see('Estimated')

  box.faults.calls['/api/installation/general/payload/change'] = REFUSED
  await button('Apply').tap()
  await told('Payload measurement failed (Force Sensor)')
  // The second Apply follows without another run, so it can succeed only if the page kept its
  // estimate through the refusal.
  box.faults.mendCalls()
  await button('Apply').tap()
  await told('Payload measured (Force Sensor)')
  expectTheLoad()
})

// Each row gives a way to end the run and the alert that follows. An operator who stops the run
// himself gets none, hence undefined.
test.each([
  ['Stop measuring', () => inDialog('Stop measuring').tap(), undefined],
  ['a silent sensor', () => box.switches.silenceForceSensor(true), 'Robot operation abnormal'],
])('%s ends a run: the arm stands, and nothing is stored', async (_name, end, alert) => {
  // The later toBe compares identity, so even an equal object put in its place would fail the
  // test.
  const before = stored()
  // Slows the arm so far that the run is still under way when it is ended.
  box.arm.motion.speedFraction = 0.001
  await openEstimation()
  await startRun()
  // Ending the run before the arm has moved would not show that it comes to a stand.
  await expect.poll(() => box.arm.motion.isSteady).toBe(false)
  await end()
  if (alert) await dismiss(alert)
  await button('Manual Measurement').waitFor()
  await expect.poll(() => box.arm.motion.isSteady).toBe(true)
  expect(stored()).toBe(before)
  // Speed and sensor belong to the shared box and would spoil the next run.
  box.arm.motion.speedFraction = 1
  box.switches.silenceForceSensor(false)
})

test('zeroing by hand refuses a wrong pose, and finds the bias whatever tool is active', async () => {
  // The arm is given the real load as its payload and the offsets start at zero, so the result can
  // be compared with BIAS alone.
  box.arm.payload = { ...box.arm.payload, ...box.load }
  box.forceSensor.offsets = [0, 0, 0, 0, 0, 0]
  await openRs485()
  await button('Sensor Diagnostics').and(page.locator(':enabled')).waitFor()
  await button('Zero Calibration').tap()
  await see('Zero Calibration - Tensara/TS-200')
  await button('Recalibration').tap()
  await button('Manual Measurement').tap()
  const setPose = (index: number) => button('Set pose').nth(index)

  // The third pose is wrong for the first button. The loop below teaches the same joints to the
  // third button, where they are accepted.
  await teach(setPose(0), DOWN[2])
  await dismiss('Pose fails measurement specs')
  for (const [index, joints] of DOWN.entries()) {
    await teach(setPose(index), joints)
    // Each pose must be accepted before the next one moves the arm.
    await setPose(index).and(page.locator('[data-kind=success]')).waitFor()
  }
  // The tool changes after the poses are recorded and before the calculation, whose result must
  // not depend on it.
  box.arm.mount([0.02, 0, 0.1, 0.5, -0.4, 1])
  await button('Start').tap()
  await button('Apply').tap()
  await told('Sensor zero point has been written')
  for (const [axis, bias] of BIAS.entries())
    expect(box.settings.now.forceSensorZero[axis]).toBeCloseTo(bias, 1)
}, 120_000)

test('a link that is lost while a pose is recorded is told, and costs no pose; the arm is drawn again afterwards', async () => {
  await openEstimation()
  await button('Manual Measurement').tap()
  const isSet = button('Set pose').and(page.locator('[data-kind=success]')) // the Move screen has a green button too
  await teach(button('Set pose').nth(1), DOWN[1])
  await isSet.waitFor()
  // Keeps the sensor's answer back, so that recording is still going on when the link is cut.
  const release = box.faults.hold('getTcpForceSensors')
  await teach(button('Set pose').first(), DOWN[0])
  await see('Recording Data')
  box.cut('socket')
  await see('Measurement was interrupted')
  // The answer is let go after the interruption has been told, when it must no longer count as a
  // pose.
  release()
  await box.open('socket')
  await page.getByText('reconnecting ...').waitFor({ state: 'detached' })
  await dismiss('Measurement was interrupted')
  // Waiting fails if two buttons match, so this shows that the second pose is still set and the
  // first is not.
  await isSet.waitFor()
  await button('Payload').tap() // the breadcrumb asks what Cancel asks
  await inDialog('Confirm').tap()
  await page.locator('.robot-panel canvas').waitFor()
})

test('the charts show a push in the chosen frame; a recording follows the box', async () => {
  // Takes the number after the colon of a label: "Fy: -20.1" gives -20.1.
  const force = async (name: string) =>
    parseFloat((await page.getByRole('checkbox', { name }).innerText()).split(':')[1])
  // With the bias as offsets and no load, the offset-removed values consist of the push alone.
  box.forceSensor.offsets = BIAS
  box.switches.setLoad(0, [0, 0, 0])
  box.switches.pushTool([0, 0, 20, 0, 0, 0])
  // In this pose the flange's Y points down, so a push of 20 up along the base's Z reads as -20 on
  // Fy, and as 20 on Fz once the base frame is chosen.
  box.arm.motion.joints = DOWN[2]
  box.arm.mount([0, 0, 0, 0, 0, 0])
  await openRs485()
  // The page cannot draw the charts without this setting and offers Retry, which succeeds after
  // the call is mended.
  box.faults.calls[`${API}/query-force-sensor-chart-setting`] = REFUSED
  await button('Sensor Diagnostics').tap()
  await button('Retry').waitFor()
  box.faults.mendCalls()
  await button('Retry').tap()
  await choose('Data Source', 'Offset-Removed')
  await expect.poll(() => force('Fy')).toBeCloseTo(-20, 0)
  await choose('Coordinate', 'Base')
  await expect.poll(() => force('Fz')).toBeCloseTo(20, 0)
  await expect.poll(() => stored().forceChart.featureId).toBe('base')
  // Along the base's X this push would show on Fx. The table's Y points against that axis, so -20
  // on Fy can come only from the table's frame.
  box.switches.pushTool([20, 0, 0, 0, 0, 0])
  await choose('Coordinate', 'Table') // turned by 90° about Z
  await expect.poll(() => force('Fy')).toBeCloseTo(-20, 0)
  expect(await lookFaults(page)).toEqual([])

  box.faults.calls[`${API}/start-record`] = REFUSED
  await Promise.all([page.waitForResponse(/start-record/), button('Record').tap()])
  await told('Not now')
  box.faults.mendCalls()
  await button('Record').tap()
  await expect.poll(() => box.forceRecording.isOn).toBe(true)
  // The box ends the recording by itself; the page has to notice, tell it and offer Record again.
  box.switches.setRecordingLimit(0)
  await dismiss('Recording Time Limit Reached')
  await button('Record').waitFor()
})

test('a built-in sensor of one axis has one line, and no zeroing', async () => {
  box.switches.buildInForceSensor(1)
  const knowsMachine = page.waitForResponse(/unique-func/) // another one closes the page
  await page.reload()
  await knowsMachine
  await untilConnected(page)
  await openInstallationPage(open, 'ToolIO')
  await page.getByRole('tab', { name: 'One-axis Force (Built-in)' }).tap()
  // The colon in this text is the full-width one, unlike the plain colon in the chart's label.
  await see('Fz：200N')
  expect(await button('Zero Calibration').count()).toBe(0)
  await button('Sensor Diagnostics').tap()
  // The array has one entry, so a second checkbox would fail the comparison.
  await expect
    .poll(() => page.getByRole('checkbox').allInnerTexts())
    .toEqual([expect.stringMatching(/Fz: -?\d/)])
})

test('the first wizard finds the load, and never applies the result of an earlier attempt', async () => {
  // The old page is closed first, since afterAll closes just the one that the variable holds at
  // the end.
  await open.close()
  open = await openPage({ interfaceVersion: '1.23.0' })
  ;({ page, box } = open)
  // The new box knows nothing of the sensor that was enabled by touch on the first one.
  enableSensor(box)
  await powerUp(box)
  await openEstimation()
  for (const joints of DOWN.slice(0, 2)) {
    await button('Next').tap()
    await teach(button('Set Position'), joints)
    await page.locator('li[aria-current].done').waitFor() // before the arm moves on
  }
  await button('Next').tap()
  // Next is tapped while the third reading is still held back. The short pause gives the page time
  // to go on without it; Apply has to become available once the reading is there.
  const release = box.faults.hold('getTcpForceSensors')
  await teach(button('Set Position'), DOWN[2])
  await button('Next').tap()
  await page.waitForTimeout(300)
  release()
  await button('Apply').and(page.locator(':enabled')).waitFor()

  // Going back and forth starts the calculation again. It fails this time, and Apply must be off
  // although an earlier attempt had a result.
  box.faults.calls.calibrateTcpForceSensor = REFUSED
  await button('Previous').tap()
  await button('Next').tap()
  await dismiss('Tcp force sensor calibration failed.')
  expect(await button('Apply').isDisabled()).toBe(true)

  box.faults.mendCalls()
  await button('Previous').tap()
  await button('Next').tap()
  await button('Apply').tap()
  await button('Measure').waitFor()
  expectTheLoad()
}, 120_000)
