/*
 * Turns pointers and the wheel into new views of a chart. Each change in the number of fingers
 * stores the view and the fingers of that moment, and each move is reckoned from this start rather
 * than from the move before, so rounding doesn't add up. The chart owns its view: it is read with
 * `view` and replaced with `show`.
 */
import { clamp } from '@/shared/formats/numbers'
import { shifted, zoomed } from './axes'
import type { View } from './plot'

interface Chart {
  view(): View
  show(view: View): void
  /** At a share of the width; without one the pointer has left. */
  point(share?: number): void
}

/** A finger drags both axes; two, or the wheel, zoom the values. The listeners end with the area. */
export function followGestures(area: HTMLElement, chart: Chart) {
  const fingers = new Map<number, PointerEvent>()
  let start: { view: View; fingers: PointerEvent[] }
  const begin = () => (start = { view: chart.view(), fingers: [...fingers.values()] })
  // Two fingers on one spot count as 1 px apart, which avoids a division by 0.
  const apart = ([a, b]: PointerEvent[]) =>
    Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY) || 1

  function point({ clientX }: PointerEvent) {
    const { left, width } = area.getBoundingClientRect()
    chart.point(clamp((clientX - left) / width, 0, 1))
  }

  function drag(finger: PointerEvent) {
    // Setting a known key keeps its place in the map, so the first two fingers stay the same pair
    // as in `start`.
    fingers.set(finger.pointerId, finger)
    const { time, value } = start.view
    if (fingers.size > 1) {
      // Fingers that go from 100 to 200 px apart give 0.5, so half the span is shown.
      const factor = apart(start.fingers) / apart([...fingers.values()])
      return chart.show({ time: chart.view().time, value: zoomed(value, factor) })
    }
    const [{ clientX, clientY }] = start.fingers
    // The range moves against the finger so that the lines follow it: 50 px to the right on a
    // width of 500 shifts the time back by a tenth of its span. Screen heights count downwards,
    // hence the opposite order for the value.
    chart.show({
      time: shifted(time, (clientX - finger.clientX) / area.clientWidth),
      value: shifted(value, (finger.clientY - clientY) / area.clientHeight),
    })
  }

  area.addEventListener('pointerdown', (finger) => {
    // Capture keeps the moves coming when the finger slides off the area, and its loss is the one
    // sign used below for a finger that has gone.
    area.setPointerCapture(finger.pointerId)
    fingers.set(finger.pointerId, finger)
    begin()
    point(finger)
  })
  area.addEventListener('pointermove', (finger) => {
    if (fingers.has(finger.pointerId)) drag(finger)
    point(finger)
  })
  area.addEventListener('lostpointercapture', ({ pointerId }) => {
    fingers.delete(pointerId)
    // The finger that remains starts anew from its latest place; otherwise the lines would jump
    // when one of two is lifted.
    begin()
  })
  area.addEventListener('pointerleave', () => chart.point())
  area.addEventListener('wheel', (event) => {
    // Keeps the page from scrolling along.
    event.preventDefault()
    const { time, value } = chart.view()
    chart.show({ time, value: zoomed(value, event.deltaY > 0 ? 1.1 : 1 / 1.1) })
  })
}
