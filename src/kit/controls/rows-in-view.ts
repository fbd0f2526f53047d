import { shallowReactive, shallowRef, watch, type Ref } from 'vue'

const FIRST_ROWS = 20 // before anything is measured
const STEP = 4 // rows: not each row that is scrolled past draws the table anew

/** Which rows of a table are in view of its scroller, or within half a view of it. They may differ in height. */
export function useRowsInView(
  body: Readonly<Ref<HTMLTableSectionElement | null>>,
  isOn: () => boolean,
) {
  const [first, end] = [shallowRef(0), shallowRef(FIRST_ROWS)]
  /** In px, as they were when last in view. */
  const heights = shallowReactive<number[]>([])
  const isInView = (index: number) => !isOn() || (index >= first.value && index < end.value)

  function look(scroller: HTMLElement, rows: HTMLTableRowElement[]) {
    const { scrollTop, clientHeight } = scroller
    if (!clientHeight) return // it is hidden
    rows.forEach((row, index) => isInView(index) && (heights[index] = row.offsetHeight))
    const countAbove = (top: number) => rows.findLastIndex((row) => row.offsetTop < top) + 1
    first.value = STEP * Math.floor((countAbove(scrollTop - clientHeight / 2) - 1) / STEP)
    end.value = STEP * Math.ceil(countAbove(scrollTop + clientHeight * 1.5) / STEP)
  }

  watch(
    () => isOn() && body.value,
    (section, _, onCleanup) => {
      if (!section) return
      const scroller = section.parentElement!.parentElement!
      const lookNow = () => look(scroller, [...section.rows])
      const sizes = new ResizeObserver(() => requestAnimationFrame(lookNow))
      for (const element of [scroller, section]) sizes.observe(element)
      scroller.addEventListener('scroll', lookNow, { passive: true })
      onCleanup(() => {
        sizes.disconnect()
        scroller.removeEventListener('scroll', lookNow)
      })
    },
  )

  /** The room that a row keeps while it is out of view, so that nothing moves. */
  const roomOf = (index: number) =>
    heights.length ? `${heights[index] ?? heights[0]}px` : undefined

  return { isInView, roomOf }
}
