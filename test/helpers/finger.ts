import type { Locator, Page } from 'playwright-core'
import { pause } from '@/shared/waiting/pause'
import type { Motion } from '../../box/controller/arm-motion'

const PATIENCE = 3000 // ms until a button that has moved nothing is pressed again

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

  const buttonOf = (name: string | Locator) =>
    typeof name === 'string'
      ? page.getByRole('main').getByRole('button', { name, exact: true })
      : name

  const finger = {
    async press(name: string | Locator) {
      const button = buttonOf(name)
      await button.tap({ trial: true }) // it is enabled, rests, and nothing covers it
      const { x, y, width, height } = (await button.boundingBox())!
      await send('touchStart', { x: x + width / 2, y: y + height / 2 })
    },
    /** `pressAt`, `moveTo` and `lift` give the moment at which they happened. */
    pressAt: (x: number, y: number) => send('touchStart', { x, y }),
    moveTo: (x: number, y: number) => send('touchMove', { x, y }),
    lift: async () => (isDown ? send('touchEnd') : Date.now()),

    /**
     * Holds a button that moves the arm until something has come about. While the page doesn't know where to, the
     * button is off and a press is lost; a page that is busy for half a second lets the arm stand. Then the operator
     * presses again.
     */
    async holdUntil(
      name: string | Locator,
      motion: Motion,
      isDone: () => boolean | Promise<boolean>,
    ) {
      while (!(await isDone())) {
        await pause(20)
        if (await buttonOf(name).evaluate((button) => button.matches('.off'))) continue
        const before = motion.joints
        await finger.press(name)
        const end = Date.now() + PATIENCE
        while (motion.joints === before && Date.now() < end && !(await isDone())) await pause(20)
        await motion.ended
        await finger.lift()
      }
    },
  }
  return finger
}
export type Finger = Awaited<ReturnType<typeof fingerOn>>

/**
 * Two taps in one place, 200 ms apart for the page. `between` may wait until the first has had its effect. The second
 * can lie some px to the right.
 */
export async function doubleTap(target: Locator, between?: () => Promise<unknown>, aside = 0) {
  const page = target.page()
  await target.scrollIntoViewIfNeeded() // a trial would press a key
  const { x, y, width, height } = (await target.boundingBox())!
  const place = { x: x + width / 2, y: y + height / 2 }
  const touch = await page.context().newCDPSession(page)
  const setAge = (age: number) => page.evaluate((age) => (tapAge = age), age)
  const start = Date.now() / 1000
  const send = (type: 'touchStart' | 'touchEnd', after: number) =>
    touch.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchStart' ? [place] : [],
      timestamp: start + after,
    })

  await setAge(0)
  await send('touchStart', 0)
  await send('touchEnd', 0.05)
  await between?.()
  place.x += aside
  await send('touchStart', 0.25)
  await send('touchEnd', 0.3)
  await setAge(1000)
  await page.waitForTimeout(500) // what is tapped next is no third one
}
