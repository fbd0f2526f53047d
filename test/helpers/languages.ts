import type { Page, Request } from 'playwright-core'
import { expect } from 'vitest'
import { contextOf, LANGUAGES, type Language } from '@/texts/rows'

/** As the host does it, on the page as it stands. */
export const showLanguage = (page: Page, language: Language) =>
  page.evaluate(async (language) => {
    const request = { request: true, method: 'setLanguage', params: { language }, id: 'language' }
    vuroJsBridge!.nativeToWebRpcBridge!(JSON.stringify(request))
    while (document.documentElement.lang !== language.replace('_', '-'))
      await new Promise((done) => setTimeout(done))
  }, language)

/** Gives a function that waits for the answers to all that the page has asked so far, and to what those lead to. */
export function watchRequests(page: Page) {
  const open = new Set<Request>()
  page.on('request', (request) => open.add(request))
  page.on('requestfinished', (request) => open.delete(request))
  page.on('requestfailed', (request) => open.delete(request))

  // A page that polls is never quiet, so there is a last round.
  return async function untilAnswered(rounds = 3) {
    await page.evaluate(() => new Promise(requestAnimationFrame))
    const asked = [...open]
    await expect
      .poll(() => asked.filter((one) => open.has(one)).map((one) => one.url()), { interval: 10 })
      .toEqual([])
    if (asked.length && rounds) await untilAnswered(rounds - 1)
  }
}

const isKey = (text: string) => contextOf(text) || /NameSpace|%\d|\{\}/.test(text)

async function textFaults(page: Page) {
  return (await page.evaluate(visibleTexts)).flatMap(({ text, isCut }) => [
    ...(isKey(text) ? [`raw: ${text}`] : []),
    ...(isCut ? [`cut off: ${text}`] : []),
  ])
}

const MORE_LOOKS = 10

/** Raw keys, unfilled marks and cut texts, in every language. The page is in English afterwards. */
export async function faultsInLanguages(page: Page, show: typeof showLanguage = showLanguage) {
  const first: { language: Language; faults: string[] }[] = []
  for (const language of [...LANGUAGES].reverse()) {
    await show(page, language)
    first.push({ language, faults: await textFaults(page) })
  }
  // What is cut alike in all languages is a name or a value, of any length.
  const isData = (fault: string) =>
    fault.startsWith('cut') && first.every(({ faults }) => faults.includes(fault))
  const doubtful = first.filter(({ faults }) => !faults.every(isData))

  // What slides in, or is being fitted, is whole a moment later.
  const found: string[] = []
  for (let { language, faults } of doubtful) {
    await show(page, language)
    for (let look = 0; look < MORE_LOOKS && !faults.every(isData); look++) {
      await page.evaluate(
        () => new Promise((done) => setTimeout(() => requestAnimationFrame(done), 100)),
      )
      faults = await textFaults(page)
    }
    found.push(...faults.filter((one) => !isData(one)).map((one) => `${language}, ${one}`))
  }
  if (doubtful.length) await show(page, 'en')
  return found
}

/** Runs in the page. What can be scrolled to is not cut off; what leaves its button or the sidebar is. */
function visibleTexts() {
  const found: { text: string; isCut: boolean }[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent!.trim()
    const parent = texts.currentNode.parentElement!
    if (!text || !parent.checkVisibility({ visibilityProperty: true })) continue
    const range = document.createRange()
    range.selectNode(texts.currentNode)
    const mayEnd = !!parent.closest('.tree-row') // a node's title has any length, and its form shows the rest
    found.push({ text, isCut: !mayEnd && isCut(range.getBoundingClientRect(), parent) })
  }
  return found

  function isCut(text: DOMRect, around: Element | null): boolean {
    if (!around) return false
    const { overflowX, overflowY, textOverflow, paddingRight } = getComputedStyle(around)
    if (overflowX === 'auto' && around.querySelector('table')) return false // only a table may be wider
    const isEdge = around.matches('button, aside, html')
    const box = around.getBoundingClientRect()
    const room = textOverflow === 'ellipsis' ? parseFloat(paddingRight) : 0 // an ellipsis keeps it free
    if (isEdge || overflowX !== 'visible')
      if (text.left < box.left - 1 || text.right > box.right - room + 1) return true
    if (/auto|scroll/.test(overflowY)) return false
    if (isEdge || overflowY !== 'visible')
      if (text.top < box.top - 4 || text.bottom > box.bottom + 4) return true
    if (around.matches('[role=dialog]')) return false // it lies over the page that it belongs to
    return isCut(text, around.parentElement)
  }
}
