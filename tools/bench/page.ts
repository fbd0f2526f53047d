import type { Page } from 'playwright-core'
import { openPage, openStart } from '@test/helpers/browser'
import { median } from '../median'
import { heap } from '../metrics'
import { freeAddress } from '@test/helpers/address'

const VISITS = 5
const MINUTE = 60_000

/** A first visit until the home screen can be used, and whether its memory grows while the arm reports. */
export default async function page() {
  const visits: Awaited<ReturnType<typeof firstVisit>>[] = []
  for (let visit = 1; visit <= VISITS; visit++) visits.push(await firstVisit(await freeAddress()))

  const { page, close } = await openPage({ pace: 1 })
  const session = await page.context().newCDPSession(page)
  await page.waitForTimeout(2 * MINUTE)
  const early = await heap(session)
  await page.waitForTimeout(8 * MINUTE)
  const late = await heap(session)
  await close()

  return [
    { name: 'page-ready', value: median(visits.map(({ pageReady }) => pageReady)), unit: 'ms' },
    { name: 'home-ready', value: median(visits.map(({ homeReady }) => homeReady)), unit: 'ms' },
    { name: 'memory-growth', value: 100 * (late / early - 1), unit: '%' },
  ]
}

/** `pageReady` counts from the start of the navigation, `homeReady` from the tap that connects. */
async function firstVisit(address: string) {
  const { page, close } = await openStart({ address })
  const connect = page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true })
  await connect.waitFor()
  const pageReady = await page.evaluate(() => performance.now())

  const connecting = connectedAt(page)
  const tapped = await page.evaluate(() => performance.now())
  await connect.tap()
  const connected = await connecting
  await close()
  return { pageReady, homeReady: connected - tapped }
}

/** By the page's own clock: this process may hear of it much later. */
async function connectedAt(page: Page) {
  const stop = await page.getByRole('button', { name: 'STOP' }).elementHandle()
  const time = await page.waitForFunction(
    (button) => button?.ariaDisabled === 'false' && performance.now(),
    stop,
  )
  return Number(await time.jsonValue())
}
