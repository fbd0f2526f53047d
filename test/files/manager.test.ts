/*
 * Taps through the file dialogs of a page while a box at a loopback address holds the files. The
 * test checks both ends: what the dialogs show, and what the box then has on its disk or has
 * opened. Its steps build on one another, since the folder made while saving is later opened and
 * finally deleted.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { openPart } from '../browser'

const address = '127.0.17.14'
let box: Box
let open: Awaited<ReturnType<typeof openPart>>

beforeAll(async () => {
  box = await startBox({ address })
  open = await openPart('test/files', { host: address, query: `?box=${address}` })
})
afterAll(async () => {
  await open.close()
  box.stop()
})

const press = (name: string) => open.page.getByRole('button', { name, exact: true }).last().tap()
const row = (name: string) => open.page.locator('.row', { hasText: name })
/**
 * Each character has to be the name of a key now on the keyboard; the closing "confirm" accepts
 * the text.
 */
async function type(text: string) {
  for (const key of [...text, 'confirm']) {
    await open.page.locator('.keyboard').getByRole('button', { name: key, exact: true }).tap()
  }
}

test('a program is saved in a new folder, opened from there and deleted, by touch alone', async () => {
  const { page } = open
  await page.waitForFunction(() => globalThis.openFiles)
  // Not awaited here: the promise settles when the dialog is closed, which takes the taps below.
  const saved = page.evaluate(() => openFiles.saveProgramAs())
  await press('New folder')
  await page.locator('.field').last().tap()
  await type('cells')
  await press('Yes')

  await row('cells').tap()
  await press('Open')
  await expect.poll(() => page.locator('bdi').textContent()).toBe('/cells/')
  await page.locator('footer .field').tap()
  await type('plan')
  await press('Confirm')
  expect(await saved).toBe(true)
  expect(box.files.exists('/cells/plan.pro')).toBe(true)

  const opened = page.evaluate(() => openFiles.openProgram())
  // With no file chosen yet there is nothing to confirm.
  expect(await page.getByRole('button', { name: 'Confirm' }).getAttribute('aria-disabled')).toBe(
    'true',
  )
  await row('cells').tap()
  await press('Open')
  await row('plan').tap()
  await press('Confirm')
  expect(await opened).toBe(true)
  expect(box.openProgram.file).toBe('/cells/plan.pro')

  // The answer is dropped, because this dialog is left with "Cancel".
  void page.evaluate(() => openFiles.openProgram())
  await press('Batch')
  await row('ask-first').tap()
  await row('cells').tap()
  await press('Delete')
  await press('OK')
  await expect.poll(() => row('cells').count()).toBe(0)
  expect(box.files.exists('/ask-first.pro')).toBe(false)
  await press('Cancel')
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
}, 60_000)
