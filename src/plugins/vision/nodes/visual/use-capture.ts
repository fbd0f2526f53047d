/*
 * Teaches a Vision node its base pose from what the camera sees. capture() reloads look, which
 * waits for the editor to settle, sends the order and, for an own camera, asks for the arm's place
 * alongside. With a place, the reply goes to offer, which opens a dialog that answer() closes;
 * without one, takeAtOnce stores the first pose directly. Once the order is formed, a change of
 * camera or workpiece drops both the request and the dialog.
 */
import { computed, shallowRef, watch } from 'vue'
import { loadable } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { askPlace } from '@/link/motion/place'
import { editor } from '@/program/editor'
import { visualApi } from '@/shared/paths'
import { textOf } from '@/shared/program/expression'
import type { Pose } from '@/shared/wire/robot'
import type { Capture, Detection } from '@/shared/wire/vision'
import { isProgramRunning } from '@/store/getters'
import { t } from '@/texts'
import { actions } from './actions'
import type { VisualNode } from './node'

/** Lets the camera of a Vision node look, to teach the node its base pose. */
export function useCapture({ id, values, isLocked }: VisualNode, isOwnCamera: () => boolean) {
  /** What our own camera has seen waits in a dialog. */
  const isAsking = shallowRef(false)
  const detection = shallowRef<Detection>()

  const keep = (pose: Pose) => actions().keepBasePose(id, values.feature_variable, pose)

  async function takeAtOnce({ status, hasConnect, basePose }: Capture) {
    // A status of true with an empty basePose still counts as nothing found: with hasConnect set
    // it ends in the warning, without it in the error.
    if (status && basePose?.length) {
      toast(t('Image captured and recognized.'), 'success')
      await keep(basePose[0].pose)
    } else if (!hasConnect) toast(t('Capture trigger failed. Please check camera status.'), 'error')
    else
      toast(
        t('No object detected. Please verify camera settings or adjust capture position.'),
        'warning',
      )
  }

  function offer({ basePose }: Capture, tool: Pose) {
    // The tool pose is stored even if no part was detected, but a locked node or a running program
    // leaves it as it was.
    if (!isLocked.value && !isProgramRunning.value) values.tcp_pose = tool
    detection.value = basePose?.[0]
    if (detection.value) isAsking.value = true
    else
      toast(
        t(
          'No part detected for Workpiece ID (%1). Please check camera settings or adjust capture position',
          textOf(values.expression),
        ),
        'error',
      )
  }

  /** What was asked for, by camera and workpiece: what is seen then is of no other. */
  const asked = shallowRef<string>()
  const subject = () => `${values.camera_id} ${textOf(values.expression)}`

  const look = loadable(async (signal) => {
    // Undefined keeps the watcher below quiet while the editor settles, so that this wait doesn't
    // cancel its own look.
    asked.value = undefined
    await editor().settled() // the variables of a camera that was just chosen
    asked.value = subject()
    const { camera_id: cameraId, expression: controlCommand } = values
    const names = { variableName: values.success_flag_name, featureName: values.feature_variable }
    const order = { cameraId, controlCommand, ...names }
    const [reply, place] = await Promise.all([
      $service(visualApi.getBasePoint, 'post', order, { signal }),
      isOwnCamera() ? askPlace() : undefined,
    ])
    // Nothing is stored or shown for a look that was cancelled while its requests were under way.
    signal.throwIfAborted()
    await (place ? offer(reply, place.pose) : takeAtOnce(reply))
  })
  useScope().own(() => look.cancel)
  function drop() {
    look.cancel()
    isAsking.value = false
  }
  // Sync, so the look is cancelled within the edit itself and no reply can slip in before a later
  // flush.
  watch(
    () => asked.value !== undefined && asked.value !== subject(),
    (isOther) => isOther && drop(),
    { flush: 'sync' },
  )

  return {
    isBusy: computed(() => look.loading),
    isAsking,
    detection,
    async capture() {
      // An own camera is not asked without a workpiece; other cameras may look with an empty
      // expression.
      if (!isOwnCamera() || textOf(values.expression)) await look.reload()
    },
    async answer(isSaved: boolean) {
      look.cancel() // what it finds would open the dialog again
      isAsking.value = false
      if (isSaved) await keep(detection.value!.pose)
    },
  }
}
