import type { Locator } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { openPage, untilConnected } from '@test/helpers/browser'
import { askPage, openHost } from '@test/helpers/host'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

const open = await openPage({ restartTime: 300, clientLimit: 2 })
const { page, box, close } = open
afterAll(close)

const dialog = page.getByRole('dialog').last()
const screen = page.getByRole('main')
const tap = (name: string, within: Locator = dialog) =>
  within.getByRole('button', { name, exact: true }).last().tap()
const changeNumberOf = (name: string) =>
  tap('Change Serial Number', page.getByRole('region', { name, exact: true }))

async function enter(tablet = page) {
  const dialog = tablet.getByRole('dialog').last()
  await tablet.getByRole('navigation').getByRole('button', { name: 'Home' }).hover()
  await tablet.mouse.down()
  await dialog.waitFor()
  await tablet.mouse.up()
  await tap('Fixed password', dialog)
  await tablet.locator('.keyboard input').fill('expert')
  await tablet.keyboard.press('Enter')
  await dialog.getByRole('button').last().tap()
  await tablet.getByRole('heading', { name: 'Device information' }).waitFor()
}

async function expectAddressLeadsHome() {
  await page.evaluate(() => (location.hash = '#/ExpertMode'))
  await page.waitForURL(/#\/dashboard$/)
}

test('each password opens the screen once', async () => {
  await expectAddressLeadsHome()
  await enter()
  await page.goBack()
  await expectAddressLeadsHome()
  await enter()
  await screen.getByText('M32').first().waitFor()
  expect(await lookFaults(page)).toEqual([])
})

test("the arm's number needs power; the box's is written with an offered teaching method only", async () => {
  await changeNumberOf('Robot-Arm')
  await dialog.getByText('Modify the robot serial number only when').waitFor()
  await tap('OK')

  await changeNumberOf('Controller')
  await typeInto(page, 'New Serial', 'VB020000000002')
  await dialog.getByRole('combobox').tap()
  await page.getByRole('option', { name: 'Wired Teaching' }).tap()
  box.faults.calls['/api/settings/preferences/primary-hmi-settings'] = { refuse: 400 }
  await typeInto(page, 'New Serial', 'not decodable')
  await tap('Confirm')
  await dialog.waitFor({ state: 'detached' })
  await screen.getByText('not decodable').waitFor()
  expect(box.settings.now.primaryHmi).toBe('vistrel')
  box.switches.trouble('/api/settings/preferences/primary-hmi-settings')
})

test('an edited file is found again, also after a change of panel', async () => {
  await tap('Configuration', screen)
  async function openFile() {
    await tap('Open', screen)
    await dialog.getByText('controller.conf').tap()
    await tap('Confirm')
    await screen.getByText('cycle_time').waitFor()
  }
  await openFile()
  await tap('Edit', screen)
  await screen.getByRole('textbox').fill('cycle_time 8ms;')
  await tap('Open', screen)
  await dialog.getByText('Discard changes?').waitFor()
  await tap('Cancel')
  await page.getByRole('navigation').getByRole('button', { name: 'Home' }).tap()
  await dialog.getByText('Discard changes?').waitFor()
  await tap('Cancel')
  await tap('SqlBrowser', screen)
  await tap('serial_numbers', screen)
  await screen.getByRole('cell', { name: 'VR050000000001' }).waitFor()
  await tap('Edit Configuration', screen)
  await tap('Save', screen)
  await expect.poll(() => String(box.files.read('/controller.conf'))).toBe('cycle_time 8ms;')
  await openFile()
})

test('Save As writes the text under a new name, and replaces a file only when told to', async () => {
  await tap('Open', screen)
  await dialog.getByText('backend.conf').tap()
  await tap('Confirm')
  await tap('Save As', screen)
  await typeInto(page, 'New File', 'controller.conf')
  await tap('Confirm')
  await dialog.getByText('controller.conf already exists.').waitFor()
  await tap('Cancel')
  await typeInto(page, 'controller.conf', 'copy.conf')
  await tap('Confirm')
  await dialog.waitFor({ state: 'detached' })
  expect(box.files.read('/copy.conf')).toEqual(box.files.read('/backend.conf'))
  expect(String(box.files.read('/controller.conf'))).toBe('cycle_time 8ms;')
})

test('hiding the logo acts at once, and a refused switch stays as it was', async () => {
  box.options.robotType = 'vuro_VR5'
  await tap('Customization', screen)
  const item = screen.getByRole('checkbox', { name: 'Hide logo' })
  box.faults.calls['/api/expert/set-custom'] = { refuse: { code: 400, message: 'Not now' } }
  await item.tap()
  await page.getByText('Not now').waitFor()
  expect(await item.isChecked()).toBe(false)

  box.switches.trouble('/api/expert/set-custom')
  await tap('Factory', screen)
  await changeNumberOf('Controller')
  await tap('Clear') // the records are read anew
  await screen.getByText('vuro_VR5').first().waitFor()
  box.options.robotType = 'VR5'
  box.settings.set({ controlBoxNumber: 'VB010000000001' })
  await tap('Configuration', screen)
  await tap('Customization', screen)
  await item.tap()
  await item.and(page.locator('[aria-checked=true]')).waitFor()
  await tap('Factory', screen)
  await screen.getByText('Internal Type:').waitFor()
  expect(await screen.getByText('vuro_').count()).toBe(0)
})

test('a ticked OEM package is in use after the restart', async () => {
  await tap('OEM', screen)
  await screen.getByRole('checkbox', { name: 'integrator' }).tap()
  await screen.getByRole('checkbox', { name: 'training' }).tap()
  expect(await screen.getByRole('checkbox', { checked: true }).count()).toBe(1)
  await tap('Restart', screen)
  await tap('OK')
  await tap('Connect')
  await untilConnected(page)
  await enter()
  await tap('OEM', screen)
  await screen.getByText('Current version: training').waitFor()
})

test("a tablet scans the arm's number", async () => {
  await powerUp(box)
  const tablet = await openHost(open)
  await untilConnected(tablet)
  await enter(tablet)
  const dialog = tablet.getByRole('dialog').last()
  await tap('Change Serial Number', tablet.getByRole('region', { name: 'Robot-Arm', exact: true }))
  await tap('Scan', dialog)
  await askPage(tablet, 'finishScanCode', { typeSource: 2, resultQRCode: 'x&VR050000000007&y' })
  await dialog.getByText('VR050000000007').waitFor()
  await tap('Confirm', dialog)
  await tablet.getByRole('main').getByText('VR050000000007').waitFor()
})
