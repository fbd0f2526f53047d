/*
 * Walks through one operator's session over a slow cable: power up, jog, edit, play and save a
 * program, then STOP. The steps build on each other, so their order matters. At the end no toast
 * may have been noted on the way and no dialog may be left.
 */
import { expect, test } from 'vitest'
import { fileApi } from '@/shared/paths'
import { openByCable } from '@test/helpers/cable'
import { programScreen } from '@test/helpers/program'
import { main, wait } from '@test/helpers/programs'
import { noteToasts } from '@test/helpers/toasts'

test('where each answer takes 0.8 s, an operator does his work and reads no needless notice', async () => {
  // A delay of 400 on the way there and again on the way back makes the 0.8 s of the title.
  const open = await openByCable({}, { delay: 400 })
  const { page, box, close } = open
  const screen = programScreen(open)
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
  const status = (text: string) =>
    page.getByRole('banner').getByText(text, { exact: true }).waitFor()
  // Comes before the first tap, so that a toast that has vanished by the end is still in
  // shownToasts.
  await noteToasts(page)

  await button('Power on').tap()
  await button('Continue').tap()
  await button('Startup').tap()
  await status('Running')

  await button('Move').tap()
  await button('Step Mode').tap()
  await button('Joint1+').and(page.locator(':enabled')).waitFor()
  const [before] = box.arm.joints
  for (let taps = 0; taps < 3; taps++) await button('Joint1+').tap()
  // Joints are in radians: three taps of one degree add about 0.0524, and 0.0524 * 180 / π rounds
  // to 3. A tap lost or doubled by the delay would give 2 or 4.
  await expect.poll(() => Math.round(((box.arm.joints[0] - before) * 180) / Math.PI)).toBe(3)

  await screen.open()
  await screen.load('plan', main(wait(60)))
  await screen.play()
  await button('Pause').tap()
  await button('Resume').tap()
  await button('Pause').waitFor()
  await button('Stop').tap()
  await button('Play').waitFor()
  await screen.select('Wait: 60s')
  await screen.add('Comment')
  // Listening starts before Save is tapped, or a response could pass unnoticed.
  const isInstallationSaved = page.waitForResponse(`**${fileApi.saveFile}`)
  await screen.fileMenu('Save')
  await isInstallationSaved // it follows the program
  expect(String(box.files.read('/plan.pro'))).toContain('Comment')
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  await button('STOP').tap()
  await status('PowerOff')
  expect(await page.evaluate(() => shownToasts)).toEqual([])
  expect(await page.getByRole('dialog').allTextContents()).toEqual([])
  await close()
}, 120_000)
