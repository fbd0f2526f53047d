import { shallowRef, watch } from 'vue'
import { state } from '@/store'
import { currentBox } from './connection'

/**
 * How many control boxes were connected; 0 until one is. As a key it lets a component begin anew with each. A link that
 * was lost for a moment leaves it as it is.
 */
export function useBoxCount() {
  const boxes = shallowRef(0)
  let last: AbortSignal
  watch(
    () => state.ipConnect.backendWsRes,
    (isUp) => {
      const { signal } = currentBox()
      if (!isUp || signal === last) return
      last = signal
      boxes.value++
    },
    { immediate: true },
  )
  return boxes
}
