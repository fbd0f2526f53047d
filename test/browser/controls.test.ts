/*
 * Tries the controls on a gallery page that is built once and reloaded before each test. The page
 * has a global `gallery`: tests set flags in its `page` part to lock it, refuse values or open a
 * dialog, and read from its `stored` part what the controls have reported. Comparing `stored`
 * before and after shows whether a tap, key or drag had an effect.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPart, tapKeys } from '@test/helpers/browser'

/**
 * Exists only in the browser, so it can be used just inside functions handed to `evaluate`.
 */
declare const gallery: { page: Record<string, unknown>; stored: Record<string, unknown> }

let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  open = await openPart('gallery')
})
afterAll(() => open.close())
// The reload also clears the flags, which `set` can only switch on.
beforeEach(async () => {
  await open.page.reload()
  await control('button', 'Form').waitFor()
})

type Role = Parameters<typeof open.page.getByRole>[0]
const control = (role: Role, name: string) => open.page.getByRole(role, { name, exact: true })
/**
 * The round trip through JSON gives a plain copy, so a later change in the page cannot alter a
 * value kept for comparison.
 */
const stored = () => open.page.evaluate(() => JSON.parse(JSON.stringify(gallery.stored)))
/**
 * The flag is passed as an argument because the function runs in the browser and cannot see
 * variables of the test.
 */
const set = (flag: string) => open.page.evaluate((name) => (gallery.page[name] = true), flag)

/**
 * Gives each kind of control another value. The slider is tapped at its centre, which makes its
 * value 0.5.
 */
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
  // The gallery starts with a tool that is not among the options.
  expect(await control('combobox', 'Tool').getAttribute('aria-invalid')).toBe('true')
  await changeAll()
  const changed = { tool: 't8', isOn: false, isTicked: true, level: 0, unit: 'imperial' }
  expect(await stored()).toMatchObject({ ...changed, speed: 0.5 })
  expect(await control('combobox', 'Tool').getAttribute('aria-invalid')).toBe('false')
})

test('no value counts as lost while the options could not be read', async () => {
  // With no options to compare with, the same tool must not be marked as lost.
  await set('hasNoTools')
  expect(await control('combobox', 'Tool').getAttribute('aria-invalid')).toBe('false')
})

test('no control shows a value that its owner refused', async () => {
  // The snapshot holds roles, names and states of everything in the main area, so one comparison
  // covers all controls.
  const shown = () => open.page.getByRole('main').ariaSnapshot()
  const before = await shown()
  await set('isRefusing')
  await changeAll()
  expect(await shown()).toBe(before)
})

test('a dialog waits for its answer with what was typed, and a silent box locks nobody in', async () => {
  await set('hasDialog')
  const dialog = open.page.getByRole('dialog')
  const button = (name: string) => dialog.getByRole('button', { name })
  await button('Save').tap()
  await expect.poll(() => button('Save').getAttribute('aria-busy')).toBe('true')
  // While the answer is awaited nothing can be changed or cancelled. The tap below waits until
  // "Cancel" is enabled again, which has to happen although no answer comes.
  expect([await button('Cancel').isDisabled(), await button('New name').isDisabled()]).toEqual([
    true,
    true,
  ])
  await button('Cancel').tap() // as soon as it can be
  await dialog.waitFor({ state: 'detached' })
})

test('a lock reaches every control, and ends what was begun', async () => {
  const { page } = open
  const before = await stored()
  // Starts a drag from the middle of the slider and pulls it to its right end, hence the value 1.
  // The lock comes before the button is released, so nothing of it may be stored.
  await page.getByRole('slider').hover()
  await page.mouse.down()
  await page.mouse.move(1200, 0)
  expect(await page.getByRole('slider').getAttribute('aria-valuenow')).toBe('1')
  await set('isLocked')
  await page.mouse.up()
  expect(await stored()).toEqual(before)
  expect(await page.locator('.page-frame button:enabled').allInnerTexts()).toEqual(['Lock'])

  for (const opener of [control('combobox', 'Tool'), control('button', 'Mass')]) {
    // The page is locked at this point, so the tap unlocks it; the opener could not be tapped
    // otherwise.
    await control('button', 'Lock').tap()
    await opener.tap()
    await page.locator('.pop-over, .keyboard').waitFor()
    await set('isLocked')
    expect(await page.locator('.pop-over, .keyboard').count()).toBe(0)
  }
})

