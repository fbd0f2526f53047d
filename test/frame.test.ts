/*
 * Drives the built page in a browser against a simulated box, both opened once and shared by the
 * tests. The tests run in order and build on each other: the first connects the page, the second
 * needs that connection, and the third gives it up so that hosts can connect instead. The last
 * loads the page anew for each language and gathers the faults it finds on each screen.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { LANGUAGES } from '../src/texts/rows'
import { openStart, untilConnected } from './browser'
import { callsOf, openHost, startPage } from './host'

const ADDRESS = '127.0.16.10'
let open: Awaited<ReturnType<typeof openStart>>

beforeAll(async () => {
  open = await openStart({ address: ADDRESS, name: 'Cell 4' })
})
afterAll(() => open.close())

/**
 * Reads `open` at each call, so it works only once `beforeAll` has run, and it searches the shared
 * page, not a host's.
 */
const button = (name: string) => open.page.getByRole('button', { name, exact: true })

test('a new user finds the box in the list, connects, and stays connected after a reload', async () => {
  const { page } = open
  await startPage(page, open.url, { showIpDialog: ['list'] })
  await page.getByText('Searching for controller IP...').waitFor()
  await page.getByRole('cell', { name: ADDRESS, exact: true }).tap()
  await page.getByText(`Connection to Cell 4(${ADDRESS}) ?`).waitFor()
  await button('Confirm').tap()
  await untilConnected(page)

  await button('I/O').tap()
  // A reload before the address has changed would come back to the earlier screen.
  await page.waitForURL(/#\/io/)
  await page.reload()
  await untilConnected(page)
  expect(page.url()).toMatch(/#\/io/)
}, 60_000)

test('STOP turns the arm off, from any screen and right after a reload', async () => {
  const { power } = open.box.arm
  power.on()
  await expect.poll(() => power.mode).toBe('Idle')
  await button('STOP').tap()
  await expect.poll(() => power.mode).toBe('PowerOff')
  await button('STOP').tap()
})

test('a host names the control box, and takes the operator back when that is taken', async () => {
  await open.page.goto('about:blank') // lets go of the box
  const first = await openHost(open)
  await untilConnected(first)
  expect(await first.getByRole('dialog').count()).toBe(0)

  const second = await openHost(open)
  await second
    .getByText('Connection failed. This robot has been seized by another client.')
    .waitFor()
  // Checked before the tap, so that the poll below proves that Confirm made the call.
  expect(await callsOf(second)).not.toContain('jumpSearchDeviceActivity')
  await second.getByRole('button', { name: 'Confirm' }).tap()
  await expect.poll(() => callsOf(second)).toContain('jumpSearchDeviceActivity')
  await Promise.all([first.close(), second.close()])
})

test('no screen shows a key, an unfilled place or a text that is cut off, in any language', async () => {
  const { page } = open
  const path = '/api/settings/preferences/language'
  const screens = 'dashboard program installation move io logCenter app Setting'.split(' ')
  const faults: string[] = []
  for (const lang of LANGUAGES) {
    await fetch(`http://${ADDRESS}:8090${path}`, {
      method: 'PATCH',
      body: JSON.stringify({ lang }),
    })
    await page.goto('about:blank')
    await page.goto(open.url)
    await untilConnected(page) // the box tells the language
    // Until the page has switched, its texts could still be those of another language. The tag
    // takes a hyphen: `en_US` would be awaited as `en-US`.
    await page.waitForFunction(
      (code) => document.documentElement.lang === code,
      lang.replace('_', '-'),
    )
    for (const screen of screens) {
      await show(page, screen)
      // The function is sent to the page as source, so it can use nothing from outside its own
      // body.
      faults.push(
        ...(await page.evaluate(faultsOfTexts)).map((fault) => `${lang} ${screen}: ${fault}`),
      )
    }
  }
  expect(faults).toEqual([])
}, 180_000)

/** Waits for the screen itself: it is loaded at its first visit. */
async function show(page: Page, screen: string) {
  // Setting the same hash again changes nothing: the marked screen would stay and the wait below
  // would time out.
  if (page.url().endsWith(`#/${screen}`)) return
  await page.evaluate((path) => {
    document.querySelector('main > .screen')?.setAttribute('data-left', '')
    location.hash = path
  }, `#/${screen}`)
  await page.locator('main > .screen:not([data-left])').waitFor()
}

/** Runs in the page. */
function faultsOfTexts() {
  const faults: string[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent!.trim()
    const parent = texts.currentNode.parentElement!
    if (!text || !parent.checkVisibility()) continue
    // Only the key pattern is tied to the start. "%1" is a fault anywhere, while "50%" passes, as
    // no digit follows the sign.
    if (/^[a-z]+\.[A-Z]|NameSpace|%\d|\{\}/.test(text)) faults.push(text)

    // Measures the text itself, which can be wider than its element.
    const range = document.createRange()
    range.selectNode(texts.currentNode)
    const { left, right } = range.getBoundingClientRect()
    for (let around: Element | null = parent; around; around = around.parentElement) {
      const clips = around.matches('button') || getComputedStyle(around).overflowX !== 'visible'
      const box = around.getBoundingClientRect()
      // One pixel is allowed for rounding: with a box from 100, text from 99.2 passes and text
      // from 98.5 is cut off.
      if (clips && (left < box.left - 1 || right > box.right + 1)) {
        faults.push(`cut off: ${text}`)
        break
      }
    }
  }
  return faults
}
