/*
 * Tells a usable calibration from an empty one, and writes the offsets to the robot in two steps:
 * first the live offset, then a section of text in the controller's custom parameters. Each step
 * is reduced to a boolean, so a refusal and a rejected call look alike to the caller.
 */
import { writeLog } from '@/host/log'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { Code } from '@/shared/wire/robot'
import type { Wrench } from '@/shared/wire/tool-io'
import { logged } from './logged'

const SMALLEST = 1e-4 // N

/** A calibration that found nothing answers with zeros. */
export const areOffsets = (offsets?: Wrench) =>
  offsets?.length === 6 && Math.hypot(...offsets.slice(0, 3)) >= SMALLEST

/**
 * Two decimals reach the text: 1.236 is kept as 1.24, while the live offset gets the full number.
 */
const section = (offsets: Wrench) =>
  [
    '[tool_ftsensor_zero]',
    '     save_to_flash = true',
    `     ftsensor_zero = [${offsets.map((offset) => offset.toFixed(2)).join(', ')}]`,
  ].join('\n')

const isTaken = (name: string, call: Promise<Code>, argument: unknown) =>
  logged(name, call, argument).then(
    (code) => code === 0,
    () => false,
  )

/** Sets the offsets now, and has the controller keep them over a restart. It never rejects. */
export async function writeZeroOffsets(offsets: Wrench, { keepsOnlyIfSet = false } = {}) {
  const config = () => getRobotProxy().getRobotConfig()
  const isSet = await isTaken('setTcpForceOffset', config().setTcpForceOffset(offsets), offsets)
  // Without `keepsOnlyIfSet` the text is written even after a failed first step, so `isKept` can
  // be true while `isSet` is false.
  if (!isSet && keepsOnlyIfSet) return { isSet, isKept: false }

  const text = section(offsets)
  const keeping = config().setHardwareCustomParameters(text)
  const isKept = await isTaken('setHardwareCustomParameters', keeping, text)
  if (!isKept) writeLog(`Failed to write sensor offset to control ${text}`, { level: 'ERROR' })
  return { isSet, isKept }
}
