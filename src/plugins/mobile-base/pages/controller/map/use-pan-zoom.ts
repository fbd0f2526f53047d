import { computed, shallowRef, watch, type Ref } from 'vue'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { state } from '@/store'
import { distanceBetween } from '../../../curves'
import { NO_ZOOM, zoomed, type Zoom } from './coordinates'

const WHEEL_TO_DOUBLE = 500 // px
const UNNOTICED = 0.1 // of a size
const RESTS_AFTER = 100 // ms

const middleOf = (points: MapPoint[]) => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
})
const spreadOf = ([a, b]: MapPoint[]) => (b && distanceBetween(a, b)) || 1

/** One finger pans, two pinch, the wheel zooms. The surface takes `v-on="listeners"`; its pixels are the design's. */
export function usePanZoom() {
  const zoom = shallowRef(NO_ZOOM)
  const fingers = new Map<number, MapPoint>()

  function placeOf({ currentTarget, clientX, clientY }: MouseEvent) {
    const { left, top } = (currentTarget as Element).getBoundingClientRect()
    const { heightScale } = state.data
    return { x: (clientX - left) / heightScale, y: (clientY - top) / heightScale }
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      if (event.button !== 0) return
      const surface = event.currentTarget as Element
      surface.setPointerCapture(event.pointerId)
      if (event.isPrimary) fingers.clear() // one that was lifted while the screen was hidden
      fingers.set(event.pointerId, placeOf(event))
    },
    pointermove(event: PointerEvent) {
      if (!fingers.has(event.pointerId)) return
      const before = [...fingers.values()]
      const now = [...fingers.set(event.pointerId, placeOf(event)).values()]
      zoom.value = zoomed(
        zoom.value,
        spreadOf(now) / spreadOf(before),
        middleOf(before),
        middleOf(now),
      )
    },
    pointerup: lift,
    pointercancel: lift,
    wheel(event: WheelEvent) {
      event.preventDefault()
      zoom.value = zoomed(zoom.value, 2 ** (-event.deltaY / WHEEL_TO_DOUBLE), placeOf(event))
    },
  }
  function lift({ pointerId }: PointerEvent) {
    fingers.delete(pointerId)
  }

  return { zoom, listeners }
}

/**
 * Drawing a large map takes a whole frame. So it is drawn at `drawn`, and under the fingers that picture is only moved
 * by the CSS transform `rest`. It is drawn anew before its markers change their size noticeably, and when the zoom rests.
 */
export function useDrawnZoom(zoom: Ref<Zoom>) {
  const drawn = shallowRef(zoom.value)
  watch(zoom, (now, _before, onCleanup) => {
    if (Math.abs(now.k / drawn.value.k - 1) > UNNOTICED) drawn.value = now
    const timer = setTimeout(() => (drawn.value = now), RESTS_AFTER)
    onCleanup(() => clearTimeout(timer))
  })
  const rest = computed(() => {
    const growth = zoom.value.k / drawn.value.k
    const shift = (axis: 'x' | 'y') =>
      (zoom.value[axis] - drawn.value[axis] * growth) * state.data.heightScale
    return `translate(${shift('x')}px, ${shift('y')}px) scale(${growth})`
  })
  return { drawn, rest }
}
