const DURATION = 200 // ms

const easeInOutCubic = (p: number) => (p < 0.5 ? 4 * p ** 3 : 1 - (2 - 2 * p) ** 3 / 2)

let frame = 0

export const stopScrolling = () => cancelAnimationFrame(frame)

/** Brings the row to the middle of its list, unless all of it is in sight. */
export function scrollToRow(list: Element, row: Element) {
  stopScrolling()
  const [seen, own] = [list.getBoundingClientRect(), row.getBoundingClientRect()]
  if (own.top >= seen.top && own.bottom <= seen.bottom) return

  const [from, began] = [list.scrollTop, performance.now()]
  const way = own.top - seen.top - (seen.height - own.height) / 2
  function step() {
    const p = Math.min((performance.now() - began) / DURATION, 1)
    list.scrollTop = from + way * easeInOutCubic(p)
    if (p < 1) frame = requestAnimationFrame(step)
  }
  frame = requestAnimationFrame(step)
}
