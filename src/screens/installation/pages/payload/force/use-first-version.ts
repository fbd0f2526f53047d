/*
 * Estimates the payload from three hand-taught poses and the sensor's zero offsets along with it.
 * `setPosition` teaches a pose and starts its reading in the background, `calculate` waits for the
 * readings and has the controller solve them, and `apply` writes the offsets and then stores the
 * payload. `apply` needs a result in `found`, so it may follow only a successful `calculate`.
 */
import { shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { getRobotProxy } from '@/link/sdk/sdk'
import { maySetNow } from '@/program/may-edit'
import { nextPicture } from '@/robot3d/pictures'
import type { Pose } from '@/shared/wire/robot'
import type { Wrench } from '@/shared/wire/tool-io'
import { t } from '@/texts'
import { logged } from '../../../widgets/force/logged'
import { flangeAt, forcesAndPoses, POSES, type ForcePoseEntry } from '../../../widgets/force/poses'
import { readSensor } from '../../../widgets/force/stable-reading'
import { areOffsets, writeZeroOffsets } from '../../../widgets/force/zero-offsets'
import type { Estimate, EstimationProps } from '../estimations'

/** Three poses taught by hand, with one reading each. */
export function useFirstVersion({ page, store }: EstimationProps) {
  // One place for each pose, in the order of `POSES`. The array is replaced and not changed in
  // place, since a shallow ref notices nothing else.
  const points = shallowRef<((ForcePoseEntry & { imgSrc?: string }) | undefined)[]>(
    POSES.map(() => undefined),
  )
  const found = shallowRef<Estimate & { offsets: Wrench }>()
  const hasFailed = shallowRef(false)

  /** Slow ones are still on their way when the next step is wanted. */
  let readings: Promise<unknown> = Promise.resolve()

  async function setPosition(index: number) {
    const picture = nextPicture()
    const taught = await page.teach()
    if (!taught?.changePose?.length) return
    const flange = flangeAt(taught.changePose, taught.changeTcpOffset)
    // Chained to the earlier readings, so that `calculate` waits for all of them and not just for
    // the last.
    readings = Promise.all([readings, record(index, flange, picture())])
  }

  async function record(index: number, flange: Pose, imgSrc?: string) {
    const force = await readSensor().catch(() => undefined)
    if (!force)
      toast(t('Force sensor communication error. Please check sensor status and retry.'), 'error')
    // A failed reading empties the place, also when an earlier one had filled it, so old forces
    // never pass for the new pose. The array is read after the await, so readings that overlap
    // keep each other's results.
    points.value = points.value.with(index, force && { flange, force, imgSrc })
  }

  async function calculate() {
    found.value = undefined
    hasFailed.value = false
    await readings
    const taught = points.value.filter((point) => !!point)
    // With two of three poses nothing is calculated: `found` stays empty and `hasFailed` false.
    if (taught.length < POSES.length) return
    try {
      const given = await forcesAndPoses(taught)
      const calibrating = getRobotProxy()
        .getRobotAlgorithm()
        .calibrateTcpForceSensor(...given)
      const reply = await logged('calibrateTcpForceSensor', calibrating, ...given)
      if (!reply?.length) return
      const [offsets, cog, mass] = reply
      if (areOffsets(offsets)) found.value = { offsets, cog, mass }
      else hasFailed.value = true
    } catch {
      void tell(t('Tcp force sensor calibration failed.'))
    }
  }

  /** Older controllers can't keep the offsets over a restart: that is no failure. */
  async function apply() {
    if (!maySetNow()) return false
    const { offsets, mass, cog } = found.value!
    const { isSet } = await writeZeroOffsets(offsets, { keepsOnlyIfSet: true })
    if (!isSet) toast(t('Payload measurement failed (Force Sensor)'), 'error')
    // The payload is stored only with its offsets in place; otherwise the answer is false.
    return isSet && store({ mass, cog })
  }

  return { points, found, hasFailed, setPosition, calculate, apply }
}
