import { execFileSync } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build, preview } from 'vite'
import { startBox, type BoxOptions } from '../box/box'

const chromiumPath = () =>
  process.env.CHROMIUM ?? execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim()

/** At the design's size, with a finger for a pointer. */
export const tablet = { viewport: { width: 1280, height: 800 }, hasTouch: true }

/** A browser and what it has stored from an earlier visit. */
export async function openBrowser(address: string, stored: Record<string, string> = {}) {
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
  })
  const page: Page = await browser.newPage(tablet)
  await page.addInitScript((items) => {
    for (const [name, value] of Object.entries(items)) localStorage[name] ??= value
  }, stored)
  await page.goto(address)
  return { page, close: () => browser.close() }
}

/**
 * The built page with a box of its own. Each test file has its own loopback address, so that files can run side by
 * side.
 */
export async function openStart(options: Partial<BoxOptions> & { address: string }) {
  const box = await startBox({ pace: 10, ...options })
  const server = await preview({ preview: { host: options.address, port: 0 } })
  const [url] = [...server.resolvedUrls!.local, ...server.resolvedUrls!.network]
  const { page, close } = await openBrowser(url, {
    lang: 'en',
    prveInputControlBoxIp: options.address, // the address that was typed last is offered again
  })

  return {
    box,
    page,
    url,
    async close() {
      await close()
      await server.close()
      box.stop()
    },
  }
}

/** The same, connected to its box. */
export async function openPage(options: Parameters<typeof openStart>[0]) {
  const open = await openStart(options)
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(open.page)
  return open
}

export const untilConnected = (page: Page) =>
  page.getByRole('button', { name: 'STOP', disabled: false }).waitFor()

/** Taps keys of the open keyboard, each named by what it types or does. */
export async function tapKeys(page: Page, ...keys: string[]) {
  for (const key of keys) {
    await page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()
  }
}

/** A part of the application on a page of its own, built from a folder of tests. */
export async function openPart(root: string, { host = '127.0.0.1', query = '' } = {}) {
  const outDir = await mkdtemp(path.join(tmpdir(), 'part-'))
  const config = {
    root,
    configFile: 'vite.config.ts',
    logLevel: 'warn' as const,
    build: { outDir, emptyOutDir: true },
    preview: { host, port: 0 },
  }
  await build(config)
  const server = await preview(config)
  const [url] = [...server.resolvedUrls!.local, ...server.resolvedUrls!.network]
  const { page, close } = await openBrowser(url + query)

  return {
    page,
    async close() {
      await close()
      await server.close()
      await rm(outDir, { recursive: true })
    },
  }
}
