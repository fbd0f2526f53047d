/*
 * Checks what becomes of a STOP, a held welding arc and a half-finished tap when the link between
 * page and control box falls silent. Each test opens its own page over a cable, interrupts that
 * cable at a chosen moment and compares what the page shows with the state of the box, since the
 * two differ during a gap. No state is shared between the tests, which is why the first can run
 * once per holder side by side.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { HOLDERS, openByCable } from '@test/helpers/cable'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage } from '@test/helpers/installation'
import { near } from '@test/helpers/near'
import { powerUp } from '@test/helpers/power'
import { WELDING_BOX } from '@test/helpers/welding'

// Side by side: most of it is waiting. A busy machine needs half a minute to open three pages.
test.concurrent.for(HOLDERS)(
  'a STOP in a silence stops the arm after it, and nothing else: %s',
  { timeout: 120_000 },
  async (holder, { expect }) => {
    const { page, box, cable, close } = await openByCable({}, { holder })
    const button = (name: string) => page.getByRole('button', { name, exact: true })
    await powerUp(box)
    await page.getByRole('banner').getByText('Running').waitFor()
    box.program.start('while true do sleep(0.1) end')
    await button('Pause').waitFor()
    const before = box.arm.joints

    cable.silence()
    await button('STOP').tap()
    await page.getByText('The stop has not reached the robot').waitFor()
    await wait(12_000)
    // The program still runs 12 s after the tap, so the press has not got through, and the
    // PowerOff polled for below can come only after the link is back.
    expect(box.program.state).toBe('Running')
    cable.speakAnew()
    await expect.poll(() => box.arm.power.mode).toBe('PowerOff')

    await page.getByText('The stop has not reached the robot').waitFor({ state: 'hidden' })
    await page.getByRole('banner').getByText('PowerOff').waitFor()
    expect(await page.getByRole('dialog').count()).toBe(0)
    expect(await button('STOP').getAttribute('aria-pressed')).toBe('true')
    expect([box.program.state, box.arm.joints]).toEqual(['Stopped', near(before)])
    await close()
  },
)

test('an arc that is held by hand ends when no emergency stop could be heard', async () => {
  const open = await openByCable(WELDING_BOX)
  await powerUp(open.box)
  await openInstallationPage(open, 'weldingWelder')
  const finger = await fingerOn(open.page)
  await finger.press('Manual Tack Weld')
  const isBurning = () => open.box.welder.isOn('arc_port')
  await expect.poll(isBurning).toBe(true)
  open.cable.silence('controller') // the welder's own service still hears the page
  // The finger is not lifted, so the end of the arc cannot come from a release. The limit of 1500
  // ms replaces the poll's default of one second.
  await expect.poll(isBurning, { timeout: 1500 }).toBe(false)
  await open.close()
})

test('nothing is switched behind a gap that began while the finger was still on the button', async () => {
  const { page, box, cable, close } = await openByCable()
  await powerUp(box)
  await page.getByRole('navigation').getByText('I/O').tap()
  const output = page.getByRole('switch', { name: 'DO00', exact: true })
  await output.tap({ trial: true }) // it stands still, and nothing covers it
  const { x, y } = (await output.boundingBox())!
  const finger = await fingerOn(page)
  // Pressed by coordinates, 20 px inside the corner of the switch, because the press and the lift
  // must be separate steps with the silence between them.
  await finger.pressAt(x + 20, y + 20)
  await wait(150) // the controller is heard meanwhile
  cable.silence()
  await wait(100) // what was on its way to the page has come
  await finger.lift()
  await page.getByText('There is no connection to the controller').waitFor()
  cable.speak()
  // The output is 0 from the beginning, so a poll would pass at once. The second gives a late
  // command time to arrive and fail the test.
  await wait(1000)
  expect(box.switches.getSignal('DO00')).toBe(0)
  await close()
})
