/*
 * Takes the camera page through calibration, adding, testing and deleting, on one page and one box
 * set up once for the whole file. The tests depend on their order: the capture point, the
 * calibration and the list of cameras carry over from one to the next. Runs are slowed to a crawl
 * where something must happen in the middle, and requests are refused or held through the box's
 * switches. Waits for a request or response are set up before the action that causes it.
 */
import { afterAll, expect, test } from 'vitest'
import { cameraApi as api } from '@/shared/paths'
import { openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { doubleTap } from '@test/helpers/finger'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'
import { noteToasts } from '@test/helpers/toasts'

const open = await openPage({ pace: 60 })
afterAll(() => open.close())
const { page, box } = open
page.setDefaultTimeout(20_000)
await powerUp(box)
const area = await openInstallationPage(open, 'Camera')
/**
 * Not a constant, because the page is reloaded later and its toasts must then be noted anew.
 */
let told = await noteToasts(page)

const { arm, switches } = box
/**
 * Joint angles from which the calibration is accepted; the other poses are made from them.
 */
const { joints: good } = switches.getCapturePose()
const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')
const answer = (name: string) => dialog.getByRole('button', { name, exact: true }).tap()
const shows = (text: string) => page.getByText(text).first().waitFor()
const heading = (name: string) => area.getByRole('heading', { name, exact: true }).waitFor()
/**
 * Read before any run, to tell later whether a calibration was really left alone or replaced.
 */
const oldCalibration = box.cameras.found('camera-own').calibration

/**
 * Ends only when the field itself shows the option, so that the next step does not meet the old
 * choice.
 */
async function choose(select: string, option: string) {
  await page.getByRole('combobox', { name: select, exact: true }).tap()
  await page.getByRole('option', { name: option }).tap()
  await area.getByRole('combobox', { name: select, exact: true }).getByText(option).waitFor()
}

/**
 * Puts the arm into the pose directly instead of driving it there, and returns once the box has
 * answered the recording. "Finish" has to be there first, so that the pose is set while teaching
 * is open.
 */
async function teach(joints: number[]) {
  await button('Set Capture Point').tap()
  await button('Finish').waitFor()
  arm.motion.joints = joints
  const recorded = page.waitForResponse(new RegExp(api.setFirstPoint))
  await button('Finish').tap()
  await recorded
}

/** At a crawl it is never through. */
async function startRun(speedFraction = 1e-6) {
  // The arm must have come to rest, or movement left over from an earlier run would pass for the
  // start of this one.
  await until(() => arm.motion.isSteady)
  arm.motion.speedFraction = speedFraction
  await button('Auto Calibration').tap()
  await answer('Confirm')
  // At full speed the run could be over before anyone saw it move, so only a slowed one is waited
  // for.
  if (speedFraction < 1) await until(() => !arm.motion.isSteady)
}

/**
 * A recalibration starts without a capture point, so the run stays disabled until `teach` has been
 * called.
 */
async function openGuide() {
  await button('Camera Calibration').tap()
  await button('Recalibration').tap()
  expect(await button('Auto Calibration').isDisabled()).toBe(true)
}

test('a pose that misses the board is refused', async () => {
  expect(await lookFaults(page)).toEqual([])
  await openGuide()
  // `with` returns a copy in which only the first joint is turned by 0.25, so `good` stays as it
  // was for the later tests.
  await teach(good.with(0, good[0] + 0.25))
  await button('Image Preview').tap()
  await dialog.getByRole('img', { name: 'Image Display Area' }).waitFor()
  await answer('Return')
  expect(await lookFaults(page)).toEqual([])
  await button('Auto Calibration').tap()
  await shows('This capture pose cannot be used for calibration.')
  await answer('Confirm')
})

test('the stop works under a lock, and again after it has failed', async () => {
  await teach(good)
  await startRun()
  switches.trouble(api.stopCalib, { refuse: 400 })
  await answer('Stop Measurement')
  await told('The robot may still be moving.')
  // A further status request shows that the page still follows the run after the stop was refused.
  await page.waitForRequest(new RegExp(api.queryCalibStatus))
  // Without a second argument the call works again.
  switches.trouble(api.stopCalib)

  const release = box.faults.hold(api.queryCalibStatus) // or the program would end the dialog
  // A running program locks the page behind the dialog, and the stop button has to work all the
  // same.
  box.program.start('while true do sleep(0.1) end')
  await page.locator('.page-area.guarded').waitFor()
  await answer('Stop Measurement')
  await told('Auto calibration stopped')
  release()
  box.program.abort()
  await page.locator('.page-area.guarded').waitFor({ state: 'detached' })
})

test('an interruption is told, also after a status request has failed', async () => {
  switches.trouble(api.queryCalibStatus, { refuse: 400 })
  // Awaited before the device falls silent, so that the interruption really comes after a failed
  // status request.
  const refused = page.waitForResponse(new RegExp(api.queryCalibStatus))
  await startRun()
  await refused
  switches.trouble(api.queryCalibStatus)
  switches.silenceDevice('Vuro Eye', true)
  await shows('Estimation interrupted')
  await answer('Confirm')
  await button('Auto Calibration').waitFor()
  // The device is shared with the later tests, which need it to answer.
  switches.silenceDevice('Vuro Eye', false)
})

test('a wizard that is hidden stops the arm', async () => {
  await startRun()
  // Changes the route without closing the wizard first; the arm must come to rest and the old
  // calibration must stay.
  await page.evaluate(() => (location.hash = '#/dashboard'))
  await until(() => arm.motion.isSteady)
  expect(box.cameras.found('camera-own').calibration).toEqual(oldCalibration)
})

test('a result shows once it is read, and is the current one after Apply', async () => {
  await page.reload()
  await untilConnected(page)
  told = await noteToasts(page)
  await openInstallationPage(open, 'Camera')
  await openGuide()
  await teach(good)
  // The run succeeds but its result cannot be fetched, so there is nothing to apply until "Retry"
  // has read it.
  switches.trouble(api.queryCalibRes, { refuse: 400 })
  await startRun(1)
  await shows('The result could not be read.')
  expect(await button('Apply').isDisabled()).toBe(true)
  switches.trouble(api.queryCalibRes)
  await button('Retry').tap()
  // Kept to compare with what the camera shows after "Apply": it must be the same text.
  const translation = await area.getByText(/^\{.*\}$/).textContent()
  // The asterisk in the name stands for a change not yet saved. Reading a result must not set it,
  // applying one must.
  expect(await shownName(page)).not.toContain('*')
  await button('Apply').tap()
  await told('Camera parameters applied.')
  await expect.poll(() => shownName(page)).toContain('*')
  expect(box.cameras.found('camera-own').calibration).not.toEqual(oldCalibration)
  await button('Camera Calibration').tap()
  await shows(translation!)
  await button('Cancel').tap()
})

test('a camera is added, set up and tested', async () => {
  await button('Add').tap()
  await heading('Camera_1')
  await choose('Brand', 'Vuro')
  // Set up after the brand is chosen, so the request it catches is the one that the driver causes.
  const update = page.waitForRequest(new RegExp(api.setUpdateCamera))
  await choose('Driver', 'Vuro Eye')
  expect((await update).postDataJSON()).toMatchObject({
    driver: 'vuro-eye',
    driverPath: 'vuro-eye',
  })
  await button('Camera Calibration').tap()
  await shows('Camera status abnormal.')
  await answer('Confirm')

  await choose('Brand', 'Custom Driver')
  await area.getByRole('button', { name: 'Open' }).tap()
  await page.getByText('example.cam').tap()
  await answer('Confirm')
  await area.getByText('/example.cam').waitFor()
  await area.locator('.address-field').tap()
  // `entries()` pairs each part with its place, so "192" goes into input 0 and "71" into input 3.
  for (const [place, part] of ['192', '168', '1', '71'].entries())
    await page.locator('.ip-keyboard input').nth(place).fill(part)
  await tapKeys(page, 'confirm')
  await area.getByText('71').waitFor()
  // The address alone is not enough; the port is still to be entered.
  expect(await button('Test').isDisabled()).toBe(true)
  await button('Port').tap()
  // Spreading the text gives one key for each digit: 3, 0, 0, 1, then "confirm".
  await tapKeys(page, ...'3001', 'confirm')
  await button('Test').tap()
  await dialog.getByRole('img', { name: 'Failed' }).waitFor()
  await dialog.getByRole('img', { name: 'Success' }).waitFor()
  await answer('Confirm')
  expect(box.cameras.records.at(-1)).toMatchObject({ driver: '/example.cam', port: 3001 })
})

test('a delete chooses the camera before, and the last one stays', async () => {
  // The camera just added is the last in the list, and each delete moves the choice to the one
  // before. Four deletes thus leave only "Eye".
  for (const before of ['Unfinished', 'Corrector', 'Locator', 'Eye'])
    await doubleTap(button('Delete'), async () => {
      await heading(before)
      // The next delete has to wait for the mask to go, as it would block the tap.
      await area.locator('.busy-mask').waitFor({ state: 'detached' })
    })
  await button('Delete').tap()
  await told('Cannot delete “Eye”. At least one camera is required.')
  expect(box.cameras.records).toHaveLength(1)
})
