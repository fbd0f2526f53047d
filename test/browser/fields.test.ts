/*
 * Tries the input fields, their touch keyboard and the dialogs around them on a page of parts,
 * without a box. Each test begins with a reload and so with the same starting values. It then taps
 * fields and keys and reads what was taken over as JSON from the page's output element. An entry
 * in the keyboard and the value of its field are separate things here, and most tests are about
 * when the first becomes the second.
 */
import type { Locator } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPart, tapKeys } from '@test/helpers/browser'
import { doubleTap } from '@test/helpers/finger'

let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  open = await openPart('kit')
})
afterAll(() => open.close())
beforeEach(() => open.page.reload())

const field = (name: string) => open.page.locator(`[data-field=${name}]`)
const values = async () => JSON.parse((await open.page.locator('output').textContent())!)
/**
 * The focus has to stay in the keyboard's input while its keys are tapped, or the caret would be
 * lost.
 */
const hasCaret = () => open.page.evaluate(() => document.activeElement!.matches('.keyboard input'))

/**
 * Takes key names; a spread string is one tap for each character, so ...'2000' is four taps.
 */
const tap = (...keys: string[]) => tapKeys(open.page, ...keys)

test('a number, a Chinese name and an address are typed by touch alone', async () => {
  await doubleTap(field('offset')) // with gloves on
  // The sign key works on the whole entry: 0.25 typed first becomes -0.25.
  await tap('delete', '0', '.', '2', '5', '+/-')
  expect(await hasCaret()).toBe(true)
  await tap('confirm')

  await field('name').tap()
  await tap('english', ...'zhongguo')
  // The letters stay as one entry until a character is picked for each syllable, first for zhong,
  // then for guo.
  await tap('1 中', '2 国')
  expect(await hasCaret()).toBe(true)
  await tap('confirm')

  await field('address').tap()
  await tap(...'192168.0.7', 'confirm')

  expect(await values()).toMatchObject({ offset: -0.25, name: '中国', address: '192.168.0.7' })
})

test('a double tap on a key that closes the keyboard reaches nothing below', async () => {
  const { page } = open
  // The handle keeps the array inside the page, so later calls read and empty the same list that
  // the listeners fill.
  const reached = await page.evaluateHandle(() => {
    const events: string[] = []
    for (const name of ['pointerdown', 'click'])
      document.addEventListener(name, () => events.push(name))
    return events
  })
  await field('offset').tap()
  await reached.evaluate((events) => events.splice(0))
  const confirm = page.getByRole('button', { name: 'confirm' })
  // Measured while the key is there; once the keyboard has closed, this is the spot of whatever
  // lies below.
  const { x, y } = (await confirm.boundingBox())!
  const tapThere = () => page.touchscreen.tap(x + 10, y + 10)
  const isClosed = () => expect.poll(() => page.locator('.keyboard').count()).toBe(0)
  await doubleTap(confirm, isClosed)
  // Not even the key's own tap gets as far as the document, so the list stays empty for both taps.
  expect(await reached.jsonValue()).toEqual([])

  // A click made by a script still passes right after the double tap; just the finger's second tap
  // is held back.
  await page.evaluate(() => document.body.click())
  expect(await reached.evaluate((events) => events.splice(0))).toEqual(['click'])

  await field('offset').tap()
  await confirm.tap({ position: { x: 10, y: 10 } })
  await isClosed()
  await reached.evaluate((events) => events.splice(0))
  // A later tap on the same spot is an ordinary one and reaches the page with both events.
  await tapThere() // half a second later
  expect(await reached.jsonValue()).toEqual(['pointerdown', 'click'])
})

