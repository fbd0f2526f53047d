import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPart, tapKeys } from '@test/helpers/browser'

declare const gallery: { page: Record<string, unknown>; stored: Record<string, unknown> }

let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  open = await openPart('gallery')
})
afterAll(() => open.close())
beforeEach(async () => {
  await open.page.reload()
  await control('button', 'Form').waitFor()
})

type Role = Parameters<typeof open.page.getByRole>[0]
const control = (role: Role, name: string) => open.page.getByRole(role, { name, exact: true })
const stored = () => open.page.evaluate(() => JSON.parse(JSON.stringify(gallery.stored)))
const set = (flag: string) => open.page.evaluate((name) => (gallery.page[name] = true), flag)

async function changeAll() {
  await control('combobox', 'Tool').tap()
  await control('option', 'TCP_8').tap()
  await control('switch', 'Active').tap()
  await control('checkbox', 'Inverted').tap()
  await control('radio', 'Low').tap()
  await control('button', 'Imperial').tap()
  await open.page.getByRole('slider').tap()
}

test('every control reports its value, and a lost one is marked until another is chosen', async () => {
  expect(await control('combobox', 'Tool').getAttribute('aria-invalid')).toBe('true')
  await changeAll()
  const changed = { tool: 't8', isOn: false, isTicked: true, level: 0, unit: 'imperial' }
  expect(await stored()).toMatchObject({ ...changed, speed: 0.5 })
  expect(await control('combobox', 'Tool').getAttribute('aria-invalid')).toBe('false')
})

test('no control shows a value that its owner refused', async () => {
  const shown = () => open.page.getByRole('main').ariaSnapshot()
  const before = await shown()
  await set('isRefusing')
  await changeAll()
  expect(await shown()).toBe(before)
})

test('a lock reaches every control, and ends what was begun', async () => {
  const { page } = open
  const before = await stored()
  await page.getByRole('slider').hover()
  await page.mouse.down()
  await page.mouse.move(1200, 0)
  expect(await page.getByRole('slider').getAttribute('aria-valuenow')).toBe('1')
  await set('isLocked')
  await page.mouse.up()
  expect(await stored()).toEqual(before)
  expect(await page.locator('.page-frame button:enabled').allInnerTexts()).toEqual(['Lock'])

  for (const opener of [control('combobox', 'Tool'), control('button', 'Mass')]) {
    await control('button', 'Lock').tap()
    await opener.tap()
    await page.locator('.pop-over, .keyboard').waitFor()
    await set('isLocked')
    expect(await page.locator('.pop-over, .keyboard').count()).toBe(0)
  }
})

test('a tap that closes a menu or a keyboard does nothing else, but another field opens its own', async () => {
  const { page } = open
  const floating = page.locator('.pop-over, .keyboard')
  const { x, y } = (await control('button', 'Node').boundingBox())!
  for (const opener of [control('combobox', 'Tool'), control('button', 'Mass')]) {
    await opener.tap()
    await floating.waitFor()
    await page.touchscreen.tap(x + 10, y + 10)
    await expect.poll(() => floating.count()).toBe(0)
    expect(await opener.isVisible()).toBe(true)
  }
  await control('button', 'Mass').tap()
  await control('button', 'Name').tap()
  await page.locator('.keyboard.docked, .standard-keyboard').waitFor()
})

test('a question that comes while a menu or a keyboard is open takes the first tap', async () => {
  for (const opener of ['Tool', 'Mass']) {
    await open.page.getByLabel(opener, { exact: true }).tap()
    await open.page.locator('.pop-over, .keyboard').waitFor()
    await set('isAsking')
    await control('button', 'Yes').tap()
    expect(await open.page.locator('.pop-over, .keyboard, [role=dialog]').count()).toBe(0)
  }
})

test("a choice's controls work while it is chosen; a pose changes in one place", async () => {
  await control('button', 'Node').tap()
  expect(await control('button', 'For a time').isDisabled()).toBe(true)
  await control('radio', 'For a time').tap()
  expect(await control('button', 'For a time').isDisabled()).toBe(false)

  await control('button', 'Y').tap()
  await tapKeys(open.page, 'Clear All', '9', '0', 'confirm')
  expect((await stored()).pose).toEqual([0.1, 0.09, 0.3, 0, 0, Math.PI])
})

test('a table sorts as people count, and keeps its chosen row', async () => {
  const names = () => open.page.locator('td:first-child').allInnerTexts()
  await control('button', 'Table').tap()
  await control('cell', 'DI_10').tap()
  await control('button', 'Name').tap()
  expect(await names()).toEqual(['DI_1', 'DI_2', 'DI_10'])
  expect(await open.page.getByRole('row', { selected: true }).innerText()).toContain('DI_10')
  await control('button', 'Name').tap()
  expect(await names()).toEqual(['DI_10', 'DI_2', 'DI_1'])
})
