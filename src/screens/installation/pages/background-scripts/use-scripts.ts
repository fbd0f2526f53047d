import { computed, shallowRef, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { backgroundScriptApi as api } from '@/shared/paths'
import type { BackgroundScriptEntry } from '@/shared/wire/background-scripts'
import { usePage } from '../../frame/use-page'

const EVERY = 1000 // ms

/** The page, and its list with the states kept current. A look that fails is shown once, and locks nothing. */
export function useScripts() {
  const scope = useScope()
  const page = usePage((signal) =>
    $service(api.getBackgroundScriptAll, 'get', undefined, { signal }),
  )
  const polled = shallowRef<BackgroundScriptEntry[]>()
  const scripts = computed(() => polled.value ?? page.data ?? [])
  watch(
    () => page.data,
    () => (polled.value = undefined),
    { flush: 'sync' },
  )

  let hasFailed = false
  async function look() {
    if (!scripts.value.length) return
    const before = page.data
    const options = { signal: scope.signal, silent: hasFailed }
    hasFailed = true
    const list = await $service(api.getBackgroundScriptAll, 'get', undefined, options)
    hasFailed = false
    if (page.data === before) polled.value = list // or a change has come between
  }
  scope.poll(look, EVERY, () => false)

  return { page, scripts }
}
