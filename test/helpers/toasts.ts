import type { Page } from 'playwright-core'

declare global {
  var shownToasts: string[]
}

/**
 * A toast may come and go between two looks from outside, so the page notes each. Gives the way to wait for one that
 * was shown since the last that was waited for. A reload ends the noting.
 */
export async function noteToasts(page: Page) {
  await page.evaluate(() => {
    const noted = new WeakSet<Element>()
    globalThis.shownToasts = []
    new MutationObserver(() => {
      for (const toast of document.querySelectorAll('.toasts > *')) {
        if (!noted.has(toast)) shownToasts.push(toast.textContent!)
        noted.add(toast)
      }
    }).observe(document.body, { childList: true, subtree: true })
  })
  return (text: string) =>
    page.waitForFunction(
      (wanted) =>
        shownToasts.splice(0, shownToasts.findIndex((one) => one.includes(wanted)) + 1)[0],
      text,
    )
}
