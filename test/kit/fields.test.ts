/*
 * Types into the fields of the kit's test page through the on-screen keyboard and tries its
 * buttons with presses of a set length. The page prints its values as JSON in an output element,
 * and the tests compare against that. It is opened once and reloaded before each test, so values
 * and counters start afresh.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openFields } from './open'

let open: Awaited<ReturnType<typeof openFields>>

beforeAll(async () => {
  open = await openFields()
})
afterAll(() => open.close())
beforeEach(() => open.page.reload())

const field = (name: string) => open.page.locator(`[data-field=${name}]`)
const values = async () => JSON.parse((await open.page.locator('output').textContent())!)
/**
 * Tells whether the keyboard's input still has the focus after its keys were tapped, since a
 * tapped button could take it away.
 */
const hasCaret = () => open.page.evaluate(() => document.activeElement!.matches('.keyboard input'))

/** Taps keys, each named by what it types or does. */
async function tap(...keys: string[]) {
  for (const key of keys) {
    await open.page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()
  }
}

test('a number, a Chinese name and an address are typed by touch alone', async () => {
  await field('offset').tap()
  // The sign comes last and turns the whole number: 0.25 becomes -0.25.
  await tap('delete', '0', '.', '2', '5', '+/-')
  expect(await hasCaret()).toBe(true)
  await tap('confirm')

  await field('name').tap()
  // Spreading the string taps one key per letter. The candidates are then chosen by their full
  // labels, number included.
  await tap('english', ...'zhongguo')
  await tap('1 中', '2 国')
  expect(await hasCaret()).toBe(true)
  await tap('confirm')

  await field('address').tap()
  await tap(...'192168', '0', '.', '7', 'confirm')

  expect(await values()).toMatchObject({ offset: -0.25, name: '中国', address: '192.168.0.7' })
})

test('a long press is no click, and of two quick clicks one counts', async () => {
  const { page } = open
  const press = async (name: string, ms: number) => {
    const box = (await page.getByRole('button', { name }).boundingBox())!
    await page.mouse.move(box.x + 5, box.y + 5)
    await page.mouse.down()
    await page.waitForTimeout(ms)
    await page.mouse.up()
  }
  // 400 ms count as a hold and must not count as a click on release; the press of 0 ms below does
  // the reverse.
  await press('hold', 400)
  expect(await values()).toMatchObject({ held: 1, clicked: 0 })
  await press('hold', 0)
  expect(await values()).toMatchObject({ held: 1, clicked: 1 })
  await press('once', 0)
  await press('once', 0)
  expect(await values()).toMatchObject({ held: 1, clicked: 2 })
  // Waits until the pause that swallows quick second clicks is over, so the next press counts and
  // clicked goes from 2 to 3.
  await page.waitForTimeout(500)
  await press('once', 0)
  expect(await values()).toMatchObject({ clicked: 3 })
})
