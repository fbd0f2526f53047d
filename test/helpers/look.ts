import type { Page } from 'playwright-core'

/**
 * What is in sight and too small for a finger (44 px), or hard to read (a contrast below 4.5 to 1). What can't be used
 * now may be faint.
 */
export const lookFaults = (page: Page) =>
  // As a text, since a compiler may add helpers of its own to a function.
  page.evaluate<string[]>(`{ const __name = (f) => f; (${measure})() }`)

function measure() {
  const TARGETS = 'button, input, [role=slider], tr[aria-selected]'
  const OFF = ':disabled, [aria-disabled=true], .off'

  function isInSight(element: Element) {
    const { left, top, width, height } = element.getBoundingClientRect()
    const hit = document.elementFromPoint(left + width / 2, top + height / 2)
    return !!width && !!hit && (element.contains(hit) || hit.contains(element))
  }

  const pen = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!
  /** Of colours laid over each other, on white. */
  function luminance(colours: string[]) {
    for (const colour of ['white', ...colours]) {
      pen.fillStyle = colour
      pen.fillRect(0, 0, 1, 1)
    }
    const [red, green, blue] = [...pen.getImageData(0, 0, 1, 1).data]
      .map((part) => part / 255)
      .map((part) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4))
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue
  }
  const groundsOf = (element: Element | null): string[] =>
    element ? [...groundsOf(element.parentElement), getComputedStyle(element).backgroundColor] : []

  function contrastOf(element: Element) {
    const grounds = groundsOf(element)
    const both = [grounds, [...grounds, getComputedStyle(element).color]].map(luminance)
    return (Math.max(...both) + 0.05) / (Math.min(...both) + 0.05)
  }

  return [...document.body.querySelectorAll('*')].filter(isInSight).flatMap((element) => {
    const name = element.ariaLabel ?? element.textContent!.trim()
    const { width, height } = element.getBoundingClientRect()
    const hasText = [...element.childNodes].some((node) => node instanceof Text && node.data.trim())
    const contrast = hasText && !element.closest(OFF) ? contrastOf(element) : Infinity
    const isSmall = element.matches(TARGETS) && Math.min(width, height) < 43.9
    return [
      ...(isSmall ? [`"${name}" is ${width} x ${height} px`] : []),
      ...(contrast < 4.5 ? [`"${name}" has a contrast of ${contrast.toFixed(2)}`] : []),
    ]
  })
}
