import { computed, shallowRef, watch } from 'vue'
import { isTouched } from './taps'

interface Options {
  /** Each tap that it doesn't take begins its time anew: only a finger that has rested reaches it. */
  untilRest?: boolean
}

/**
 * What has come by itself, or has come to mean something else, takes no tap for its first moments: a finger on its way
 * there meant what it saw before. Bind the result to whatever holds the buttons, with `v-bind`. `what` says what is there,
 * and is falsy while nothing is to be kept from a finger. What the operator's own tap has just brought works at once.
 */
export function useJustCome(what: () => unknown, ms = 400, { untilRest }: Options = {}) {
  const isNew = shallowRef(false)
  let turn = new AbortController()

  /** Who holds a key that it has come over may press that again: its time begins when his finger is lifted. */
  function keepFingersOff() {
    turn.abort()
    turn = new AbortController()
    const { signal } = turn
    isNew.value = true
    const timer = setTimeout(() => (isNew.value = false), ms)
    signal.addEventListener('abort', () => clearTimeout(timer))
    if (!isTouched()) return
    for (const end of ['pointerup', 'pointercancel'])
      addEventListener(end, keepFingersOff, { signal })
  }

  watch(
    what,
    (now, _before, onCleanup) => {
      isNew.value = false
      const isHis = !!globalThis.event && globalThis.event instanceof UIEvent
      if (!now || isHis) return
      onCleanup(() => turn.abort())
      keepFingersOff()
    },
    { immediate: true, flush: 'sync' },
  )

  function refuse({ target }: Partial<Event> = {}) {
    if (!untilRest) return
    keepFingersOff()
    for (const look of (target as Element | undefined)?.getAnimations() ?? []) look.currentTime = 0
  }
  const marks = {
    'data-just-come': '',
    'aria-disabled': true,
    style: { animationDuration: `${ms}ms` },
    onRefused: refuse,
  }
  return computed((): Partial<typeof marks> => (isNew.value ? marks : {}))
}
