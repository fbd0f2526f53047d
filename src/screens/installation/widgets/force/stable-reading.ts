/*
 * Polls the force sensor until one axis is steady, or ends the measurement with a `Failure`.
 * Failed or short readings are skipped, so only the time limit ends a silent sensor.
 */
import { getRobotProxy } from '@/link/sdk/sdk'
import { pause } from '@/shared/waiting/pause'
import type { Wrench } from '@/shared/wire/tool-io'
import { Failure } from './failure'
import { logged } from './logged'

const WINDOW = 5 // readings
const TOLERANCE = 2 // N
const PERIOD = 100 // ms
const LIMIT = 5000

export const readSensor = () =>
  logged('getTcpForceSensors', getRobotProxy().getRobotState().getTcpForceSensors())

/** Waits until the force along one axis has settled, and gives the last reading. */
export async function stableReading(axis: number, isAllowed: () => boolean, signal: AbortSignal) {
  let forces: number[] = []
  for (const start = performance.now(); performance.now() - start < LIMIT;) {
    if (!isAllowed()) throw new Failure('robot')
    const reading: Wrench = (await readSensor().catch(() => undefined)) ?? []
    if (reading.length >= 6) {
      // Only the last five forces count, so an early jolt drops out: after 9, 0, 0, 0, 0 one more
      // 0 settles it.
      forces = [...forces, reading[axis]].slice(-WINDOW)
      const spread = Math.max(...forces) - Math.min(...forces)
      if (forces.length === WINDOW && spread <= TOLERANCE) return reading
    }
    await pause(PERIOD, signal)
  }
  throw new Failure('pose')
}
