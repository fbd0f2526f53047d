import type { Page } from 'playwright-core'
import { openStart } from '@test/helpers/browser'
import { median } from '../median'
import { freeAddress } from '@test/helpers/address'

const VISITS = 5

/** A first visit until the home screen can be used. */
export default async function page() {
  const visits: Awaited<ReturnType<typeof firstVisit>>[] = []
  for (let visit = 1; visit <= VISITS; visit++) visits.push(await firstVisit(await freeAddress()))

  return [
    { name: 'page-ready', value: median(visits.map(({ pageReady }) => pageReady)), unit: 'ms' },
    { name: 'home-ready', value: median(visits.map(({ homeReady }) => homeReady)), unit: 'ms' },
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
