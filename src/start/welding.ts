import { effectScope, watch } from 'vue'
import { inBackground } from '@/link/connection/connection'
import { Handled } from '@/shared/waiting/handled'
import { state } from '@/store'

async function runServices(signal: AbortSignal) {
  const { default: services } = await import('@/plugins/welding/services')
  if (signal.aborted) return
  const scope = effectScope(true)
  signal.addEventListener('abort', () => scope.stop())
  scope.run(() => services.forEach((serve) => void serve(signal)))
}

/** The services of the welding package are loaded only for a box that has it, and work while it is linked. */
export function serveWelding() {
  watch(
    () => state.ipConnect.bothWsRes && !!state.data.customizationData.enableWelding,
    (isLinked, _before, onCleanup) => {
      if (!isLinked) return
      const life = new AbortController()
      onCleanup(() => life.abort(new Handled('The welding box is no longer linked')))
      inBackground(runServices(life.signal))
    },
    { immediate: true, flush: 'sync' },
  )
}
