import type { Page } from 'playwright-core'
import type { Box, BoxOptions } from '../../box/box'
import { MOBILE_BOX } from '../../box/subjects/mobile-base'
import { openPage } from './browser'
import { openInstallationPage } from './installation'

/** The built page, connected to a box with a mobile base. */
export const openBasePage = (options: Partial<BoxOptions> = {}) =>
  openPage({ ...MOBILE_BOX, ...options })

/** Opens the base's page anew, linked, and gives it once its monitor has drawn the map. */
export async function openMonitor(open: { page: Page; box: Box }) {
  open.box.base.link()
  open.box.base.feed(60_000) // until the page feeds it
  const area = await openInstallationPage(open, 'Vuroagv')
  await area.getByRole('tab', { name: 'Monitor' }).tap()
  await area.locator('.cloud').waitFor({ state: 'attached' })
  return area
}
