import { computed, shallowReactive, shallowRef, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { cameras } from '@/link/installation/lists'
import { visualApi } from '@/shared/paths'
import type { CameraConfig } from '@/shared/wire/cameras'
import { isProgramRunning } from '@/store/getters'
import { actions } from './actions'
import type { VisualNode } from './node'

/** The camera of a Vision node, and those that it could have. */
export function useCamera({ id, values, isLocked }: VisualNode) {
  const list = useLoaded(() => cameras.read())
  /** By id, for records that lack it. */
  const types = shallowReactive(new Map<string, CameraConfig['poseReferenceType']>())
  /** Stays in sight after the node has let go of it. */
  const deletedId = shallowRef('')

  const recordOf = (cameraId: string) => list.value?.find((one) => one.id === cameraId)
  const withType = (record: CameraConfig) => ({
    ...record,
    poseReferenceType: record.poseReferenceType || types.get(record.id),
  })
  const camera = computed(() => {
    const record = recordOf(values.camera_id)
    return record && withType(record)
  })

  async function learnType(record: CameraConfig) {
    if (withType(record).poseReferenceType) return
    const query = { brand: record.brand, driverPatch: record.driver }
    types.set(record.id, await $service(visualApi.getCameraType, 'get', query))
  }
  watch(
    () => recordOf(values.camera_id),
    (record) => record && learnType(record).catch(() => {}),
  )

  // Looking at a node never stops a program, nor asks whether it may.
  const mayEdit = () => !isLocked.value && !isProgramRunning.value
  watch(
    () => list.value,
    (read) => {
      if (!read || !values.camera_id) return
      const record = recordOf(values.camera_id)
      if (record || !mayEdit()) return
      deletedId.value = values.camera_id
      values.camera_id = ''
    },
  )
  // The camera has another driver. A move to what that tells would take an offset for a place.
  watch(
    () => camera.value?.poseReferenceType,
    (type) => {
      const isWrong = type === 'Relative' && values.variable_type === 'waypoint_variable'
      if (isWrong && mayEdit()) values.variable_type = 'offset_variable'
    },
  )

  return {
    /** For a `<retry-note>`. */
    list,
    camera,
    deletedId,
    isLoading: computed(() => list.loading),
    /** While the list can't be read, the node is shown as it is stored. */
    hasCamera: computed(() => !!values.camera_id && (!!camera.value || list.failed)),
    options: computed(() =>
      (list.value ?? [])
        .filter(({ hasDefined }) => hasDefined)
        .map((one) => ({ value: one.id, label: one.name })),
    ),
    async choose(cameraId: string) {
      const record = recordOf(cameraId)!
      const { chooseCamera } = actions()
      await learnType(record)
      await chooseCamera(id, withType(record))
    },
  }
}
