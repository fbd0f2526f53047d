/*
 * Opens the app inside a host page and checks that a stop asked for while links are broken still
 * takes effect. Both tests go through one opener, which powers the arm and waits for Running in
 * the banner, so that the losses that follow hit a live connection. Links are then cut and opened
 * from the side of the box, and the outcome is read from the arm and the program.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { callsOf, openInHost } from '@test/helpers/host'
import { powerUp } from '@test/helpers/power'

const buttonOf = (page: Page) => (name: string) =>
  page.getByRole('button', { name, exact: true }).last()

/**
 * Returns only when the page itself shows Running, not just the arm, so a test may cut links at
 * once.
 */
async function openRunning(...how: Parameters<typeof openInHost>) {
  const open = await openInHost(...how)
  await powerUp(open.box)
  await open.page.getByRole('banner').getByText('Running').waitFor()
  return open
}

/** The host says nothing of a link to the controller that is lost. */
const hideLosses = (page: Page) =>
  page.evaluate(() => {
    // The bridge function is swapped inside the loaded page: the original is kept in take and
    // still gets each message but those that report the lost link. A reload would undo this.
    const host = vuroJsBridge!
    const take = host.nativeToWebRpcBridge!
    host.nativeToWebRpcBridge = (text) =>
      text.includes('"sdkConnectState":false') ? undefined : take(text)
  })

test.each(['each second', 'changes'] as const)(
  'a link that the host has lost and opened again unseen takes a STOP, and comes back: %s',
  async (reports) => {
    const { page, box, close } = await openRunning({}, { reports })
    const [button, banner] = [buttonOf(page), page.getByRole('banner')]
    await hideLosses(page)
    const lose = () => {
      box.cut('sdk')
      return box.open('sdk')
    }
    await lose()
    await button('STOP').tap()
    await expect.poll(() => box.arm.power.mode, { timeout: 5000 }).toBe('PowerOff')

    // With the login refused the page cannot quietly come back after this second loss, so
    // NoController must show. Mending the calls then lets it connect, with the power still off
    // from the STOP.
    box.faults.calls.login = { refuse: { code: 500, success: false, message: 'Not yet' } }
    await lose()
    await banner.getByText('NoController').waitFor()
    box.faults.mendCalls()
    await banner.getByText('PowerOff').waitFor()
    await close()
  },
)

test.each(['Stop', 'STOP'])(
  'a %s in a gap is not forgotten by who leaves for the host and comes back',
  async (name) => {
    const { page, box, close } = await openRunning({ htmlSource: 'quiven' })
    const button = buttonOf(page)
    box.program.start('while true do sleep(0.1) end')
    await button('Pause').waitFor()
    // With both links cut the stop has no way to the robot and can only be remembered, even
    // through the reload below.
    for (const link of ['sdk', 'socket'] as const) box.cut(link)
    await button(name).tap()
    await button('Close').tap() // "The stop has not reached the robot"
    await button('Cancel').tap() // "reconnecting ..."
    await expect.poll(() => callsOf(page)).toContain('finishCurrentActivity')
    await page.reload()
    for (const link of ['sdk', 'socket'] as const) await box.open(link)
    await expect.poll(() => box.program.state, { timeout: 10_000 }).toBe('Stopped')
    // STOP also takes the power; Stop ends just the program and leaves the arm Running.
    await expect.poll(() => box.arm.power.mode).toBe(name === 'STOP' ? 'PowerOff' : 'Running')
    await close()
  },
)
