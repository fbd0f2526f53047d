import type { Page } from 'playwright-core'
import type { Box } from '../../box/box'

/** Waits for what the page's store shall say. */
export const until = (page: Page, isTrue: () => unknown) =>
  page.waitForFunction(isTrue, undefined, { polling: 20, timeout: 15_000 })

export const connect = (page: Page, ip: string) =>
  page.evaluate(async (ip) => {
    const info = await links.getTargetIpInfo(ip)
    links.dispatch('ipConnect/cacheConnect', true)
    return links.bothConnect(info)
  }, ip)

export async function powerUp(page: Page) {
  await page.evaluate(() => links.getRobotProxy().getRobotManage().poweron())
  await until(page, () => links.state.data.robotStatusNow === 'Idle')
  await page.evaluate(() => links.releaseBrakes())
  await until(page, () => links.state.data.robotStatusNow === 'Running')
}

/** Sends the arm on a way that lasts longer than anybody looks at it. */
export async function move(page: Page, box: Box) {
  if (box.arm.power.mode !== 'Running') await powerUp(page)
  const [joint] = box.arm.joints
  void box.arm.moveJoint([joint > 0 ? -3 : 3, 0, 0, 0, 0, 0], 1, 0.02 / box.options.pace)
}
