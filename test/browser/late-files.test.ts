/*
 * Slows down, holds back or refuses the page's script and text files, and checks what the operator
 * gets to see meanwhile. The page starts in English and turns Chinese on connecting, so a text in
 * the wrong language gives away a screen shown too early. One page serves the whole file, and its
 * route handlers stay in force from test to test until they are removed near the end. The order of
 * the tests therefore matters.
 */
import { setTimeout } from 'node:timers/promises'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStart, untilConnected } from '@test/helpers/browser'

let open: Awaited<ReturnType<typeof openStart>>

beforeAll(async () => {
  open = await openStart()
  open.box.settings.set({ lang: 'zh_CN' })
  await open.page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(open.page)
})
afterAll(() => open.close())

/**
 * Joins the addresses of the resources loaded so far into one string, which a pattern can be
 * polled against.
 */
const fetched = () =>
  open.page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .map(({ name }) => name)
      .join(),
  )

test('a screen is shown only when its own texts have come', async () => {
  const { page } = open
  await page.route('**/assets/*.js', async (route) => {
    const response = await route.fetch()
    // Picks out the file with the Chinese texts by its content and delays it by 1.5 s, while other
    // scripts pass at once.
    if ((await response.text()).includes('步进模式')) await setTimeout(1500) // long after the code
    await route.fulfill({ response })
  })
  await page.getByRole('navigation').getByText('移动').tap()
  // Ends with whichever word is seen first. A screen drawn before its texts would show Step Mode
  // and be caught, even if it were corrected later.
  const firstShown = await page.waitForFunction(
    () => /Step Mode|步进模式/.exec(document.body.textContent)?.[0],
  )
  expect(await firstShown.jsonValue()).toBe('步进模式')
})

test('a tap on the screen that is shown calls off the one that still loads', async () => {
  const { page } = open
  let letThrough!: () => void
  // The executor runs at once, so letThrough is set before a route can wait for the promise.
  const isLetThrough = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route('**/assets/*.js', (route) => isLetThrough.then(() => route.continue()))
  // Begun before the tap, since a request sent earlier than the wait would be missed.
  const asked = page.waitForRequest('**/assets/*.js')
  await page.getByRole('navigation').getByText('I/O').tap()
  await asked
  await page.getByRole('navigation').getByText('移动').tap()
  letThrough()
  await (await asked).response()
  await setTimeout(1000) // in which the other screen would come
  expect(page.url()).toMatch(/#\/move$/)
})

test('a dialog that was fetched ahead opens when no more files can be had', async () => {
  const { page } = open
  // The file must have arrived before the next line cuts off the assets, or the dialog would have
  // nothing to open from.
  await expect.poll(fetched).toMatch(/SafetySummary-[\w-]+\.js/)
  await page.route('**/assets/**', (route) => route.abort())
  await page.getByRole('button', { name: '安全设置' }).tap()
  await page.getByRole('dialog').waitFor()
  await page.getByRole('dialog').getByRole('button').last().tap()
})

test('the page is loaded anew for a screen that the web server no longer has, once it has another page', async () => {
  const { page } = open
  const reload = page.getByRole('dialog').getByRole('button', { name: '重新加载' })
  // Matches just the page itself. The assets are still refused by the handler of the test before,
  // so neither the screen nor a new page can be had.
  const server = (url: URL) => url.pathname === '/'
  await page.route(server, (route) => route.abort())
  await page.getByRole('navigation').getByText('配置').tap()
  await page.getByText('无法加载此部分').waitFor()
  await reload.tap()
  // With the page refused, the first tap must leave the dialog standing for another try.
  await reload.waitFor()
  await page.unrouteAll()
  // Waits for the load event from before the tap, so that a quick reload is not missed.
  await Promise.all([page.waitForEvent('load'), reload.tap()])
})

test('the page starts and connects without any texts', async () => {
  const { page } = open
  await page.route(/assets\/(zh_CN|en)-/, (route) => route.abort())
  await page.reload()
  await untilConnected(page)
})
