import type { Locator, Page } from 'playwright-core'

/** A finger that can stay where it is: the browser's own taps are over at once. */
export async function fingerOn(page: Page) {
  const touch = await page.context().newCDPSession(page)
  let isDown = false

  async function send(
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    at?: { x: number; y: number },
  ) {
    isDown = type !== 'touchEnd'
    const timestamp = Date.now()
    await touch.send('Input.dispatchTouchEvent', { type, touchPoints: at ? [at] : [] })
    return timestamp
  }

  return {
    async press(name: string | Locator) {
      const button =
        typeof name === 'string'
          ? page.getByRole('main').getByRole('button', { name, exact: true })
          : name
      await button.and(page.locator(':enabled')).waitFor()
      const { x, y, width, height } = (await button.boundingBox())!
      await send('touchStart', { x: x + width / 2, y: y + height / 2 })
    },
    /** These give the moment. */
    pressAt: (x: number, y: number) => send('touchStart', { x, y }),
    moveTo: (x: number, y: number) => send('touchMove', { x, y }),
    lift: async () => (isDown ? send('touchEnd') : Date.now()),
  }
}
export type Finger = Awaited<ReturnType<typeof fingerOn>>

/** A click at a moment of the page's clock, in ms: whether two are a double tap is not up to the machine's speed. */
export const clickAt = (target: Locator, moment: number) =>
  target.evaluate((node, value) => {
    const click = new MouseEvent('click', { bubbles: true })
    Object.defineProperty(click, 'timeStamp', { value })
    node.dispatchEvent(click)
  }, moment)
