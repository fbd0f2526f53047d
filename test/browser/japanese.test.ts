/*
 * Opens one page on a box set to Japanese and provokes messages that start in the box: job output,
 * installation and script errors, a collision and its log lines. The tests before the last wait
 * for a Japanese text to appear and then let englishIn look for Latin words left around it. Page
 * and box are shared, so a test has to get rid of its dialog before the next one looks at the last
 * dialog on the screen. The final test turns the matter round: words without a translation must
 * appear unchanged.
 */
import type { Locator } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import files from '@/texts/all'
import { openPage, untilConnected } from '@test/helpers/browser'
import { powerUp } from '@test/helpers/power'
import { openPanel } from '@test/helpers/settings'
import { column } from '../../tools/text-columns'

// What the box words itself arrives in English. None of that may be left on a Japanese screen.

const { page, box, close } = await openPage()
afterAll(close)
box.settings.set({ lang: 'ja' })
await page.reload()
await untilConnected(page)
await page.locator('html[lang=ja]').waitFor()

const texts = new Map(column(files, 'ja'))
/**
 * The key has to exist in the column. A missing one gives undefined, and a role looked up with an
 * undefined name matches by role alone.
 */
const ja = (key: string) => texts.get(key)!
const button = (key: string, within: Locator = page.locator('body')) =>
  within.getByRole('button', { name: ja(key), exact: true }).last()
const dialog = page.getByRole('dialog').last()
const goTo = (address: string) => page.evaluate((address) => (location.hash = address), address)

/** Words in Latin letters, but for names. */
async function englishIn(part: Locator, ...names: string[]) {
  // allInnerTexts does not wait, and no match gives an empty string that would pass as free of
  // English. Callers therefore wait for a known text first.
  const shown = (await part.allInnerTexts()).join(' ')
  const text = names.reduce((rest, name) => rest.replaceAll(name, ''), shown)
  // Runs of one or two letters pass, such as OK or mm. With the names nil and grip taken out,
  // "grip nil" leaves an empty list.
  return text.match(/[A-Za-z]{3,}/g) ?? []
}

test('a firmware update, and its failure', async () => {
  await openPanel(page, 'Update')
  await button('Install', page.getByRole('row').filter({ hasText: 'firmware_update-1.3.0' })).tap()
  // Set before the tap, so that the job halts with its first line still on screen; the failure is
  // let in afterwards.
  box.switches.setJobTrouble('standsStill')
  await button('Update', dialog).tap()
  await dialog.getByText(ja('enter app mode SUCCEED.')).first().waitFor()
  box.switches.setJobTrouble('fails')
  await dialog.getByText(ja('The operation was broken off')).waitFor()
  expect(await englishIn(dialog, 'firmware_update')).toEqual([])
  await button('Exit', dialog).tap()
})

test('a plug-in that fails to install', async () => {
  await goTo('/app')
  await page.getByRole('tab', { name: ja('app.All Apps') }).tap()
  await page.locator('.app-card', { hasText: 'Shift Planner' }).tap()
  box.switches.failNextInstallation(10010)
  await button('app.Install', page.locator('[role=dialog].drawer')).tap()
  await dialog.getByText(ja('app.File link error')).waitFor()
  expect(await englishIn(dialog, 'shift-planner')).toEqual([])
  await page.reload() // takes dialog and drawer away
  await untilConnected(page)
})

test('a script error', async () => {
  await powerUp(box)
  // A row holds the script, a Japanese fragment to wait for, and the Latin words that may stay in
  // the message.
  for (const [script, said, ...names] of [
    ['grip()', '呼び出そうとしました', 'nil', 'grip'],
    ['setTcp("Nozzle")', 'がありません', 'TCP', 'Nozzle'],
    ['if true then', 'が必要です', 'end', 'eof'],
  ]) {
    box.program.start(script)
    await dialog.getByText(said).waitFor()
    await dialog.getByText(ja('Program node:')).waitFor()
    expect(await englishIn(dialog, ...names)).toEqual([])
    await dialog.getByRole('button', { name: 'OK' }).tap()
    await dialog.waitFor({ state: 'detached' })
  }
})

test('a collision: its message, its lines in the log, its report', async () => {
  // Lines left by earlier tests would otherwise be searched for English too.
  box.log.entries = []
  box.switches.collide(1000)
  await page.getByRole('dialog').getByText('衝突を検出しました').waitFor()
  expect(await englishIn(page.getByRole('dialog'))).toEqual([])

  await goTo('/dashboard')
  await page.reload() // takes the message away
  await page.getByRole('tab', { name: ja('Log') }).dispatchEvent('click')
  const log = page.locator('.feed')
  await log.getByText('衝突を検出しました').waitFor()
  await log.getByText(ja('ProtectiveStop')).waitFor()
  expect(await englishIn(log)).toEqual([])

  await goTo('/logCenter')
  const report = page.locator('.record', { hasText: '衝突を検出しました' }).first()
  await report.dispatchEvent('click')
  const drawer = page.locator('[role=dialog].drawer')
  await drawer.getByText(ja('Diagnostic Code')).waitFor()
  expect(await englishIn(report)).toEqual([])
  expect(await englishIn(drawer, 'Download/00RLogs')).toEqual([])
})

test('what no row knows shows as it came', async () => {
  // The values fill the braces in order. The first one is shaped like a text key, as app.Install
  // is, and still has to come out as app.pump.
  box.log.pass('WARNING', 'Feeder {} holds {} parts', ['app.pump', '3'])
  await goTo('/dashboard')
  await page.getByText('Feeder app.pump holds 3 parts').waitFor()

  box.signals.configure('DO00', { name: 'app.pump' })
  await goTo('/io')
  await page.getByRole('main').getByText('app.pump', { exact: true }).waitFor()
})
