/*
 * Repeats a cycle of powering up, silencing the cable, tapping STOP and letting the cable speak
 * again, with a longer silence each time. The longest delay until the arm's power is off is
 * reported.
 */
import { pause } from '@/shared/waiting/pause'
import { openByCable } from '@test/helpers/cable'
import { powerUp } from '@test/helpers/power'

const GAPS = 20
const [SHORTEST, LONGEST] = [3000, 20_000] // ms
const GIVEN_UP = 30_000 // ms

/** STOP is tapped while the network is silent. From its first word on: how long the arm keeps its power. */
export default async function stopAfterSilence() {
  const { page, box, cable, close } = await openByCable()
  const stop = page.getByRole('button', { name: 'STOP', exact: true })

  async function gap(turn: number) {
    await powerUp(box)
    await page.getByRole('banner').getByText('Running').waitFor()
    cable.silence()
    await stop.tap()
    // Spreads the silences evenly: turn 0 waits 3000 ms, turn 19 waits 20,000 ms.
    await pause(SHORTEST + ((LONGEST - SHORTEST) * turn) / (GAPS - 1))
    cable.speak()
    const began = performance.now()
    // An arm that keeps its power is given up after 30 s, which then counts as the delay.
    while (box.arm.power.mode !== 'PowerOff' && performance.now() - began < GIVEN_UP) await pause(2)
    return performance.now() - began
  }

  const delays: number[] = []
  for (let turn = 0; turn < GAPS; turn++) {
    delays.push(await gap(turn))
    await page.getByRole('banner').getByText('PowerOff').waitFor({ timeout: 60_000 })
    await stop.tap()
  }
  await close()
  return [{ name: 'stop-after-silence', value: Math.max(...delays), unit: 'ms' }]
}
