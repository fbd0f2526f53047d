import { pause } from '@/shared/waiting/pause'
import { openPage } from '@test/helpers/browser'

const TRIALS = 50
const LIMIT = 1000 // ms from the link's return
/** ms without a link: the page tries again at once, each second, and every five seconds. */
const OUTAGES = [300, 300, 1500, 300, 1500, 300, 300, 1500, 300, 6500]

/** STOP is tapped around a cut of the controller's link, while a program runs. Lost: the arm is not off in time. */
export default async function stopsLost() {
  const { page, box, close } = await openPage()
  const { power } = box.arm
  const stop = page.getByRole('button', { name: 'STOP', exact: true })
  const { x, y, width, height } = (await stop.boundingBox())!
  const isOff = () => power.mode === 'PowerOff' || power.mode === 'PowerOffing'

  async function runProgram() {
    while (power.mode !== 'Running') {
      if (power.on()) power.start()
      await pause(20)
    }
    while (box.program.start('while true do sleep(0.1) end') && box.program.state !== 'Running')
      await pause(20)
    await page.getByRole('button', { name: 'Pause' }).waitFor()
  }

  /** ms after the link's return until the arm was off, or until nobody waited any longer. */
  async function trial(outage: number) {
    const cutAt = 100
    const tapAt = Math.random() * (Math.random() < 0.5 ? 2 * cutAt : cutAt + outage)
    const tapped = pause(tapAt).then(() => page.touchscreen.tap(x + width / 2, y + height / 2))
    await pause(cutAt)
    box.cut('sdk')
    await Promise.all([pause(outage), tapped])
    await box.open('sdk')
    const back = performance.now()
    while (!isOff() && performance.now() - back < 3 * LIMIT) await pause(2)
    return performance.now() - back
  }

  const delays: number[] = []
  for (let turn = 0; turn < TRIALS; turn++) {
    await runProgram()
    delays.push(await trial(OUTAGES[turn % OUTAGES.length]))
    await page.getByRole('button', { name: 'Move', exact: true, disabled: false }).waitFor()
    if ((await stop.getAttribute('aria-pressed')) === 'true') await stop.tap()
  }
  await close()
  return [
    { name: 'stops-lost', value: delays.filter((ms) => ms > LIMIT).length, unit: `of ${TRIALS}` },
    { name: 'stop-after-return', value: Math.max(...delays), unit: 'ms' },
  ]
}
