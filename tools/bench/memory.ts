/*
 * Reads the heap two minutes after opening and again eight minutes later, and reports the growth
 * in percent.
 */
import { openPage } from '@test/helpers/browser'
import { heap } from '../metrics'

const MINUTE = 60_000

export const mostlyWaits = true

/** Whether the home screen's memory grows while the arm reports. */
export default async function memory() {
  const { page, close } = await openPage({ pace: 1 })
  const session = await page.context().newCDPSession(page)
  await page.waitForTimeout(2 * MINUTE)
  const early = await heap(session)
  await page.waitForTimeout(8 * MINUTE)
  const late = await heap(session)
  await close()
  // A heap of 50 that becomes 55 gives 10; one that shrinks gives a negative figure.
  return [{ name: 'memory-growth', value: 100 * (late / early - 1), unit: '%' }]
}