test('only the confirm key takes a number over, and only a right one', async () => {
  await field('height').tap()
  await tap('Clear All', '5')
  await field('offset').tap() // this field's keyboard takes the place
  expect(await open.page.locator('.keyboard').count()).toBe(1)
  await tap('close')
  // The 5 was never confirmed, so the field keeps its 0.1.
  expect(await values()).toMatchObject({ height: 0.1 })

  await field('height').tap()
  expect(await open.page.locator('.keyboard input').inputValue()).toBe('5') // as it was left
  // The keyboard counts in thousandths of what the field stores. 2000 is over the limit of 1000
  // and is refused; one delete makes it 200, which is stored as 0.2.
  await tap('Clear All', ...'2000', 'confirm')
  const error = open.page.getByText('Error: The value is between 0 and 1000。')
  expect(await error.isVisible()).toBe(true)
  await tap('delete', 'confirm')
  expect(await values()).toMatchObject({ height: 0.2 })

  await field('port').tap()
  await tap('confirm') // nothing counts as 0
  // The field allows 1 to 9, so the 0 of an empty entry is refused.
  expect(await open.page.getByText('between 1 and 9。').isVisible()).toBe(true)
  // A lone sign is not a number, so another message comes.
  await tap('+/-', 'confirm')
  expect(await open.page.getByText('Please enter a number').isVisible()).toBe(true)
  expect(await values()).not.toHaveProperty('port')
})

test('no button acts on an old value while a typed one waits for its tick, but what stops is free', async () => {
  const { page } = open
  const tapButton = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  const entry = page.locator('.keyboard input')
  // A spot away from the fields and buttons; a tap there puts the keyboard away but leaves the
  // entry waiting.
  const tapBeside = () => page.touchscreen.tap(700, 780)

  await field('height').tap()
  await tap('Clear All', ...'2000')
  await tapBeside()
  // halt works although 2000 is still waiting. send instead brings the entry back along with its
  // error and sends nothing.
  await tapButton('halt')
  await page.getByRole('button', { name: 'send' }).tap({ force: true }) // it is off without the entry
  expect(await entry.inputValue()).toBe('2000')
  expect(await page.getByText('between 0 and 1000').isVisible()).toBe(true)
  // The first key replaces the 2000 that came back, so the entry is 200 and the value 0.2.
  await tap(...'200', 'confirm')
  await tapButton('send')
  expect(await values()).toMatchObject({ stopped: 1, sent: 0.2 })

  await field('height').tap()
  await tap('1')
  await tap('close') // gives it up
  // Nothing waits after close, so send acts at once and no keyboard returns.
  await tapButton('send')
  expect(await entry.count()).toBe(0)

  await field('height').tap()
  await tap('Clear All', ...'300')
  await tapButton('send') // is the tick
  // The tap took 300 over as 0.3 but sent nothing: sent is still 0.2. It takes the second tap to
  // send 0.3.
  expect([await entry.count(), await values()]).toMatchObject([0, { height: 0.3, sent: 0.2 }])
  await tapButton('send')
  expect(await values()).toMatchObject({ sent: 0.3 })

  await field('height').tap()
  await tap('Clear All', ...'350')
  await tapButton('run') // it waits for the tick, too
  expect([await entry.count(), await values()]).toMatchObject([0, { height: 0.35, clicked: 0 }])

  await field('height').tap()
  await tap('Clear All', ...'400')
  // What tells the two endings apart is who opened the keyboard. An entry the user opened keeps
  // waiting after a tap beside it, and send brings it back. One that send brought back is given up
  // by a tap beside it, so the last send goes out with the old 0.35.
  await tapBeside()
  await tapButton('send')
  expect(await entry.inputValue()).toBe('400')
  await field('offset').tap()
  await tap('close')
  await field('height').tap() // by himself
  await tapBeside()
  await tapButton('send')
  expect(await entry.inputValue()).toBe('400')
  await tapBeside() // what came back by itself isn't wanted
  await tapButton('send')
  expect([await entry.count(), await values()]).toMatchObject([0, { height: 0.35, sent: 0.35 }])
})

