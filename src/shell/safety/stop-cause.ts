import { shallowRef, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { poll } from '@/shared/waiting/pause'

const ASK_EVERY = 1000 // ms

/** What the controller names as the cause of a stop while that lasts: another one may take over. Not set: unknown. */
export function useStopCause<Cause>(isStopped: () => boolean, ask: () => Promise<Cause>) {
  const cause = shallowRef<Cause>()
  async function look({ signal }: AbortController) {
    const now = await ask().catch(() => undefined)
    if (!signal.aborted) cause.value = now
  }
  useScope().own(() =>
    watch(
      isStopped,
      (isSo, _, whenOver) => {
        cause.value = undefined
        if (!isSo) return
        const stop = new AbortController()
        whenOver(() => stop.abort())
        poll(
          () => look(stop),
          ASK_EVERY,
          () => false,
          stop.signal,
        ).catch(() => {})
      },
      { immediate: true },
    ),
  )
  return cause
}
