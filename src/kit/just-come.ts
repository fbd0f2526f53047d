import { computed, shallowRef, watch } from 'vue'
import { isTouched } from './taps'

/**
 * What has come by itself, or has come to mean something else, takes no tap for its first moments: a finger on its way
 * there meant what it saw before. Bind the result to whatever holds the buttons, with `v-bind`. `what` says what is there,
 * and is falsy while nothing is to be kept from a finger. What the operator's own tap has just brought works at once.
 */
export function useJustCome(what: () => unknown, ms = 400) {
  const isNew = shallowRef(false)
  let timer: ReturnType<typeof setTimeout>

  function keepFingersOff() {
    clearTimeout(timer)
    isNew.value = true
    timer = setTimeout(() => (isNew.value = false), ms)
  }

  watch(
    what,
    (now, _before, onCleanup) => {
      isNew.value = false
      const isHis = !!globalThis.event && globalThis.event instanceof UIEvent
      if (!now || isHis) return
      const life = new AbortController()
      onCleanup(() => {
        clearTimeout(timer)
        life.abort()
      })
      keepFingersOff()
      // Who holds a key that it has come over may press that again.
      const { signal } = life
      if (isTouched()) addEventListener('pointerup', keepFingersOff, { once: true, signal })
    },
    { immediate: true, flush: 'sync' },
  )
  const marks = {
    'data-just-come': '',
    'aria-disabled': true,
    style: { animationDuration: `${ms}ms` },
  }
  return computed(() => (isNew.value ? marks : {}))
}
