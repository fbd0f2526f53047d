import { pause } from '@/shared/waiting/pause'
import { newTablet, untilConnected } from '@test/helpers/browser'
import { openBasePage, openMonitor } from '@test/helpers/mobile-base'

// Side by side, each with a box of its own: getting to top speed takes longer than all the rest.
const LANES = 5
const TRIALS = 5
const TOP_SPEED = 1.5 // m/s

/** The longest time that the base still moved after its key was let go, or its page was gone in another way. */
export default async function baseStopDelay() {
  const delays = (
    await Promise.all(Array.from({ length: LANES }, (_, lane) => delaysIn(lane)))
  ).flat()
  return [{ name: 'base-stop-delay', value: Math.max(...delays), unit: 'ms' }]
}

async function delaysIn(lane: number) {
  const open = await openBasePage()
  const { box, url } = open
  const browser = open.page.context().browser()!

  async function driveAtTopSpeed() {
    const area = await openMonitor(open)
    await area.getByRole('button', { name: 'Move' }).tap()
    await area.getByRole('radio').last().tap()
    box.vehicle.pose = box.vehicle.truePose = { x: 0, y: 8, yaw: 0 }
    await area.getByRole('button', { name: 'Drive forward', disabled: false }).hover()
    await open.page.mouse.down()
    while (box.vehicle.speeds.v < TOP_SPEED) await pause(5)
  }
  async function untilItStands() {
    while (!box.vehicle.isStanding) await pause(1)
    if (box.vehicle.isBlocked) throw new Error('Only a wall has stopped the base')
    return Date.now()
  }
  async function joinAgain() {
    const page = (open.page = await newTablet(browser))
    await page.addInitScript(
      (ip) => Object.assign(localStorage, { lang: 'en', prveInputControlBoxIp: ip }),
      box.options.address,
    )
    await page.goto(url)
    await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
    await untilConnected(page)
  }

  const ends = [
    () => open.page.mouse.up(),
    () =>
      open.page.evaluate(() =>
        document.querySelector<HTMLElement>('.installation header button')!.click(),
      ),
    () => box.cut('base'),
    () => open.page.close(),
  ]
  const delays: number[] = []
  for (let trial = 0; trial < TRIALS; trial++) {
    for (const end of ends) {
      await driveAtTopSpeed()
      await pause(60 * trial + 12 * lane) // at any time between two orders
      const moment = Date.now()
      const [standstill] = await Promise.all([untilItStands(), end()])
      delays.push(standstill - moment)

      if (open.page.isClosed()) await joinAgain()
      await open.page.mouse.up()
      await box.open('base')
    }
  }
  await open.close()
  return delays
}
