/*
 * Drives the Home screen by touch: giving the arm power, setting a payload, STOP, and loading
 * programs and installations. The tests share one page and one box, and before each of them the
 * arm is turned off and the page has to show it. Refusals, held answers and a mocked start keep
 * the box in states that would otherwise pass too quickly to be tested. The test about a second
 * tablet opens a page and a box of its own, because it closes the page it works with.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Page } from 'playwright-core'
import { AlertCodeEnum } from '@/shared/wire/socket'
import { newTablet, openPage, openStart, tapKeys, untilConnected } from '@test/helpers/browser'
import { powerUpByTouch } from '@test/helpers/power'

let open: Awaited<ReturnType<typeof openStart>>

beforeAll(async () => {
  open = await openStart({ pace: 4 })
  // Set before connecting, so that the page comes up with pounds from the start.
  open.box.settings.set({ unit: 'Imperial' })
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
})
afterAll(() => open.close())

const button = (name: string) => open.page.getByRole('button', { name, exact: true })
/**
 * Asks the simulated arm and not the page, so a test can compare the two.
 */
const mode = () => open.box.arm.power.mode
const power = () => open.page.locator('.power')

beforeEach(async () => {
  open.box.arm.power.off()
  // Turning the arm off is not enough: a test must not begin while the page still offers the
  // buttons of a running arm.
  await button('Power on').waitFor({ timeout: 60_000 })
})

test('by touch alone the arm comes from off to running, and off again', async () => {
  await powerUpByTouch(open.page)
  expect(mode()).toBe('Running')
  await button('Speed').tap()
  // The tap goes to a point near the button's lower right corner, whatever lies there. A tap on
  // the button itself would wait until nothing covers it.
  const { x, y, width, height } = (await button('Power Off').boundingBox())!
  await open.page.touchscreen.tap(x + width - 10, y + height - 5) // only closes the speed control
  await open.page.getByRole('slider').waitFor({ state: 'hidden' })
  expect(mode()).toBe('Running')
  await button('Power Off').tap()
  await expect.poll(mode).toBe('PowerOff')
})

test('a payload typed in lb reaches the arm in kg; without a payload it gets no power', async () => {
  const { box, page } = open
  const apply = '/api/installation/general/payload/apply'
  await button('Power on').tap()
  await power().getByRole('combobox').tap()
  await page.getByRole('option', { name: 'Custom Payload' }).tap()
  await power().locator('.field').tap()
  // The text is spread into single keys: 2, point, 2, 0, 5, and then confirm.
  await tapKeys(page, ...'2.205', 'confirm')

  // The code says success and the refusal lies in the data, which the page must heed before it
  // gives the arm power.
  box.faults.calls[apply] = { refuse: { code: 200, message: '', data: false } }
  await button('Continue').tap()
  await page.getByText('failure').waitFor()
  expect(mode()).toBe('PowerOff')
  // The next Continue makes the same call and has to get through.
  delete box.faults.calls[apply]

  await button('Continue').tap()
  await button('Startup').waitFor()
  // One pound is 0.45359237 kg, and 2.205 times that is 1.00017117585.
  expect(box.arm.payload.mass).toBeCloseTo(1.00017117585, 11)
})

test('who looks for a file while the arm gets its power has both', async () => {
  // Stops the sequence between Continue and power, so that the file dialog opens in the middle of
  // it.
  const release = open.box.faults.hold('/api/installation/general/payload/apply')
  await button('Power on').tap()
  await button('Continue').tap()
  await button('Load').first().tap()
  await open.page.getByRole('menuitem', { name: 'Control cabinet files' }).tap()
  const files = open.page.getByRole('dialog')
  await files.waitFor()
  release()
  await expect.poll(mode).toBe('Idle')
  // The tap also proves that the dialog was still open when the arm got its power.
  await files.getByRole('button', { name: 'Cancel' }).tap()
})

test('STOP turns the arm off while its brakes are being released', async () => {
  const { power } = open.box.arm
  // The replaced start leaves the arm releasing its brakes, a state that would otherwise soon be
  // over. It holds for one call; after that the real start is used again.
  vi.spyOn(power, 'start').mockImplementationOnce(() => {
    power.mode = 'BrakeReleasing' // for as long as the page is busy
    return 0
  })
  await button('Power on').tap()
  await button('Continue').tap()
  await button('Startup').tap()
  await expect.poll(mode).toBe('BrakeReleasing')
  await button('STOP').tap()
  await expect.poll(mode).toBe('PowerOff')
  await button('Power on').waitFor() // until then a tap stops once more
  await button('STOP').tap()
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('false')
})

