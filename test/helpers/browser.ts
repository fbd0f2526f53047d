import { chromium, type Browser, type Locator, type Page } from 'playwright-core'
import { preview } from 'vite'
import { startBox, type Box, type BoxOptions } from '../../box/box'
import { chromiumPath } from '../../tools/chromium'
import { freeAddress } from './address'
import { built } from './build'

/** At the design's size, with a finger for a pointer. */
const tablet = { viewport: { width: 1280, height: 800 }, hasTouch: true }

/** What the pages have thrown and nobody caught. */
export const pageErrors: string[] = []

declare global {
  /** How old, in ms, the page takes a tap to be, except on the buttons of a run. */
  var tapAge: number
}

/**
 * The page drops the second half of many a double tap. Whether two taps of a test are one must not depend on the
 * machine's speed: they are not, except those of `doubleTap`.
 */
function ageTaps() {
  globalThis.tapAge = 1000
  addEventListener(
    'pointerup',
    (event) => {
      if (!(event.target as Element).closest?.('[data-runs]'))
        Object.defineProperty(event, 'timeStamp', { value: event.timeStamp - tapAge })
    },
    true,
  )
}

/** Opens a further tablet, with storage of its own. */
export async function newTablet(browser: Browser) {
  const page = await browser.newPage(tablet)
  await page.addInitScript(ageTaps)
  page.on('pageerror', (error) => pageErrors.push(error.stack || String(error)))
  return page
}

/** Of this test file. To start one takes a second of the processor's time. */
let browser: Promise<Browser> | undefined
let openBuilds = 0

const launchBrowser = () =>
  chromium.launch({
    executablePath: chromiumPath(),
    // Only the 3D view is drawn by an emulated graphics card: for all the rest that takes thrice the time.
    args: ['--disable-gpu', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
  })

export async function closeBrowser() {
  await (await browser)?.close()
  browser = undefined
}

/** Serves a build at this address, and opens it in a browser that has `stored` from an earlier visit. */
async function openBuild(outDir: string, host: string, query: string, stored: object) {
  const server = await preview({ configFile: false, build: { outDir }, preview: { host, port: 0 } })
  const [url] = [...server.resolvedUrls!.local, ...server.resolvedUrls!.network]
  openBuilds++
  const page = await newTablet(await (browser ??= launchBrowser()))
  await page.addInitScript((items) => {
    if (location.protocol === 'about:') return // a blank page has no storage
    for (const [name, value] of Object.entries(items)) localStorage[name] ??= value
  }, stored)
  await page.goto(url + query)

  return {
    page,
    url,
    async close() {
      const own = page.context()
      // The last one takes the further tablets along.
      const left = --openBuilds ? [own] : own.browser()!.contexts()
      await Promise.all(left.map((context) => context.close()))
      await server.close()
    },
  }
}

/** A box at an address of its own, faster than a real one. */
export const openBox = async (options: Partial<BoxOptions> = {}) =>
  startBox({ pace: 10, address: options.address ?? (await freeAddress()), ...options })

/** The built page with a box of its own. */
export async function openStart(options: Partial<BoxOptions> = {}) {
  const folder = await built()
  const box = await openBox(options)
  const { address } = box.options
  const open = await openBuild(folder, address, '', {
    lang: 'en',
    prveInputControlBoxIp: address, // the address that was typed last is offered again
  })

  return {
    ...open,
    box,
    async close() {
      await open.close()
      box.stop()
    },
  }
}

/** Opens the page, connected to its box. `prepare` is the time to open a program: a page that finds none makes its own. */
export async function openPage(options: Partial<BoxOptions> = {}, prepare?: (box: Box) => unknown) {
  const open = await openStart(options)
  await prepare?.(open.box)
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(open.page)
  return open
}

export const untilConnected = (page: Page) =>
  page.getByRole('button', { name: 'STOP', exact: true, disabled: false }).waitFor()

/** Where the page finds its box: a cable may lead there, from an address of its own. */
export const addressOfLink = (page: Page) =>
  page.evaluate((): string => localStorage.prveInputControlBoxIp)

/** Taps keys of the open keyboard, each named by what it types or does. */
export async function tapKeys(page: Page, ...keys: string[]) {
  for (const key of keys) {
    await page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()
  }
}

/** Taps a field, types on its keyboard and confirms. */
export async function enterInto(field: Locator, keys: string | number) {
  await field.tap()
  await tapKeys(field.page(), ...String(keys), 'confirm')
}

/** A part of the application on a page of its own: a folder of `test/parts`. */
export const openPart = async (part: string, { host = '127.0.0.1', query = '' } = {}) =>
  openBuild(await built(part), host, query, {})
