/*
 * Checks the log tab on a box without event reports: that a long log is filtered and followed
 * while few rows are drawn, and that its package is downloaded a single time.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage } from '@test/helpers/browser'

let open: Awaited<ReturnType<typeof openPage>>
beforeAll(async () => {
  open = await openPage({ capabilities: { hasEventReport: false } }) // without reports the log is downloaded
})
afterAll(() => open?.close())

test('a long log costs little, follows the box, and is brought here once', async () => {
  const { box, page } = open
  // Odd numbers are INFO and even ones ERROR, so hiding Info takes away 4999 and leaves 5000.
  for (let i = 1; i <= 5000; i++) box.log.pass(i % 2 ? 'INFO' : 'ERROR', `Entry ${i}`)
  await page.getByRole('tab', { name: 'Log' }).tap()
  const entry = (text: string) => page.getByText(text, { exact: true })
  const infos = page.getByRole('group').getByRole('button', { name: 'Info' })
  await entry('Entry 5000').waitFor()
  await infos.tap()
  await entry('Entry 4999').waitFor({ state: 'detached' })
  // Arrives while Info is hidden, and must be there when it is shown again.
  box.log.pass('INFO', 'Meanwhile')
  box.log.pass('ERROR', 'The end')
  await entry('The end').waitFor()
  await infos.tap()
  await entry('Meanwhile').waitFor()
  expect(await page.locator('.feed .row').count()).toBeLessThan(20)

  // The box answers more slowly than it is asked: a late answer must not bring the package again.
  box.faults.calls['/api/log/compress-process'] = { delay: 1600 }
  const files: string[] = []
  page.on('download', (download) => files.push(download.suggestedFilename()))
  await page.getByRole('button', { name: 'Download' }).tap()
  await page.getByRole('button', { name: 'Select' }).tap()
  await page.getByRole('status').waitFor()
  await page.getByRole('status').waitFor({ state: 'detached' })
  // Longer than the delay of 1600 ms, so an answer still on its way has come before the files are
  // counted.
  await page.waitForTimeout(1800)
  expect(files).toEqual([expect.stringMatching(/^log-.*\.zip$/)])
})
