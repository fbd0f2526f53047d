/*
 * Builds a Move of 300 waypoints with a picture each, and times the opening of the first nine on
 * both sides of the program screen. The median of a side is taken first, then the larger of the
 * two.
 */
import { openPage } from '@test/helpers/browser'
import { programScreen, SIDES, type Side } from '@test/helpers/program'
import { main, node, point, to } from '../../box/examples/build'
import { median } from '../median'

const WAYPOINTS = 300
const OPENINGS = 9

/** From the tap on a row to its form with the picture: the worse of a tree and a document. */
export default async function waypoint() {
  const value = Math.max(await measure('tree'), await measure('document'))
  return [{ name: 'waypoint-open', value, unit: 'ms' }]
}

async function measure(side: Side) {
  const opened = await openPage(SIDES[side])
  const screen = programScreen(opened)
  await screen.open()
  // The screen's own picture serves as the image, embedded as a data URL so that no request for it
  // adds to the time.
  const picture = await opened.page.screenshot({ type: 'jpeg', quality: 30 })
  const imgSrc = `data:image/jpeg;base64,${picture.toString('base64')}`
  const waypoints = Array.from({ length: WAYPOINTS }, (_, count) =>
    to({ ...point(`Place_${count}`, 0.45, count / 1000, 0.4), imgSrc }),
  )
  await screen.load('many', main(node('Move', {}, ...waypoints)))

  const times: number[] = []
  for (let count = 0; count < OPENINGS; count++) {
    const name = `Place_${count}`
    times.push(await screen.row(name).locator('.title').evaluate(untilPictured, name))
  }
  await opened.close()
  return median(times)
}

/** Runs in the page. */
async function untilPictured(title: HTMLElement, name: string) {
  // Keeps the work of the previous opening out of this one's time.
  await new Promise((rested) => setTimeout(rested, 300))
  const tapped = performance.now()
  title.click()
  // The form of the previous row may still be shown, so the name has to match too. A width of zero
  // means that the picture has not been loaded yet.
  while (
    document.querySelector('.node-form [role=combobox]')?.textContent?.trim() !== name ||
    !document.querySelector<HTMLImageElement>('.node-form img')?.naturalWidth
  )
    await new Promise(requestAnimationFrame)
  await new Promise((drawn) => setTimeout(drawn))
  return performance.now() - tapped
}