test('a file of another kind stops nothing; a program of this device takes the place of the open one', async () => {
  const { box, page } = open
  // Skips powering up, since this test needs just an arm on which a program can run.
  box.arm.power.mode = 'Running'
  // The loop never ends by itself, so awaiting the start could block the test.
  void box.program.start('while true do sleep(0.1) end')
  const choose = async (name: string) => {
    // The chooser has to be expected before the taps that open it, or the event could be missed.
    const chooser = page.waitForEvent('filechooser')
    await button('Load').first().tap()
    await page.getByRole('menuitem', { name: 'Local files' }).tap()
    // Both files get the content of the same program, so the name is what tells them apart.
    const buffer = Buffer.from(box.files.read('/ask-first.pro'))
    await (await chooser).setFiles({ name, mimeType: 'application/json', buffer })
  }
  await choose('notes.txt')
  await page.getByText('File type mismatch.').waitFor()
  // Checked while the message is still open: the wrong file must not have touched the running
  // program.
  expect(box.program.state).toBe('Running')
  await button('OK').tap()

  await choose('mine.pro')
  await page.getByText('mine', { exact: true }).waitFor()
  await expect.poll(() => box.program.state).toBe('Stopped')
})

test('an installation takes the place of a changed one only when that is meant', async () => {
  const { box, page } = open
  const load = async () => {
    // The first Load button is for programs, the last one for installations.
    await button('Load').last().tap()
    await page.getByRole('menuitem', { name: 'Control cabinet files' }).tap()
  }
  // A new point reported by the box changes the installation without a touch on the page, which
  // adds the asterisk to its name.
  box.clients.alert({ code: AlertCodeEnum.NewCoordinatePoint, subType: 1, msg: 'New point' })
  await page.getByText('default*').waitFor()
  await load()
  await page.getByText("The installation 'default.ins' has been modified.").waitFor()
  await button('Cancel').tap()
  // Cancel has kept the changes, so loading asks once more, and this time they are given up.
  await load()
  await button('Discard').tap()
  await page.getByText('default.ins', { exact: true }).tap()
  await button('Confirm').tap()
  await page.getByText('default', { exact: true }).waitFor()
})

test('nobody is asked about his own saved installation after a reload, but the next tablet is', async () => {
  const { page, box, url, close } = await openPage()
  const load = async (page: Page) => {
    await page.getByRole('button', { name: 'Load', exact: true }).last().tap()
    await page.getByRole('menuitem', { name: 'Control cabinet files' }).tap()
  }
  await page.reload()
  await untilConnected(page)
  await load(page)
  // The list of files comes up at once, with no question about changes before it.
  await page.getByRole('dialog').getByText('default.ins', { exact: true }).waitFor()

  await page.close()
  const next = await newTablet(page.context().browser()!)
  // Runs before the page's own scripts and gives the new tablet a language and the box's address.
  // Blank pages are left out, because reading their localStorage throws.
  await next.addInitScript((address) => {
    if (location.protocol !== 'about:')
      Object.assign(localStorage, { lang: 'en', prveInputControlBoxIp: address })
  }, box.options.address)
  await next.goto(url)
  await next.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(next)
  await load(next)
  // The box has the same installation as before, but this tablet did not save it and cannot know
  // whose it is.
  await next.getByText('Perhaps another tablet was at work here').waitFor()
  await next.close()
  await close()
})

test('the tool of another installation takes the place of the old one', async () => {
  const { box, page } = open
  const offset = [0, 0, 0.25, 0, 0, 0]
  // The box's own installation with one change, a tool reaching 0.25 along Z, so that a new offset
  // on the arm can come from this file alone.
  const other = JSON.parse(box.files.read('/default.ins').toString())
  other.tcps[0].offset = offset
  const chooser = page.waitForEvent('filechooser')
  await button('Load').last().tap()
  await page.getByRole('menuitem', { name: 'Local files' }).tap()
  const buffer = Buffer.from(JSON.stringify(other))
  await (await chooser).setFiles({ name: 'long.ins', mimeType: 'application/json', buffer })
  await button('OK').tap()
  await page.getByText('long', { exact: true }).waitFor()
  // The name may be shown before the tool has reached the arm, hence the poll.
  await expect.poll(() => box.arm.tcpOffset).toEqual(offset)
})

test('who has lost the controller is led to the choice of control boxes', async () => {
  const refuse = { code: 5404, message: 'No robot' }
  // Unlike the refusals above, this code is taken to mean that the controller is gone, so the page
  // leads away from the Home screen.
  open.box.faults.calls['/api/installation/general/payload/apply'] = { refuse }
  await button('Power on').tap()
  // Opened so that there is a dialog about the old box, which must be gone once another box is to
  // be chosen.
  await button('Info').tap()
  const info = open.page.getByRole('dialog', { name: 'Info' })
  await info.waitFor()
  await button('Continue').dispatchEvent('click') // it lies under the dialog
  await open.page.getByText('controller connection failed').waitFor()
  await button('OK').tap()
  await button('IP Config').waitFor()
  expect(await info.count()).toBe(0) // it told of that box
})
