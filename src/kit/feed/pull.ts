import { computed, shallowRef, type ShallowRef } from 'vue'
import { state } from '@/store'

export const AT_TOP = 20 // px
const SLACK = 20 // px of the design that a list follows beyond the distance

/**
 * Pulling a list down at its top by more than `distance` (px of the design) asks for more. Gives how far it is pulled,
 * in px, whether that is enough, and what begins a pull.
 */
export function usePull(
  list: Readonly<ShallowRef<HTMLElement | null>>,
  act: () => void,
  distance = 20,
) {
  const pulled = shallowRef(0)
  const isEnough = computed(() => pulled.value > distance * state.data.heightScale)
  const isAtTop = () => list.value!.scrollTop < AT_TOP

  function begin({ clientY: start, pointerId }: PointerEvent) {
    if (!isAtTop()) return
    const furthest = (distance + SLACK) * state.data.heightScale
    const life = new AbortController()

    const follow = ({ clientY }: PointerEvent) => {
      pulled.value = isAtTop() ? Math.min(Math.max(clientY - start, 0), furthest) : 0
    }
    const end = ({ type }: PointerEvent) => {
      life.abort()
      const isWanted = type === 'pointerup' && isEnough.value
      pulled.value = 0
      if (isWanted) act()
    }
    const mine = (listener: (event: PointerEvent) => void) => (event: PointerEvent) => {
      if (event.pointerId === pointerId) listener(event)
    }
    window.addEventListener('pointermove', mine(follow), { signal: life.signal })
    window.addEventListener('pointerup', mine(end), { signal: life.signal })
    window.addEventListener('pointercancel', mine(end), { signal: life.signal })
  }

  return { pulled, isEnough, begin }
}
