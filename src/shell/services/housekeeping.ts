import { shallowRef, watch } from 'vue'
import { $service } from '@/link/api/service'
import { agvApi, pluginTestApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { THIS_CLIENT } from '@/shared/wire/mobile-base'
import { dispatch, state } from '@/store'

const FEED_EVERY = 1000 // ms

/** The mobile base stops when it hears nothing for five seconds. */
async function feedBase(signal: AbortSignal) {
  const food = { ...THIS_CLIENT, timeout: 5000 }
  const isThere = await $service(agvApi.agvFeed, 'post', food, { outlastsConnection: true }).catch(
    () => false,
  )
  if (signal.aborted) return // the answer is about the link before
  if (!isThere) dispatch('data/agvIsConnect', false)
}

/** Of the plug-in that is the machine's one job, in skill mode. */
export const pluginName = shallowRef('')

export function serveHousekeeping() {
  watch(
    () => state.ipConnect.cacheConnect && state.data.agvIsConnect,
    (isConnected, _before, onCleanup) => {
      if (!isConnected) return
      const life = new AbortController()
      onCleanup(() => life.abort())
      poll(
        () => feedBase(life.signal),
        FEED_EVERY,
        () => false,
        life.signal,
      ).catch(() => {}) // it was disconnected
    },
    { immediate: true },
  )
  watch(
    () => state.ipConnect.backendWsRes && state.data.customizationSystemMode === 'skill',
    async (isSkill) => {
      if (!isSkill) return
      const [name = ''] = await $service(pluginTestApi.enablePluginTest, 'get')
      pluginName.value = name
    },
  )
}
