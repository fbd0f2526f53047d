/*
 * Drives the start screen by touch and checks the result on the arm of the simulated box, not just
 * on the page. One page and one box serve all the tests: they are opened and connected once, with
 * imperial units set beforehand. Before each test the arm is powered off at the box itself, and
 * the test begins when the page offers "Power on" again.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openStart } from './browser'

let open: Awaited<ReturnType<typeof openStart>>

beforeAll(async () => {
  open = await openStart({ address: '127.0.21.3', pace: 4 })
  open.box.settings.set({ unit: 'Imperial' })
  await button('Connect').tap()
})
afterAll(() => open.close())

const button = (name: string) => open.page.getByRole('button', { name, exact: true })
const mode = () => open.box.arm.power.mode
const power = () => open.page.locator('.power')

// Switching off directly at the box works from whatever state the last test left, even a failed
// one.
beforeEach(async () => {
  open.box.arm.power.off()
  await button('Power on').waitFor({ timeout: 60_000 })
})

test('by touch alone the arm comes from off to running, and off again', async () => {
  await button('Power on').tap()
  await button('Continue').tap()
  await button('Startup').tap()
  await expect.poll(mode).toBe('Running')
  await button('Power Off').tap()
  await expect.poll(mode).toBe('PowerOff')
})

test('a payload typed in lb reaches the arm in kg; without a payload it gets no power', async () => {
  const { box, page } = open
  const apply = '/api/installation/general/payload/apply'
  await button('Power on').tap()
  await power().locator('.el-select').tap()
  await page.getByRole('option', { name: 'Custom Payload' }).tap()
  await power().locator('.field').tap()
  for (const key of ['2', '.', '2', '0', '5', 'confirm'])
    await page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()

  // Makes the box answer the payload call with data false, so the page has to report a failure and
  // leave the power off. The entry is deleted below, or the second try would be refused too.
  box.faults.calls[apply] = { refuse: { code: 200, message: '', data: false } }
  await button('Continue').tap()
  await page.getByText('failure').waitFor()
  expect(mode()).toBe('PowerOff')
  delete box.faults.calls[apply]

  await page.waitForTimeout(500) // of quick taps only the first counts
  await button('Continue').tap()
  await button('Startup').waitFor()
  // 2.205 lb times 0.45359237 kg per lb is 1.00017117585 kg, so a rounded factor such as 0.4536
  // would fail here.
  expect(box.arm.payload.mass).toBeCloseTo(1.00017117585, 11)
})

test('STOP turns the arm off while its brakes are being released', async () => {
  await button('Power on').tap()
  await button('Continue').tap()
  await button('Startup').tap()
  // Releasing the brakes is a passing state, so it is polled every 5 ms to be caught before the
  // arm runs.
  await expect.poll(mode, { interval: 5 }).toBe('BrakeReleasing')
  await open.page.waitForTimeout(100)
  await button('STOP').tap()
  await expect.poll(mode).toBe('PowerOff')
  await button('STOP').tap()
})
