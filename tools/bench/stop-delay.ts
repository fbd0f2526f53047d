import type { Browser, Page } from 'playwright-core'
import { startBox } from '../../box/box'
import { pause } from '@/shared/waiting/pause'
import { openPart } from '@test/helpers/browser'
import { connect, powerUp, until } from '@test/helpers/links'
import { freeAddress } from '@test/helpers/address'
import { fillWithShapes } from '@test/helpers/safety-shapes'

// Side by side, each with a box of its own: connecting anew takes longer than all the rest.
const LANES = 10
const TRIALS = 10

/** The longest time that an arm still moved after its button was let go, or its page was gone in another way. */
export default async function stopDelay() {
  const { page, close } = await openPart('link', { host: await freeAddress() })
  const browser = page.context().browser()!
  const lanes = Array.from({ length: LANES }, (_, lane) => worstIn(lane, browser, page.url()))
  const worst = Math.max(...(await Promise.all(lanes)))
  await close()
  return [{ name: 'stop-delay', value: worst, unit: 'ms' }]
}

async function worstIn(lane: number, browser: Browser, url: string) {
  const address = await freeAddress()
  const box = await startBox({ address })
  fillWithShapes(box)
  let page!: Page

  async function join() {
    page = await browser.newPage()
    await page.goto(url)
    await until(page, () => globalThis.links)
    await connect(page, address)
  }
  async function untilItStands() {
    while (!box.arm.motion.isSteady) await pause(1)
    return Date.now()
  }

  /** A busy machine may miss the moment: then the button is pressed again. */
  async function swing() {
    await page.getByText('Swing').hover()
    while (box.arm.motion.isSteady) {
      await page.mouse.up()
      await page.mouse.down()
      for (let wait = 0; wait < 200 && box.arm.motion.isSteady; wait++) await pause(10)
    }
  }

  /** All give the moment at which the press ends: a busy machine is slow to pass it on to the page. */
  const ends = [
    () =>
      page.evaluate(() => {
        dispatchEvent(new PointerEvent('pointerup', { pointerId: 1 }))
        return Date.now()
      }),
    () =>
      page.evaluate(() => {
        Object.defineProperty(document, 'hidden', { value: true, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
        delete (document as { hidden?: boolean }).hidden
        return Date.now()
      }),
    async () => {
      box.cut('socket')
      return Date.now()
    },
    async () => {
      const now = Date.now()
      await page.close()
      return now
    },
  ]

  await join()
  await powerUp(page)
  let worst = 0
  for (let trial = 0; trial < TRIALS; trial++) {
    for (const end of ends) {
      await until(page, () => links.state.ipConnect.bothWsRes)
      await swing()
      await pause(30 * trial + 3 * lane) // at any time between two signs of life

      const [moment, standstill] = await Promise.all([end(), untilItStands()])
      worst = Math.max(worst, standstill - moment)

      if (page.isClosed()) await join()
      await page.mouse.up()
      if (box.isOpen('socket')) continue
      await until(page, () => !links.state.ipConnect.bothWsRes)
      await box.open('socket')
    }
  }
  box.stop()
  return worst
}
