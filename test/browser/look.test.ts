/*
 * Measures screens in a browser for what a finger can hit and an eye can read. The app page visits
 * its main screens and the gallery shows the pieces of the kit, each once in every listed theme,
 * with `lookFaults` returning the faults as texts. One test feeds that helper a bad button to
 * prove that it does find faults. It overwrites the gallery, so it has to stay behind the
 * gallery's tests.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage, openPart, untilConnected } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { StopSource } from '../../box/controller/arm-power'

let open: Awaited<ReturnType<typeof openPage>>
let gallery: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  ;[open, gallery] = await Promise.all([openPage(), openPart('gallery')])
  // The visits below look for a Power Off button, so the arm has to be running.
  open.box.arm.power.mode = 'Running'
})
afterAll(() => Promise.all([open.close(), gallery.close()]))

const THEMES = ['orangeTheme', 'blueTheme', 'redTheme', 'steeringTheme']

test.each(THEMES)('in %s the screens can be hit by a finger, and read', async (theme) => {
  const { page } = open
  const button = (name: string) => page.getByRole('button', { name, exact: true }).first()
  await page.evaluate((name) => localStorage.setItem('theme', name), theme)
  // The page takes up the stored theme when it loads.
  await page.reload()
  await untilConnected(page)

  // Pairs of a button to tap and what shows that its screen is there. The order matters, as each
  // button must be on the screen that the step before has opened.
  const visits = [
    ['Home', button('Power Off')],
    ['Document', page.getByRole('cell', { name: 'ask-first.pro' })],
    ['Cancel', button('Power Off')],
    ['Move', button('Y')],
    ['Y', button('confirm')],
  ] as const
  for (const [name, shown] of visits) {
    await button(name).tap()
    await shown.waitFor()
    expect(await lookFaults(page), name).toEqual([])
  }
})

test.each(THEMES)(
  'in %s every piece of the kit can be hit by a finger, and read',
  async (theme) => {
    const { page, url } = gallery
    await page.goto(`${url}?theme=${theme}`)
    for (const name of ['Form', 'Node', 'Table']) {
      await page.getByRole('button', { name, exact: true }).tap()
      if (name === 'Table') await page.getByText('DI_2').tap()
      expect(await lookFaults(page), name).toEqual([])
    }
  },
)

test('what is small or faint is found', async () => {
  // Grey #888 on white gives 1.05 / (0.246 + 0.05), about 3.54, and without any padding the button
  // is also too small.
  await gallery.page.setContent('<button style="all: unset; color: #888">Go</button>')
  expect(await lookFaults(gallery.page)).toEqual([
    expect.stringContaining('px'),
    '"Go" has a contrast of 3.54',
  ])
})

test('the longest notices leave every key of the Move screen whole', async () => {
  const { page, box } = open
  box.settings.set({ lang: 'ru' })
  box.arm.power.pressEmergencyStop(
    StopSource.controlBox | StopSource.teachPendant | StopSource.handle,
  )
  await page.reload()
  await page.locator('html[lang=ru]').waitFor()
  await page.evaluate(() => (location.hash = '/move'))
  await expect.poll(() => page.getByRole('alert').count()).toBe(2)
  // The height in pixels that sticks out of the panel; 0 means that no key is cut off.
  const hidden = (panel: Element) => panel.scrollHeight - panel.clientHeight
  expect(await page.locator('.jog-panel').evaluate(hidden)).toBe(0)
})
