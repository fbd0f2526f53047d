import { openPage } from '@test/helpers/browser'
import { enableSensor } from '@test/helpers/force-sensor'
import { openInstallationPage } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'
import { busyShare } from '../metrics'

const WINDOW = 60 // s
const SHARE_TIME = 20_000 // ms

/** What the diagnostics of a force sensor cost, with both charts at their widest and a full history. */
export default async function charts() {
  const open = await openPage({ pace: 1 })
  const { page, box } = open
  enableSensor(box)
  const forceChart = { ...box.installation.data.forceChart, forceControlSensorXLength: WINDOW }
  box.installation.set({ forceChart })
  await powerUp(box)
  await openInstallationPage(open, 'ToolIO')
  await page.getByRole('tab', { name: 'Tool RS485' }).tap()
  await page.evaluate(noteSampler)
  await page.getByRole('button', { name: 'Sensor Diagnostics' }).tap()
  await page.getByRole('checkbox', { name: /Mz: -?\d/ }).waitFor()

  await page.evaluate('for (let sample = 0; sample < 7500; sample++) takeSample()') // ten minutes
  await page.waitForTimeout(1000 * WINDOW) // until all in view are true readings
  const share = await busyShare(await page.context().newCDPSession(page), SHARE_TIME)
  await open.close()
  return [{ name: 'chart-share', value: share, unit: '%' }]
}

function noteSampler() {
  window.setInterval = new Proxy(setInterval, {
    apply(start, _this, [act, ms]: [() => void, number]) {
      if (ms === 80) Object.assign(window, { takeSample: act })
      return start(act, ms)
    },
  })
}
