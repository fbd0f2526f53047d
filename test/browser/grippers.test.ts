/*
 * Takes grippers through their life on the installation page: adding, scanning, enabling, moving,
 * changing the ID and deleting. Page and box are shared and the order matters, because the gripper
 * added and enabled in the first test is the one whose deletion needs a confirmation later. The
 * page's texts are checked together with the readings of the simulated devices, so a message alone
 * does not pass for a movement. The last test cuts the link to the controller and leaves it cut.
 */
import { afterAll, expect, test } from 'vitest'
import { installationGripperApi as api } from '@/shared/paths'
import { enterInto, openPage } from '@test/helpers/browser'
import { fileMenu, openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'

const open = await openPage({ pace: 20 })
afterAll(() => open.close())
const { page, box } = open
page.setDefaultTimeout(20_000)
await powerUp(box)
const area = await openInstallationPage(open, 'Grippers')

const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')
const shows = (text: string) => page.getByText(text, { exact: true }).first().waitFor()
/**
 * Goes from the entry in the installation to the device behind it. The name must belong to a
 * gripper that has one.
 */
const deviceOf = (name: string) => box.grippers.deviceOf(box.grippers.named(name))!

async function choose(select: string, option: string | RegExp) {
  await page.getByRole('combobox', { name: select, exact: true }).tap()
  await page.getByRole('option', { name: option }).tap()
}
const enter = (field: string, number: number) => enterInto(button(field), number)
/**
 * Waits for the heading, so that the next tap meets the chosen gripper and not the one shown
 * before.
 */
async function select(name: string) {
  await area.getByRole('navigation').getByText(name).tap()
  await area.getByRole('heading', { name }).waitFor()
}

test('a gripper is added, found by a scan, enabled, and closes on an object', async () => {
  expect(await lookFaults(page)).toEqual([])
  await button('Add').tap()
  await dialog.getByRole('tab', { name: 'Install Position' }).tap()
  await shows('Select Gripper Model First')
  await choose('Brand:', 'Klemmo')
  await choose('Select Series', 'PG')
  await choose('Model:', 'PG-85')
  await button('Confirm').tap()
  // No gripper answers on this port. The scan on the next one finds the ID, which is stored as
  // slaveId 5 below.
  await choose('Serial Port:', /ttyUSB0/)
  await button('Scan').tap()
  await shows('ID Scan Failed. Check gripper connection.')
  await choose('Serial Port:', /ttyS2/)
  await button('Scan').tap()
  await shows('ID Scan Success')
  await button('Confirm').tap()
  await area.getByRole('heading', { name: 'Gripper_1' }).waitFor()

  await button('Execute Now').tap()
  await shows('Activate gripper first, then Execute.')
  // The answer is awaited much later, after the Home page is open, so the usual time limit is
  // switched off.
  const model = page.waitForResponse(/PG-85\.urdf/, { timeout: 0 })
  await area.getByRole('switch').tap()
  await shows('PG-85 2.4.1')
  expect(await area.getByText('Grasp Failed').count()).toBe(0) // nothing was tried yet
  // The object is 30 mm wide. At 40 mm the fingers reach their target without touching it, which
  // counts as a failed grasp; on the way to 10 mm they are stopped at 0.03 m.
  await enter('Position: (mm)', 40)
  await button('Execute Now').tap()
  await shows('Grasp Failed')
  await enter('Position: (mm)', 10)
  await button('Execute Now').tap()
  await shows('Grasp Success')
  expect(deviceOf('Gripper_1').readings.position).toBe(0.03)

  await fileMenu(page, 'Save')
  await expect.poll(() => shownName(page)).not.toContain('*')
  // Reads the saved file and not the data in use. The new gripper is the last in the list.
  expect(box.installation.read(box.installation.file).grippers.at(-1)).toMatchObject({
    slaveId: 5,
    enable: true,
  })
  await openInstallationPage(open, 'Home')
  expect((await model).ok()).toBe(true)
  await openInstallationPage(open, 'Grippers')
})

// The first two are web calls, the third goes to the controller. Each is a step of Execute Now
// that can be refused.
test.each([api.changeSetting, api.applySetting, 'gripperSetPosition'])(
  'nothing moves when %s is refused',
  async (call) => {
    await select('Electric')
    await button('Execute Now').and(page.locator(':enabled')).waitFor() // its position is known
    await enter('Position: (mm)', 5)
    // A path starts with a slash and is refused with 400, a controller call with -1.
    box.switches.trouble(call, { refuse: call.startsWith('/') ? 400 : -1 })
    // The button is off for a moment whenever the gripper's position is read, and may miss a tap.
    await expect
      .poll(async () => {
        await button('Execute Now').tap({ trial: true })
        // The request for the settings shows that the tap was taken. Without it for 3 seconds the
        // result is false and the poll taps again; the catch turns the timeout into that false.
        const asked = page.waitForRequest(new RegExp(api.changeSetting), { timeout: 3000 })
        const [isAsked] = await Promise.all([asked.catch(() => false), button('Execute Now').tap()])
        return !!isAsked
      })
      .toBe(true)
    // A trial tap waits until the button is enabled and taps nothing. Lifting the refusal earlier
    // could let the rest of the movement through.
    await button('Execute Now').tap({ trial: true }) // it has ended
    box.switches.trouble(call)
    // The field asked for 5 mm, while the fingers still stand at 50 mm.
    expect(deviceOf('Electric').readings.position).toBe(0.05)
  },
)

test('"Execute Now" is off until it is known where the gripper stands', async () => {
  box.switches.trouble('gripperGetPosition', { refuse: { code: 500, message: 'Busy' } })
  // Leaving the gripper and coming back makes the page ask for its position again, this time in
  // vain.
  await select('Vacuum')
  await select('Electric')
  await button('Execute Now').and(page.locator(':disabled')).waitFor()
  box.switches.trouble('gripperGetPosition')
  // Nothing is tapped in between, so the page must go on asking by itself until it gets an answer.
  await button('Execute Now').and(page.locator(':enabled')).waitFor()
})

test('a new ID disables the gripper, which then stays silent and has its switch turned back', async () => {
  await select('Vacuum')
  await button('Modify ID').tap()
  // There is nothing to confirm before a new ID is entered.
  expect(await button('Confirm').isDisabled()).toBe(true)
  await enter('New ID:', 12)
  await button('Confirm').tap()
  await shows('ID modified successfully. Power off to reactivate.')

  await area.getByRole('switch').tap()
  await shows('Comm Fault')
  await area.getByRole('switch', { checked: true }).waitFor() // the page's patience has begun
  // Moves the page's clock 15 seconds ahead instead of waiting that long. The original function is
  // bound because it needs its performance object when called.
  await page.evaluate(() => {
    const now = performance.now.bind(performance)
    performance.now = () => now() + 15_000
  })
  // The box has to be told first that the gripper is off; the page's switch is looked at after
  // that.
  await until(() => !box.grippers.named('Vacuum').enable)
  await area.getByRole('switch', { checked: false }).waitFor()
})

test('only an enabled gripper is asked about before it is deleted, and the one before it is chosen', async () => {
  // Each pair names the gripper to delete and its neighbour, which must be shown afterwards.
  for (const [name, before] of [
    ['Gripper_1', 'Unfinished'],
    ['Spare', 'Vacuum'],
  ]) {
    await select(name)
    await button('More').tap()
    await page.getByRole('menuitem', { name: 'Delete' }).tap()
    // Spare is not enabled. If a question came up for it too, it would stay unanswered and the
    // gripper would not be deleted.
    if (name === 'Gripper_1')
      await dialog
        .filter({ hasText: 'enabled. Confirm' })
        .getByRole('button', { name: 'Delete' })
        .tap()
    await area.getByRole('heading', { name: before }).waitFor()
  }
})

test('a gripper is not called normal while the controller is away', async () => {
  const status = area.getByRole('status').first()
  await select('Electric')
  await status.getByText('Normal').waitFor()
  // Cuts the controller's link alone, so the page itself stays up and has to change the status.
  box.cut('sdk')
  await status.getByText('Inactive').waitFor()
})
