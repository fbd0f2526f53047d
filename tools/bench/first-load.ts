import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { newTablet, openStart } from '@test/helpers/browser'

/**
 * Script and style that a first visit needs until the home screen can be used. What is fetched
 * ahead in idle time is held back meanwhile, and counted by itself.
 */
export default async function firstLoad() {
  const english = await visit('en', 'Connect')
  const chinese = await visit('zh_CN', '连接')
  return [
    { name: 'first-load', value: english.needed, unit: 'kB' },
    { name: 'first-load-zh', value: chinese.needed, unit: 'kB' },
    { name: 'fetched-ahead', value: english.ahead, unit: 'kB' },
    { name: 'fetched-ahead-zh', value: chinese.ahead, unit: 'kB' },
  ]
}

async function visit(lang: string, connect: string) {
  const { page: first, url, box, close } = await openStart()
  const page = await newTablet(first.context().browser()!)
  await first.close()
  box.settings.set({ lang }) // a browser takes its language from the box
  await page.addInitScript(`
    Object.assign(localStorage, ${JSON.stringify({ lang, prveInputControlBoxIp: box.options.address })})
    window.requestIdleCallback = (work) => { window.idleWork ??= work }`)
  await page.goto(url)
  await page.getByRole('dialog').getByRole('button', { name: connect, exact: true }).tap()
  const stop = await page.getByRole('button', { name: 'STOP' }).elementHandle()
  // By the page's own clock: this process may hear of it much later.
  const time = await page.waitForFunction(
    (button) => button?.ariaDisabled === 'false' && performance.now(),
    stop,
  )
  const needed = await sizeOf(page, 0, Number(await time.jsonValue()))

  await page.waitForTimeout(5000) // the 3D view comes meanwhile
  const idle = await page.evaluate(() => performance.now())
  await page.evaluate('idleWork()')
  const ahead = await sizeOf(page, idle, Infinity)
  await close()
  return { needed, ahead }
}

/** kB of the files that arrived in that time, as a server would send them. */
async function sizeOf(page: Page, from: number, until: number) {
  const arrivals = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).map(
      ({ name, responseEnd }) => ({ name, responseEnd }),
    ),
  )
  let size = 0
  for (const { name, responseEnd } of arrivals) {
    if (!/\.(js|css)$/.test(name) || responseEnd < from || responseEnd > until) continue
    size += gzipSync(new Uint8Array(await (await fetch(name)).arrayBuffer())).length
  }
  return size / 1000
}
