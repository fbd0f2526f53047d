import { effectScope, watch } from 'vue'
import { currentArm, inBackground } from '@/link/connection/connection'
import { Handled } from '@/shared/waiting/handled'
import { state } from '@/store'
import { emit, on } from '@/store/bus'
import { isProgramRunning } from '@/store/getters'

/** The controller tells where a run is as soon as it is linked, which is before the services listen. */
const TOLD_EARLY = ['welding_runningSeam', 'welding_runLineNumber'] as const
const tellAgain = new Map<string, () => unknown>()

function keepLatest(name: (typeof TOLD_EARLY)[number]) {
  on(name, (payload) => {
    const { signal } = currentArm()
    tellAgain.set(name, () => signal.aborted || emit(name, payload))
  })
}

async function runServices(signal: AbortSignal) {
  const { default: services } = await import('@/plugins/welding/services')
  if (signal.aborted) return
  const scope = effectScope(true)
  signal.addEventListener('abort', () => scope.stop())
  scope.run(() => services.forEach((serve) => void serve(signal)))
  if (isProgramRunning.value) for (const name of TOLD_EARLY) tellAgain.get(name)?.()
}

/** The services of the welding package are loaded only for a box that has it, and work while it is linked. */
export function serveWelding() {
  TOLD_EARLY.forEach(keepLatest)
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
