import { shallowRef, type ShallowRef } from 'vue'
import { state } from '@/store'

export const AT_TOP = 20 // px
// px of the design
const FURTHEST = 40
const ENOUGH = 20

/** Pulling a list down at its top asks for more. Gives how far it is pulled, in px, and what begins a pull. */
export function usePull(list: Readonly<ShallowRef<HTMLElement | null>>, act: () => void) {
  const pulled = shallowRef(0)
  const isAtTop = () => list.value!.scrollTop < AT_TOP

  function begin({ clientY: start, pointerId }: PointerEvent) {
    if (!isAtTop()) return
    const scale = state.data.heightScale
    const life = new AbortController()

    const follow = ({ clientY }: PointerEvent) => {
      pulled.value = isAtTop() ? Math.min(Math.max(clientY - start, 0), FURTHEST * scale) : 0
    }
    const end = ({ type }: PointerEvent) => {
      life.abort()
      const isEnough = type === 'pointerup' && pulled.value > ENOUGH * scale
      pulled.value = 0
      if (isEnough) act()
    }
    const mine = (listener: (event: PointerEvent) => void) => (event: PointerEvent) => {
      if (event.pointerId === pointerId) listener(event)
    }
    window.addEventListener('pointermove', mine(follow), { signal: life.signal })
    window.addEventListener('pointerup', mine(end), { signal: life.signal })
    window.addEventListener('pointercancel', mine(end), { signal: life.signal })
  }

  return { pulled, begin }
}
