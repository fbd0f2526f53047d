import { watch } from 'vue'
import { state } from '@/store'
import { armIsReady } from '@/store/getters'
import { keptPlayback } from './kept-playback'

/** A track that played before a reload can be stopped again, whichever screen is shown. */
function serveKeptPlayback() {
  if (!keptPlayback.isThere) return
  const loading = import('./playback')
  watch(
    () => state.ipConnect.controlWsRes && armIsReady.value,
    async (isReady) => isReady && (await loading).takeUpPlayback(),
  )
}

export default [serveKeptPlayback]
