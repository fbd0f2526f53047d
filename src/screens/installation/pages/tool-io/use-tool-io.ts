/*
 * Loads what the tabs of the tool's page show. The chosen tab decides what a page reload requests,
 * and the answer is merged over the data already held, so fields read for another tab stay. The
 * built-in sensor's range is loaded apart from the page, and when it turns empty its tab gives way
 * to 'ToolIO'.
 */
import { computed, shallowRef, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { loadSensorModel } from '@/link/installation/scene-models'
import { installationToolIoApi as api } from '@/shared/paths'
import type { Rs485SensorCatalog, Rs485SensorSetting, ToolIoSetting } from '@/shared/wire/tool-io'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { usePage, type Page } from '../../frame/use-page'

export type Tab = 'ToolIO' | 'ToolRS485' | 'InnerForceSensor'
export type SubPage = 'Zero Calibration' | 'Sensor Diagnostics'

/** Each field is set once the tab that shows it was read. */
interface ToolData {
  connector?: ToolIoSetting
  catalog?: Rs485SensorCatalog
  sensor?: Rs485SensorSetting
}
export type ToolPage = Page<ToolData>

async function readRs485(signal: AbortSignal, held: ToolData = {}): Promise<ToolData> {
  // The three requests run side by side, and one failure rejects the read. A catalog with entries
  // is reused, while an empty one is requested again.
  const [catalog, sensor] = await Promise.all([
    held.catalog?.length ? held.catalog : $service(api.getRs485List, 'get', undefined, { signal }),
    $service(api.getRs485Now, 'get', undefined, { signal }),
    loadSensorModel(), // and whether it is on, for all screens
  ])
  return { catalog, sensor }
}

async function readBuiltInRange(signal: AbortSignal) {
  if (!has.sensorModel || !state.data.sensorInnerOnoff) return []
  const model = state.data.uniqueFunction.embeddedFtsensor ?? ''
  const { range = [] } = await $service(api.getInnerSensorInfo, 'get', { model }, { signal })
  dispatch('data/innerForceAxis', range.length)
  return range
}

/** The page reads what its chosen tab shows. */
export function useToolIo() {
  const tab = shallowRef<Tab>('ToolIO')
  const builtIn = useLoaded(readBuiltInRange, () => state.data.sensorInnerOnoff)
  const builtInRange = computed(() => builtIn.value ?? [])

  async function readTab(signal: AbortSignal): Promise<ToolData> {
    if (tab.value === 'ToolRS485') return readRs485(signal, page.data)
    // The range of this tab comes through `builtIn`, so the page data stays as it is.
    if (tab.value === 'InnerForceSensor') return {}
    return { connector: await $service(api.getToolIo, 'get', undefined, { signal }) }
  }
  const page: ToolPage = usePage(async (signal) => {
    const read = await readTab(signal)
    // `page.data` is spread after the wait, so the merge starts from what is held by then.
    return { ...page.data, ...read }
  })

  watch(tab, (now) => void (now === 'InnerForceSensor' ? builtIn : page).reload())
  watch(builtInRange, ({ length }) => {
    if (!length && tab.value === 'InnerForceSensor') tab.value = 'ToolIO'
  })
  return { page, tab, builtInRange }
}
