import { shallowRef, watch } from 'vue'
import { $service } from '@/link/api/service'
import { agvApi, pluginTestApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { THIS_CLIENT } from '@/shared/wire/mobile-base'
import { dispatch, state } from '@/store'

const FEED_EVERY = 1000 // ms
const FEED_LASTS = 5000 // ms after which the mobile base stops

/** A request leaves each second, whatever has become of those before. */
async function feedBase(life: AbortSignal) {
  const food = { ...THIS_CLIENT, timeout: FEED_LASTS }
  const open: AbortController[] = []

  async function feed() {
    const own = new AbortController()
    open.push(own)
    const signal = AbortSignal.any([life, own.signal])
    const options = { signal, timeout: FEED_LASTS, outlastsConnection: true }
    const isThere = await $service(agvApi.agvFeed, 'post', food, options).catch(() => false)
    if (signal.aborted) return // the answer is about the link before, or a later one has come
    for (const older of open.splice(0, open.indexOf(own) + 1)) older.abort()
    if (!isThere) dispatch('data/agvIsConnect', false)
  }

  for (;;) {
    void feed()
    await pause(FEED_EVERY, life)
  }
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
      feedBase(life.signal).catch(() => {}) // it was disconnected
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
