/*
 * Leads the operator through calibrating one camera: overview, guide, measuring and confirming.
 * Recording the capture pose and measuring are separate actions; a finished measurement moves on
 * to the confirm step and reads its result, which is then applied or discarded. Requests go
 * straight to the box, except applying, which runs through the page's `change` and so gets its
 * edit guard and unsaved mark.
 */
import { computed, onMounted, shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { whileBusy } from '@/kit/dialogs/busy'
import { loadable } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { cameraApi as api } from '@/shared/paths'
import { Mounting } from '@/shared/robot/cameras'
import type { CameraExtrinsics } from '@/shared/wire/cameras'
import { state } from '@/store'
import { t } from '@/texts'
import { askBeforeDiscarding } from '../../../frame/host'
import type { Page } from '../../../frame/use-page'
import { selectForCalibration, tellFailed } from './select'
import { useMeasurement } from './use-measurement'

/** The steps of a hand-eye calibration. Call it in `setup`. */
export function useCalibration(page: Page<unknown>, cameraId: string) {
  const scope = useScope()
  const resting = shallowRef<'overview' | 'guide' | 'confirm'>('overview')
  const mounting = shallowRef<number>(Mounting.onFlange)
  // Not set until a recording was tried; afterwards it tells whether the last one succeeded.
  const isRecorded = shallowRef<boolean>()
  const current = shallowRef<CameraExtrinsics>()
  const measured = loadable((signal) => $service(api.queryCalibRes, 'get', undefined, { signal }))

  const measurement = useMeasurement(() => {
    resting.value = 'confirm'
    // Dropped before the new read, so that the result of an earlier run can't be taken for this
    // one.
    measured.drop()
    void measured.reload()
  })
  // A run hides the resting step without changing it. If it ends without the callback above, the
  // step it was started from shows again.
  const step = computed(() => (measurement.isRunning ? 'measure' : resting.value))

  async function showCurrent() {
    resting.value = 'overview'
    // The box must have this camera selected before its parameters are asked for, as that request
    // names no camera.
    if (!(await selectForCalibration(cameraId, scope.signal))) return
    current.value = await $service(api.getCameraExternalParam, 'get', undefined, scope)
  }
  onMounted(showCurrent)

  const confirms = async (title: string, text: string) =>
    (await ask({
      type: 'warning',
      title,
      text,
      buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
      signal: scope.signal,
    })) === 'confirm'

  /** The box notes where the arm stands: the taught values aren't sent. */
  async function setCapturePose() {
    // Going back without a taught pose, or leaving the wizard meanwhile, records nothing and keeps
    // the earlier outcome.
    if (!(await page.teach({ targetTCPOffset: NO_OFFSET }))?.changePose || scope.signal.aborted)
      return
    // A failed request becomes undefined, which is not 0, so it counts as not recorded instead of
    // rejecting through the busy dialog.
    const recording = $service(api.setFirstPoint, 'post', undefined, scope).catch(() => undefined)
    const code = await whileBusy(recording, {
      title: t('Recording Data'),
      text: t('Do not touch robot or tool payload to avoid affecting accuracy.'),
    })
    isRecorded.value = code === 0
  }

  async function measure() {
    // The pose is checked before the question, so the operator isn't asked to confirm a run that
    // can't begin.
    if (!(await $service(api.verifyPoseAvailable, 'post', undefined, scope)))
      return tellFailed(
        t(
          'This capture pose cannot be used for calibration.  Please check "Guide" section to adjust joint poses and try again.',
        ),
      )
    const question = t(
      "Please confirm if the robot's workspace meets auto measurement requirements. Measurement will start after confirmation.",
    )
    if (!(await confirms(t('Auto measurement'), question))) return
    // The question may have stood for long.
    if (page.isLocked || state.data.isStopPressed || !measurement.isShown)
      return toast(t('Auto calibration failed'), 'warning')
    // The mounting is read only now, so the choice that stands at the start counts.
    await measurement.start(mounting.value)
  }

  // Only the confirm step has a result to lose; `discard` relies on this before it returns to the
  // overview.
  const mayDiscard = askBeforeDiscarding(() => step.value === 'confirm')

  async function discard() {
    if (await mayDiscard()) await showCurrent()
  }

  /** Gives whether the wizard is done. */
  async function apply() {
    // Gives false when the change was refused or not allowed, so no success is shown and the
    // caller can keep the wizard open.
    const isApplied = await page.change(() => $service(api.applyCalibRes, 'post', {}))
    if (isApplied) toast(t('Camera parameters applied.'), 'success')
    return isApplied
  }

  return {
    step,
    mounting,
    isRecorded,
    current,
    measured,
    show: (name: 'overview' | 'guide') => void (resting.value = name),
    setCapturePose,
    measure,
    stop: measurement.stop,
    discard,
    apply,
  }
}
