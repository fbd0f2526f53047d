import { shallowRef } from 'vue'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { state } from '@/store'
import { distanceBetween } from '../../../curves'
import { NO_ZOOM, zoomed } from './coordinates'

const WHEEL_TO_DOUBLE = 500 // px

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
