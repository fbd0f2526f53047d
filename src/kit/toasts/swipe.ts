import { pause } from '@/shared/waiting/pause'

const FAR_ENOUGH = 40 // px
const SLIDE = 300 // ms

/** The element follows the finger to the right. Let go far enough it slides out, and `gone` is called; else it slides back. */
export function swipeAway(start: PointerEvent, gone: () => void) {
  const { style } = start.currentTarget as HTMLElement
  const swipe = new AbortController()
  const wayOf = ({ clientX }: PointerEvent) => Math.max(0, clientX - start.clientX)

  function hear(event: PointerEvent) {
    if (event.pointerId !== start.pointerId) return
    const isOver = event.type !== 'pointermove'
    const isAway = event.type === 'pointerup' && wayOf(event) > FAR_ENOUGH
    style.transition = isOver ? `translate ${SLIDE}ms` : ''
    style.translate = isAway ? '120%' : `${isOver ? 0 : wayOf(event)}px`
    if (isOver) swipe.abort()
    if (isAway) void pause(SLIDE).then(gone)
  }
  for (const name of ['pointermove', 'pointerup', 'pointercancel'] as const)
    addEventListener(name, hear, { signal: swipe.signal })
}
