import { shallowRef, watch } from 'vue'
import { state } from '@/store'

/** How often the backend's link has come up; 0 until it has. As a key it lets a component begin anew with each. */
export function useLinkCount() {
  const links = shallowRef(0)
  watch(
    () => state.ipConnect.backendWsRes,
    (isUp) => isUp && links.value++,
    { immediate: true },
  )
  return links
}
