/*
 * Takes a line laser through its installation page: storing values, recording calibration points,
 * calculating the sensor's place and moving the tool tip to a recognised point. Input goes through
 * the page, and results are mostly read from the box's installation data or the arm's pose. The
 * tests build on each other: the laser switched on in the second is needed by the third, whose
 * calibration the fourth then reads. The set-up clears an existing calibration, so that a result
 * can come from these points alone.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { lengthOf, minus } from '@/shared/geometry/frame'
import { tapKeys } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'
import { noteToasts } from '@test/helpers/toasts'
import { apart } from '@test/helpers/weld-run'
import { openWeldingPage } from '@test/helpers/welding'
import { SENSOR } from '../../box/subjects/welding/laser/workpiece'

let open: Awaited<ReturnType<typeof openWeldingPage>>
let toastOf: Awaited<ReturnType<typeof noteToasts>>

/**
 * Read anew on each call, because set may put another object in its place.
 */
const setup = () => open.box.installation.data.lineLaser
const button = (name: string | RegExp) => open.page.getByRole('button', { name, exact: true })
const dialog = () => open.page.getByRole('dialog', { name: 'Recognition Result' })
/**
 * Waits for the success or failure picture in the header of the section with this caption.
 */
const mark = (caption: string, name: 'Success' | 'Failed') =>
  open.page
    .locator('.page-section > header', { hasText: caption })
    .getByRole('img', { name })
    .waitFor()

/**
 * Clears the field first, as the keys would otherwise be added to the value already there.
 */
async function type(field: string, ...keys: string[]) {
  await button(field).tap()
  await tapKeys(open.page, 'Clear All', ...keys, 'confirm')
}

/** On the Move screen: the arm is put at a good pose, and the screen has heard of it. */
async function standAt(id: number) {
  await dialog().waitFor()
  open.box.switches.goToLaserCalibrationPose(id)
  // The screen shows thousandths of the pose's unit with two decimals, so 0.4 is awaited as
  // 400.00. X and Z are both checked, since a point finished too soon could be taken from the old
  // pose.
  await open.page
    .getByText((1000 * open.box.arm.pose[0]).toFixed(2))
    .first()
    .waitFor()
  await open.page
    .getByText((1000 * open.box.arm.pose[2]).toFixed(2))
    .first()
    .waitFor()
}

beforeAll(async () => {
  open = await openWeldingPage()
  open.box.installation.set({ lineLaser: { ...setup(), calibration: null } })
  await powerUp(open.box)
  await openInstallationPage(open, 'laser')
  toastOf = await noteToasts(open.page)
})
afterAll(() => open.close())

test('each value is stored at once, but the offset only by its button', async () => {
  await type('X', '2')
  await type('Search Speed', '3', '5')
  // The speed was typed after X, so once 35 is stored, an offset that stores itself would have had
  // its chance too.
  await until(() => setup().defaults.until_speed === 35)
  expect(setup().offset.offset_x).toBe(0)
  await button('Set').last().tap()
  await until(() => setup().offset.offset_x === 2)
  expect(await lookFaults(open.page)).toEqual([])
})

test('a point is recorded only from a sensor that answers', async () => {
  const { page, box } = open
  await page.getByRole('tab', { name: 'Hand-Eye Calibration' }).tap()
  await button('Connect').tap()
  await page.getByRole('switch', { name: 'Turn On Laser' }).tap()
  await page.getByRole('switch', { name: 'Turn On Laser', checked: true }).waitFor()

  await button(/Set Calibration Point/).tap()
  await standAt(2)
  await dialog().getByRole('img', { name: 'Success' }).waitFor()
  // Silences the sensor while the dialog is open: the picture has to change by itself, and Finish
  // must then store no point.
  box.switches.silenceDevice('Line laser', true)
  await dialog().getByRole('img', { name: 'Failed' }).waitFor()
  await button('Finish').tap()
  await toastOf('Sensor is not connected')
  expect([setup().points, await dialog().count()]).toEqual([[], 0])
  box.switches.silenceDevice('Line laser', false)
  await mark('Status', 'Success')
})

test('five points find the sensor, and a line move puts the tip on what it sees', async () => {
  const { page, box } = open
  for (const id of [1, 2, 3, 4, 5]) {
    // The first point has a button of its own; later ones start from a button named after the
    // point before, so for id 2 it is Point 1.
    await button(id === 1 ? /Set Calibration Point/ : RegExp(`Point ${id - 1}`)).tap()
    await standAt(id)
    await button('Finish').tap()
    // Waits for the point to be stored before the arm is sent to the next pose.
    await until(() => setup().points.length === id)
  }
  // Kept as the target: after the line move the tip has to be back at the position of the first
  // point.
  const touched = setup().points[0].pose.slice(0, 3)
  await button('Calculate').tap()
  await until(() => setup().calibration)
  // Compares just the three position values with the sensor's real place; the rotation is left
  // out.
  expect(lengthOf(minus(setup().calibration!.result, SENSOR).slice(0, 3))).toBeLessThan(0.001)

  await mark('Recognition Point', 'Success')
  await button('Set Capture Point').tap()
  await button('Line Move Here').tap()
  const finger = await fingerOn(page)
  await finger.holdUntil('Auto', box.arm.motion, () => apart(box.arm.pose, touched) < 1)
})

test('the calibration is told for the tool that the controller has, also when it takes that late', async () => {
  const { page, box } = open
  // Finds the row whose text begins with Z and takes its value; parseFloat below drops a unit that
  // follows the number.
  const z = page.locator('dl > div', { hasText: /^Z/ }).locator('dd')
  async function show() {
    await openInstallationPage(open, 'laser')
    await page.getByRole('tab', { name: 'Hand-Eye Calibration' }).tap()
    return Number.parseFloat(await z.innerText())
  }
  const before = await show()
  await openInstallationPage(open, 'TCP')
  // Holds the call back before the new tool is typed in, so that page and controller disagree for
  // a while and the button has to be disabled.
  const release = box.faults.hold('setTcpOffset')
  await type('Z', '8', '0')
  await show()
  await expect.poll(() => button('Set Capture Point').isDisabled()).toBe(true)
  release()
  // A tool longer by 80 brings the sensor's Z, told from the tip, down by the same 80.
  await expect.poll(async () => Number.parseFloat(await z.innerText())).toBeCloseTo(before - 80)
  await expect.poll(() => button('Set Capture Point').isEnabled()).toBe(true)
})