test('the main button of a dialog ticks what is being typed there, and only then acts', async () => {
  const { page } = open
  const tapButton = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  const entry = page.locator('.keyboard input')
  const isSaving = () => page.locator('[aria-busy]').isVisible()

  // Leaves a 5 waiting on the page behind the dialog. It must not stop the dialog's Save, which
  // looks after the entries of its own dialog.
  await field('height').tap()
  await tap('5')
  await page.touchscreen.tap(700, 780)
  await tapButton('ask')
  await field('share').tap()
  await tap('1', '2')
  await tapButton('Save')
  // This field sets port, which allows 1 to 9, so 12 is refused. One delete leaves 1, and the next
  // Save takes it over.
  expect(await page.getByText('between 1 and 9。').isVisible()).toBe(true)
  await tap('delete')
  await tapButton('Save')
  expect(await entry.count()).toBe(0)
  // Save has ticked the entry but has not begun to save; that needs a further tap.
  expect([await values(), await isSaving()]).toMatchObject([{ port: 1 }, false])

  await field('secret').tap()
  await tap('x')
  await tapButton('Save')
  expect([await values(), await isSaving()]).toMatchObject([{ password: 'x' }, false])
  await field('secret').tap()
  await tap('y')
  await page.touchscreen.tap(700, 780) // no password stays behind

  await field('answer').tap()
  await tap('n', 'o')
  await page.touchscreen.tap(700, 780)
  await tapButton('choose') // the dialog is about the same thing as before
  // Save pressed by key follows the same rule: the first Enter brings the waiting entry back, the
  // second confirms it, and the tap on Save then saves.
  await page.getByRole('button', { name: 'Save' }).press('Enter')
  expect(await entry.inputValue()).toBe('no')
  await page.keyboard.press('Enter')
  await tapButton('Save')
  expect([await values(), await isSaving()]).toMatchObject([{ answer: 'no' }, true])
})

// The stored 0.0127 shows as 12.7. Opening the field gives no warning, 13.5 does, and 12.7 typed
// again is accepted because it is the value already there.
test('where whole numbers are asked for, a length with a fraction can only stay as it is', async () => {
  const wish = open.page.getByText('Please enter a whole number')
  await field('depth').tap()
  expect(await wish.isVisible()).toBe(false)
  await open.page.locator('.keyboard input').fill('13.5')
  expect(await wish.isVisible()).toBe(true)
  await open.page.locator('.keyboard input').fill('12.7')
  await tap('confirm')
  await open.page.locator('.keyboard').waitFor({ state: 'detached' })
  expect(await values()).toMatchObject({ depth: 0.0127 })
})

test('the keyboard of a field in a dialog stands over it and keeps the caret', async () => {
  await open.page.getByRole('button', { name: 'ask' }).tap()
  await field('answer').tap()
  await tap(...'yes')
  await open.page.waitForTimeout(100) // a dialog looks after its focus a little later
  expect(await hasCaret()).toBe(true)
  await tap('confirm')
  expect(await values()).toMatchObject({ answer: 'yes' })
})

test('a dialog that was left while it saved closes no later one', async () => {
  const tapButton = (name: string) => open.page.getByRole('button', { name, exact: true }).tap()
  // The first dialog is left while its save is under way and a second is opened. When that save
  // ends, it must not close the second one.
  for (const name of ['ask', 'Save', 'Leave', 'ask']) await tapButton(name) // after 3 s it can be left
  await open.page.waitForTimeout(1500) // now it is saved
  expect(await field('answer').isVisible()).toBe(true)
  await tapButton('Leave')
})

test('the fields under the names of the control kit do the same', async () => {
  await field('count').tap()
  await tap('1', '2', 'confirm')
  await field('code').tap()
  await tap('a', 'confirm')
  await field('code').tap()
  const confirm = open.page.getByRole('button', { name: 'confirm' })
  expect(await confirm.isDisabled()).toBe(true) // its user shows an error now
  await tap('esc')
  await field('rule').tap()
  // The variable, the sign and the number count as one token each, hence 3 tokens.
  await tap('< Variable >', 'speed', '<', '5', 'confirm')
  expect(await values()).toMatchObject({ count: 12, code: 'a', rule: 'speed < 5', tokens: 3 })

  await field('rule').tap()
  await tap('Clear', 'confirm') // an empty one closes the keyboard, and nothing else
  expect(await open.page.locator('.keyboard').count()).toBe(0)
  expect(await values()).toMatchObject({ rule: 'speed < 5' })
})

