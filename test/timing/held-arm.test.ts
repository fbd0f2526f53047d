import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import {
  box,
  finger,
  isMoving,
  open,
  said,
  untilItStands,
  useMoveScreen,
} from '@test/helpers/move-screen'

useMoveScreen()

/**
 * A page that gets no processor for 200 ms is late with its sign of life, and the box rightly lets the arm stand.
 * Then there is nothing to stop yet: the operator presses again.
 */
async function holdMoving(name: string) {
  do {
    await finger.lift()
    await expect.poll(() => !said.includes('speedJoint') || said.includes('STOP')).toBe(true)
    await untilItStands()
    said.length = 0
    await finger.press(name)
    await expect.poll(() => said.includes('go on')).toBe(true)
  } while (!isMoving())
}

// Touches are timed where they arrive, in the page: a browser without a graphics card may take half a second to
// pass a touch on, or to load a screen.

async function touch(event: 'pointerup' | 'pointerleave', act: () => Promise<unknown>) {
  const heard = await open.page.evaluateHandle(
    (event) => ({
      at: new Promise<number>((tell) =>
        addEventListener(event, () => tell(Date.now()), { capture: true, once: true }),
      ),
    }),
    event,
  )
  await act()
  return heard.evaluate(({ at }) => at)
}
const pageHides = () =>
  open.page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    setTimeout(() => delete (document as { hidden?: boolean }).hidden)
    document.dispatchEvent(new Event('visibilitychange'))
    return Date.now()
  })
const screenChanges = () =>
  open.page.evaluate(async () => {
    await caller.goTo('I/O')
    return Date.now()
  })
const linkBreaks = async () => {
  box.cut('socket')
  return Date.now()
}

test.each([
  ['the finger is lifted', () => touch('pointerup', finger.lift)],
  ['the finger leaves the button', () => touch('pointerleave', () => finger.moveTo(400, 400))],
  ['the page is hidden', pageHides],
  ['another screen is opened', screenChanges],
  ['the link breaks', linkBreaks],
])('the arm stands at once when %s', async (_what, happens) => {
  await holdMoving('Joint1+')

  const [end, standstill] = await Promise.all([happens(), untilItStands()])
  expect(standstill - end).toBeLessThan(550)
  await wait(700) // nothing moves it again
  expect(isMoving()).toBe(false)
  const orders = () => said.filter((line) => line !== 'go on')
  await expect
    .poll(orders)
    .toEqual(happens === linkBreaks ? ['speedJoint'] : ['speedJoint', 'STOP'])
})

test('the arm stands soon after its page was closed', async () => {
  await holdMoving('Joint1-')
  const end = Date.now()
  const [standstill] = await Promise.all([untilItStands(), open.page.close()])
  expect(standstill - end).toBeLessThan(550)
})
