import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { routes } from '@/start/routes'
import { contextOf, LANGUAGES } from '@/texts/rows'
import { openStart, untilConnected } from '@test/helpers/browser'
import { askPage, openHost } from '@test/helpers/host'

vi.mock('@/shell/Layout.vue', () => ({ default: {} })) // only the addresses are wanted

let open: Awaited<ReturnType<typeof openStart>>
let page: Page

beforeAll(async () => {
  open = await openStart()
  await open.page.goto('about:blank') // the host's page is the one that is tested
  page = await openHost(open)
  await untilConnected(page)
})
afterAll(() => open.close())

const isKey = (text: string) => contextOf(text) || /NameSpace|%\d|\{\}/.test(text)

test.each(routes[0].children!)('$path shows whole texts in all languages', async ({ path }) => {
  await page.goto(page.url().replace(/#.*/, `#${path}`))
  await page.waitForTimeout(500) // loads
  const faults: string[] = []
  for (const lang of LANGUAGES) {
    await askPage(page, 'setLanguage', { language: lang })
    const code = lang.replace('_', '-')
    await page.waitForFunction((code) => document.documentElement.lang === code, code)
    const texts = await page.evaluate(visibleTexts)
    faults.push(...texts.filter(({ text }) => isKey(text)).map(({ text }) => `${lang}: ${text}`))
    faults.push(...texts.filter(({ cut }) => cut).map(({ text }) => `${lang}, cut off: ${text}`))
  }
  expect(faults).toEqual([])
})

/** Runs in the page. What can be scrolled to is not cut off; what leaves its button is. */
function visibleTexts() {
  const found: { text: string; cut: boolean }[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent!.trim()
    const parent = texts.currentNode.parentElement!
    if (!text || !parent.checkVisibility({ visibilityProperty: true })) continue
    const range = document.createRange()
    range.selectNode(texts.currentNode)
    found.push({ text, cut: isCut(range.getBoundingClientRect(), parent) })
  }
  return found

  function isCut(text: DOMRect, around: Element | null): boolean {
    if (!around) return false
    const { overflowX, overflowY, textOverflow, paddingRight } = getComputedStyle(around)
    const isEdge = around.matches('button, html')
    const box = around.getBoundingClientRect()
    const room = textOverflow === 'ellipsis' ? parseFloat(paddingRight) : 0 // an ellipsis keeps it free
    if (isEdge || overflowX !== 'visible')
      if (text.left < box.left - 1 || text.right > box.right - room + 1) return true
    if (/auto|scroll/.test(overflowY)) return false
    if (isEdge || overflowY !== 'visible')
      if (text.top < box.top - 4 || text.bottom > box.bottom + 4) return true
    return isCut(text, around.parentElement)
  }
}