test('under a busy mask a key does no more than a finger', async () => {
  const before = await stored()
  await control('switch', 'Active').focus()
  await set('isBusy')
  // The switch has had the focus since before the mask. The first Space would turn it, Tab would
  // move on, and the second Space would press whatever comes next.
  for (const key of ['Space', 'Tab', 'Space']) await open.page.keyboard.press(key)
  expect(await stored()).toEqual(before)
})

test('a tap that closes a menu or a keyboard does nothing else, but another field opens its own', async () => {
  const { page } = open
  const floating = page.locator('.pop-over, .keyboard')
  // Measured beforehand, because the tap below goes to bare coordinates. A tap on the locator
  // would instead wait until nothing covers the button.
  const { x, y } = (await control('button', 'Node').boundingBox())!
  for (const opener of [control('combobox', 'Tool'), control('button', 'Mass')]) {
    await opener.tap()
    await floating.waitFor()
    await page.touchscreen.tap(x + 10, y + 10)
    await expect.poll(() => floating.count()).toBe(0)
    // Had the tap got through to "Node", the page would have changed and the opener would be gone.
    expect(await opener.isVisible()).toBe(true)
  }
  await control('button', 'Mass').tap()
  await control('button', 'Name').tap()
  await page.locator('.keyboard.docked, .standard-keyboard').waitFor()
})

test('an alarm that has come over a menu or a keyboard is answered with one tap', async () => {
  const { page } = open
  for (const opener of [control('combobox', 'Tool'), control('button', 'Mass')]) {
    await opener.tap()
    await page.evaluate(() => {
      // Covers the whole window with a layer at 9998, in place of a real alarm.
      const style = 'position: fixed; inset: 0; z-index: calc(9999 - 1)'
      const button = '<button onclick="this.parentNode.remove()">Release</button>'
      document.body.insertAdjacentHTML('beforeend', `<div style="${style}">${button}</div>`)
    })
    await page.getByText('Release').tap()
    expect(await page.getByText('Release').count()).toBe(0)
    // The menu or keyboard is still open, so the one tap went to the alarm and was not spent on
    // closing what lay beneath.
    expect(await page.locator('.pop-over, .keyboard').count()).toBe(1)
    // Closes it for the next round, whose count must again be 1.
    await page.keyboard.press('Escape')
  }
})

test("a choice's controls work while it is chosen; a pose changes in one place", async () => {
  await control('button', 'Node').tap()
  expect(await control('button', 'For a time').isDisabled()).toBe(true)
  await control('radio', 'For a time').tap()
  expect(await control('button', 'For a time').isDisabled()).toBe(false)

  await control('button', 'Y').tap()
  await tapKeys(open.page, 'Clear All', '9', '0', 'confirm')
  // Typed as 90 and stored as 0.09, a thousandth of it; the other five numbers must stay exactly
  // as they were.
  expect((await stored()).pose).toEqual([0.1, 0.09, 0.3, 0, 0, Math.PI])
})

test('a table sorts as people count, and keeps its chosen row', async () => {
  const names = () => open.page.locator('td:first-child').allInnerTexts()
  await control('button', 'Table').tap()
  await control('cell', 'DI_10').tap()
  await control('button', 'Name').tap()
  // Sorted as plain text, DI_10 would come before DI_2. The next line shows that the selection
  // belongs to the row and not to its place.
  expect(await names()).toEqual(['DI_1', 'DI_2', 'DI_10'])
  expect(await open.page.getByRole('row', { selected: true }).innerText()).toContain('DI_10')
  await control('button', 'Name').tap()
  expect(await names()).toEqual(['DI_10', 'DI_2', 'DI_1'])
})
