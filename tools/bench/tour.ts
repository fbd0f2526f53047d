/*
 * Walks through the screens, installation pages and settings panels again and again, and compares
 * the page before and after. The first tour comes before any figure, so that code loaded on first
 * visits is not taken for lasting work. The busy share is read after it, and the heap after the
 * second and the last tour.
 */
import { needsAdmin, panels } from '@/screens/settings/panels'
import { openPage } from '@test/helpers/browser'
import { openInstallationPage, openSection } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'
import { openPanel, setAdminPassword, unlockPanel } from '@test/helpers/settings'
import { busyShare, heapWithoutCode } from '../metrics'

const TOURS = 10
const SCREENS = ['/program', '/move', '/io', '/logCenter', '/app']
const STAY = 150 // ms on each

type Open = Awaited<ReturnType<typeof openPage>>

/** What visits leave behind: work that goes on under the home screen, and memory. */
export default async function tour() {
  const open = await openPage({ pace: 1 })
  const session = await open.page.context().newCDPSession(open.page)
  await powerUp(open.box)
  setAdminPassword(open.box, 'a')

  await visitAll(open)
  // Gives work that is merely finishing time to end, so the share shows what goes on.
  await open.page.waitForTimeout(5000)
  const share = await busyShare(session, 20_000)
  await visitAll(open)
  const early = await heapWithoutCode(session)
  // Two tours are done by now; eight more make ten.
  for (let done = 2; done < TOURS; done++) await visitAll(open)
  const late = await heapWithoutCode(session)
  await open.close()

  return [
    { name: 'home-share', value: share, unit: '%' },
    { name: 'tour-growth', value: 100 * (late / early - 1), unit: '%' },
  ]
}

/**
 * Ends on the dashboard, so that the figures are always taken on the same screen.
 */
async function visitAll(open: Open) {
  const { page } = open
  const stay = () => page.waitForTimeout(STAY)
  async function goTo(path: string) {
    await page.evaluate((path) => (location.hash = path), path)
    await page.waitForTimeout(1000)
    if (!page.url().endsWith(path)) throw new Error(`${path} has not opened`)
  }

  for (const path of SCREENS) await goTo(path)
  for (const section of ['General', 'Safety', 'Fieldbus']) {
    await openSection(open, section)
    await stay()
    const tiles = page.locator('[data-page]')
    // The keys are read as plain strings beforehand, because opening a page may take the tiles
    // away.
    for (const key of await tiles.evaluateAll((all) => all.map(({ dataset }) => dataset.page!))) {
      await openInstallationPage(open, key)
      await stay()
    }
  }
  await openSection(open, 'General')
  for (const panel of panels) {
    await openPanel(page, panel.value)
    if (needsAdmin(panel)) await unlockPanel(page, 'a')
    await stay()
  }
  await goTo('/dashboard')
}
