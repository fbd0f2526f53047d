import { computed, shallowRef, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { onLinkBack } from '@/link/connection/link-back'
import { useDefinedFeatures } from '@/link/installation/features'
import { installationToolIoApi as api } from '@/shared/paths'
import { nameOfFrame } from '@/shared/robot/features'
import type { ForceSensorChartSetting as Setting } from '@/shared/wire/tool-io'
import { dispatch } from '@/store'
import type { Page } from '../../../frame/use-page'
import { dataTypeOf } from './chart-rules'

/** Until the installation's own are known. */
const FIXED_FRAMES = [
  { id: '559baad1-9153-354f-8eaf-71aa93a482c4', name: '基座', pose: undefined },
  { id: '580fb366-abc6-3ed9-a7e0-ded231adc7ba', name: '工具', pose: undefined },
]

/** What the charts show. The view keeps a choice also when the box doesn't take it. */
export function useChartSetting(page: Page<unknown>) {
  const defined = useDefinedFeatures()
  const frames = computed(() => (defined.value.length ? defined.value : FIXED_FRAMES))
  const setting = shallowRef<Setting>()
  const dataType = shallowRef(0)
  const frame = computed(() => frames.value.find(({ id }) => id === setting.value?.featureId))

  const stored = useLoaded((signal) =>
    $service(api.queryForceSensorChartSetting, 'get', undefined, { signal }),
  )
  onLinkBack(() => stored.reload()) // the end of a recording is told once
  watch(
    () => stored.value,
    (reply) => {
      if (!reply?.dataSource) return
      const { chartDataType, isRecording, ...rest } = reply
      dispatch('data/sensorRecordingStatus', isRecording)
      if (setting.value) return // the samples so far were taken by it
      setting.value = rest
      dataType.value = chartDataType
    },
  )

  function store(changed: Setting) {
    setting.value = changed
    void page.change(() => $service(api.setForceSensorChartSetting, 'post', changed))
  }

  /** Raw readings are always those of the tool's frame. */
  function choose(part: Partial<Pick<Setting, 'dataSource' | 'featureId'>>) {
    const chosen = { ...setting.value!, ...part }
    const tool = frames.value.find((one) => nameOfFrame(one) === 'Tool')
    store(chosen.dataSource === 'Raw' ? { ...chosen, featureId: tool?.id ?? '' } : chosen)
    dataType.value = dataTypeOf(chosen.dataSource, frame.value && nameOfFrame(frame.value))
  }

  return { stored, setting, dataType, frames, frame, store, choose }
}
