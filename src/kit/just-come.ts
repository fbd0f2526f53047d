import { computed, shallowRef, watch } from 'vue'

/**
 * What has come by itself, or has come to mean something else, takes no tap for its first moments: a finger on its way
 * there meant what it saw before. Bind the result to whatever holds the buttons, with `v-bind`. `what` says what is there,
 * and is falsy while nothing is to be kept from a finger. What the operator's own tap has just brought works at once.
 */
export function useJustCome(what: () => unknown, ms = 400) {
  const isNew = shallowRef(false)
  watch(
    what,
    (now, _before, onCleanup) => {
      const isHis = !!globalThis.event && globalThis.event instanceof UIEvent
      isNew.value = !!now && !isHis
      const timer = setTimeout(() => (isNew.value = false), ms)
      onCleanup(() => clearTimeout(timer))
    },
    { immediate: true, flush: 'sync' },
  )
  return computed(() => (isNew.value ? { 'data-just-come': '', 'aria-disabled': true } : {}))
}
