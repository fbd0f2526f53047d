import type { Locator } from 'playwright-core'
import { pause } from '@/shared/waiting/pause'
import { openPage } from '@test/helpers/browser'
import { enableSensor } from '@test/helpers/force-sensor'
import { openInstallationPage } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'

const TRIALS = 5

/** The longest time that an arm still moved after its operator had stopped a measuring run. */
export default async function measuringStop() {
  const open = await openPage({ pace: 1 })
  const { page, box } = open
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
  enableSensor(box)
  await powerUp(box)

  async function tap(...names: string[]) {
    for (const name of names) await button(name).tap()
  }
  async function openWizard(name: string) {
    await openInstallationPage(open, 'Payload')
    await tap('Measure')
    await page.getByRole('radio', { name }).tap()
    await tap('Confirm')
  }
  async function untilSteadyIs(isSteady: boolean) {
    while (box.arm.motion.isSteady !== isSteady) await pause(1)
    return Date.now()
  }
  /** From the moment of the tap by the page's own clock: a busy machine is slow to pass it on. */
  async function delayOf(stop: Locator) {
    await pause(700) // until the arm has its speed
    const tapping = stop.evaluate((element: HTMLElement) => [Date.now(), element.click()] as const)
    const [[moment], standstill] = await Promise.all([tapping, untilSteadyIs(true)])
    return standstill - moment
  }

  const delays: number[] = []
  await openWizard('Force Sensor')
  for (let trial = 0; trial < TRIALS; trial++) {
    await tap('Auto Measurement', 'Confirm')
    await untilSteadyIs(false)
    delays.push(await delayOf(button('Stop measuring')))
  }
  await openWizard('Current Loop')
  await tap('Start')
  for (let trial = 0; trial < TRIALS; trial++) {
    await tap('Run and calculate', 'Still continuing', 'Stop measuring')
    await untilSteadyIs(false)
    delays.push(await delayOf(button('Stop')))
    await tap('Confirm')
  }
  await open.close()
  return [{ name: 'measuring-stop-delay', value: Math.max(...delays), unit: 'ms' }]
}
