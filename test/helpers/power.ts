import { setTimeout as wait } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import type { Box } from '../../box/box'

/** Powers the box's arm on and releases its brakes, past the page. */
export async function powerUp({ arm: { power } }: Box) {
  power.on()
  while (power.mode !== 'Running' && power.start()) await wait(20)
  while (power.mode === 'BrakeReleasing') await wait(5)
}

/**
 * The same by touch, on the home screen. On a busy machine the box may seem silent: then the page says that an order got no
 * answer, and the operator taps again.
 */
export async function powerUpByTouch(page: Page) {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const next = button(/^(Power on|Continue|Startup)$/).and(page.locator(':enabled'))
  const running = page.getByRole('banner').getByText('Running')
  await button('Power on').waitFor()
  while (!(await running.isVisible())) {
    const order = await next.elementHandle({ timeout: 1000 }).catch(() => null)
    await order?.tap({ timeout: 1000 }).catch(() => {}) // it has just gone
    await order?.waitForElementState('disabled', { timeout: 3000 }).catch(() => {})
  }
}
