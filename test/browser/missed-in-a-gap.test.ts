/*
 * Silences the cable between the page and a box with a mobile base, and checks that the page
 * catches up when it speaks again. The page is opened once, while the module loads, and both tests
 * use it in turn. The first is about the arm and its program, the second about the base's own
 * socket, which can stay dead when the others are back.
 */
import { afterAll, expect, test } from 'vitest'
import { MOBILE_BOX } from '@box/subjects/mobile-base'
import { untilConnected } from '@test/helpers/browser'
import { openByCable } from '@test/helpers/cable'
import { openMonitor } from '@test/helpers/mobile-base'
import { powerUp } from '@test/helpers/power'

const open = await openByCable(MOBILE_BOX)
const { page, box, cable } = open
afterAll(open.close)
const button = (name: string) => page.getByRole('button', { name, exact: true })

test('after a gap that kills all connections the page learns what has happened meanwhile', async () => {
  await powerUp(box)
  await page.getByRole('banner').getByText('Running').waitFor()
  cable.silence()
  // Both the program and the collision come in the silence, so the page can know of them only by
  // asking afterwards.
  box.program.start('part = 42 while true do setLabel(2, "Wait") sleep(0.1) end')
  await expect.poll(() => box.program.variables.size).toBe(1)
  box.arm.collide()
  await page.waitForTimeout(2500)
  cable.speakAnew()
  await button('Manual Release').waitFor({ timeout: 20_000 })
  await page.getByText('part', { exact: true }).waitFor()

  // The box must regard the collision as told before the reload. After it the page has to find the
  // release out from the arm's state.
  await expect.poll(() => box.reports.unheardCollision).toBeUndefined()
  await page.reload() // the box won't tell it again
  await untilConnected(page)
  await button('Manual Release').waitFor()
  await button('Later').tap()
  box.program.abort()
}, 60_000)

test('"Connect" brings back the records of a mobile base whose socket has died unnoticed', async () => {
  const area = await openMonitor(open)
  await area.getByText('Normal').waitFor()
  cable.silence()
  await area.getByText('Disconnected').waitFor()
  const modeMenu = button('Manual Mode (Restricted)')
  // Here `and` narrows the same button to its disabled or enabled state, and `waitFor` then waits
  // for that state.
  await modeMenu.and(page.locator(':disabled')).waitFor()
  cable.speakAnew()
  await modeMenu.and(page.locator(':enabled')).waitFor() // only the base's socket is still dead
  await area.getByRole('tab', { name: 'Connect' }).tap()
  // The order may go by a connection that the browser doesn't know to be dead. Then the page says so, and it is repeated.
  await expect
    .poll(async () => {
      // Connect is tapped again in each round as long as it is enabled, until Disconnect is there.
      if (await button('Connect').and(page.locator(':enabled')).count())
        await button('Connect').tap()
      return button('Disconnect').count()
    })
    .toBe(1)
  await area.getByRole('tab', { name: 'Monitor' }).tap()
  await area.getByText('Normal').waitFor({ timeout: 15_000 })
}, 60_000)
