import { execFileSync } from 'node:child_process'
import { chromium, type Page } from 'playwright-core'
import { preview } from 'vite'
import { startBox, type BoxOptions } from '../box/box'

const chromiumPath = () =>
  process.env.CHROMIUM ?? execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim()

/**
 * A browser at the design's size, a finger for a pointer, and the built page with a box of its own. Each test
 * file has its own loopback address, so that files can run side by side.
 */
export async function openPage(options: Partial<BoxOptions> & { address: string }) {
  const box = await startBox(options)
  const server = await preview({ preview: { port: 0 } })
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
  })
  const page: Page = await browser.newPage({
    viewport: { width: 1280, height: 800 },
    hasTouch: true,
  })
  await page.goto(`${server.resolvedUrls!.local[0]}?box=${options.address}`)

  return {
    box,
    page,
    async close() {
      await browser.close()
      await server.close()
      box.stop()
    },
  }
}
