/*
 * Opens the keyboard of a text field 15 times and gives the median time in ms. The clock runs
 * inside the page, so the way between test and browser is not counted.
 */
import { openPart } from '@test/helpers/browser'
import { median } from '../median'

const TIMES = 15

/** From the tap on a text field until its keyboard, the largest one, is drawn. */
export default async function keyboardOpen() {
  const { page, close } = await openPart('kit')
  const field = page.locator('[data-field=name]')
  await field.waitFor()
  const times: number[] = []
  for (let turn = 0; turn < TIMES; turn++) {
    times.push(
      await field.evaluate(async (element: HTMLElement) => {
        // Starts each turn at a frame, so that the wait for the next one is alike in all turns.
        await new Promise(requestAnimationFrame)
        const start = performance.now()
        element.click()
        await new Promise(requestAnimationFrame)
        // The first callback runs before its frame is painted; the second tells that this frame is
        // over.
        await new Promise(requestAnimationFrame)
        const time = performance.now() - start
        if (!document.querySelector('.keyboard')) throw new Error('no keyboard opened')
        element.click()
        return time
      }),
    )
  }
  await close()
  return [{ name: 'keyboard-open', value: median(times), unit: 'ms' }]
}
