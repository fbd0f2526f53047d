import { setTimeout as wait } from 'node:timers/promises'
import type { Box } from '../../box/box'

/** Powers the box's arm on and releases its brakes, past the page. */
export async function powerUp({ arm: { power } }: Box) {
  power.on()
  while (power.mode !== 'Running' && power.start()) await wait(20)
  while (power.mode === 'BrakeReleasing') await wait(5)
}