test('a long press is no click', async () => {
  const { page } = open
  await page.getByRole('button', { name: 'hold' }).hover()
  await page.mouse.down()
  // The press counts while the mouse is still down. Letting go would normally make a click, which
  // has to be left out.
  await expect.poll(values).toMatchObject({ held: 1 })
  await page.mouse.up()
  expect(await values()).toMatchObject({ held: 1, clicked: 0 })
  // A short click afterwards counts, so the long press has not swallowed the next one.
  await page.getByRole('button', { name: 'hold' }).click()
  expect(await values()).toMatchObject({ held: 1, clicked: 1 })
})

test('a finger moves a dialog by its title, within the page, and a list by its thumb', async () => {
  const { page } = open
  // The touchscreen of Playwright only taps, so a drag is sent as raw touch events through the
  // DevTools protocol.
  const touch = await page.context().newCDPSession(page)
  async function drag(place: Locator, x: number, y: number) {
    const box = (await place.boundingBox())!
    const start = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
    const send = (
      type: 'touchStart' | 'touchMove' | 'touchEnd',
      ...touchPoints: (typeof start)[]
    ) => touch.send('Input.dispatchTouchEvent', { type, touchPoints })
    await send('touchStart', start)
    await send('touchMove', { x: start.x + x, y: start.y + y })
    await page.waitForTimeout(200) // after a fling the browser drops the next tap
    await send('touchEnd')
  }

  const list = page.getByRole('list')
  const thumb = page.locator('.custom-scrollbar')
  expect((await thumb.boundingBox())!.height).toBe(100)
  await drag(thumb, 0, 100)
  // In a view 300 high, a thumb of 100 has 200 left to travel, so a drag by 100 brings the list
  // half way.
  expect(await list.evaluate((list) => list.scrollTop / (list.scrollHeight - 300))).toBeCloseTo(0.5)

  await page.getByRole('button', { name: 'ask' }).tap()
  const dialog = page.getByRole('dialog')
  // Waits until the dialog stands in its place, as the numbers below count from there: 640 - 100 =
  // 540.
  await expect.poll(async () => (await dialog.boundingBox())?.x).toBe(640)
  await drag(dialog.locator('header'), -100, -150)
  expect(await dialog.boundingBox()).toMatchObject({ x: 540, y: 250 })
  await drag(dialog.locator('header'), -900, 0)
  // 540 - 900 would be -360; the dialog stops at the page's edge, 0.
  expect(await dialog.boundingBox()).toMatchObject({ x: 0, y: 250 })
})

test("in a host's web view the device's own keyboard types texts", async () => {
  const { page } = open
  // An init script runs before the page's own scripts on every later load, so the reload makes the
  // page find the bridge. It stays for all further reloads of this page, so a test added after
  // this one would run as if in a host.
  await page.addInitScript('vuroJsBridge = { webToNativeRpcBridge() {} }')
  await page.reload()
  await field('name').tap()
  // The one button left is Close; texts come from the device's keyboard.
  expect(await page.locator('.keyboard button').count()).toBe(1)
  await page.keyboard.type('x')
  await tap('Close') // gives it up
  await field('name').tap()
  await page.keyboard.type('Gripper')
  await page.keyboard.press('Enter')
  expect(await values()).toMatchObject({ name: 'Gripper' })

  // Numbers still have the page's own keys.
  await field('offset').tap()
  await tap('1', 'confirm')
  expect(await values()).toMatchObject({ offset: 1 })
})
