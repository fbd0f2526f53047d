/*
 * Checks what surrounds the single screens: finding and connecting to a control box, layout, STOP,
 * the simulation switch and the page inside a host. The tests share one page and one box, and the
 * first test makes the connection that the following ones rely on. The last test leaves that page
 * so that two host pages can compete for the box.
 */
import type { Locator } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStart, untilConnected } from '@test/helpers/browser'
import { doubleTap } from '@test/helpers/finger'
import { callsOf, openHost, startPage } from '@test/helpers/host'
import { freeAddress } from '@test/helpers/address'

/**
 * Chosen before the box is opened, because the tests look for this address in the list and in the
 * question before connecting.
 */
const ADDRESS = await freeAddress()
let open: Awaited<ReturnType<typeof openStart>>

beforeAll(async () => {
  open = await openStart({ address: ADDRESS, name: 'Cell 4' })
})
afterAll(() => open.close())

const button = (name: string) => open.page.getByRole('button', { name, exact: true })

test('a new user finds the box in the list, connects, and stays connected after a reload', async () => {
  const { page } = open
  await startPage(page, open.url, { showIpDialog: ['list'] })
  await page.getByText('Searching for controller IP...').waitFor()
  await page.getByRole('cell', { name: ADDRESS, exact: true }).tap()
  await page.getByText(`Connection to Cell 4(${ADDRESS}) ?`).waitFor()
  await button('Confirm').tap()
  await untilConnected(page)

  // Its row still calls it connected when the operator has just left it.
  const list = page.getByRole('dialog')
  const row = list.getByRole('row', { name: ADDRESS })
  await button('Disconnect').tap()
  // This tap must not start a new connection: the list can be left with Return, and the row is
  // still called connected afterwards.
  await row.getByText('CONNECTED').tap()
  await list.getByRole('button', { name: 'Return' }).tap()
  await row.getByText('CONNECTED').waitFor()
  await list.getByRole('button', { name: 'Disconnect' }).tap()
  await row.tap()
  await button('Confirm').tap()
  await untilConnected(page)

  await button('I/O').tap()
  await page.waitForURL(/#\/io/)
  // Holding this answer keeps the page from finishing its start, so the second reload surely
  // interrupts it.
  const goOn = open.box.faults.hold('/api/settings/robot-name/info')
  // The request is awaited together with the reload, since it may be sent before the reload counts
  // as done.
  await Promise.all([page.waitForRequest('**/robot-name/info'), page.reload()])
  await page.reload() // it was still starting
  goOn()
  await untilConnected(page)
  // The screen is part of the address and must survive both reloads.
  expect(page.url()).toMatch(/#\/io/)
}, 60_000)

// Both sizes have the ratio 16:10, so the same fractions of the screen hold for both.
test.each([
  [1920, 1200],
  [1280, 800],
])(
  'at %i x %i the page fills the screen, and what a button opens stands beside it',
  async (width, height) => {
    const { page } = open
    await page.setViewportSize({ width, height })
    await page.reload()
    await untilConnected(page)
    // Turns pixels into fractions of the screen: a button from 0 to 121 on a width of 1920 has its
    // right edge at 0.063.
    const edges = async (part: Locator) => {
      const { x, y, ...size } = (await part.boundingBox())!
      return {
        left: x / width,
        right: (x + size.width) / width,
        middle: (y + size.height / 2) / height,
      }
    }
    // Two digits are compared by default, so the edge may miss the screen's by less than 0.005,
    // which is under 10 pixels at 1920.
    expect((await edges(button('STOP'))).right).toBeCloseTo(1)

    await button('Speed').tap()
    const [opener, slider] = [
      await edges(button('Speed')),
      await edges(page.getByRole('slider', { name: 'Speed' })),
    ]
    expect(opener.right).toBeCloseTo(0.063, 2) // as large as the design wants it
    expect(slider.middle).toBeCloseTo(opener.middle, 2)
    // The slider starts to the right of the button without covering it, and no more than a tenth
    // of the screen away.
    expect(slider.left - opener.right).toBeGreaterThan(0)
    expect(slider.left - opener.right).toBeLessThan(0.1)
    await button('Speed').tap()
  },
)

test('STOP turns the arm off, from any screen and right after a reload', async () => {
  const off = open.page.locator('header').getByText('PowerOff', { exact: true })
  const { power } = open.box.arm
  power.on()
  await expect.poll(() => power.mode).toBe('Idle')
  // The header must have dropped the old PowerOff, or the wait after STOP would be met before
  // anything happened.
  await off.waitFor({ state: 'hidden' })
  await doubleTap(button('STOP'), () => off.waitFor()) // in a fright
  // STOP is a toggle, yet the second of two quick taps must not release it. A tap after the pause
  // does.
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('true')
  await open.page.waitForTimeout(1000) // until nobody is frightened any more
  await button('STOP').tap()
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('false')
})

test('a change to the simulated arm that the controller refuses is told', async () => {
  const { switches } = open.box
  switches.trouble('setSim', { refuse: 1 })
  await button('Simulation').tap()
  await open.page.getByText('State error').waitFor()
  // Without a second argument the trouble ends, so that later calls are accepted again.
  switches.trouble('setSim')
})

test('a host names the control box, and takes the operator back when that is taken', async () => {
  await open.page.goto('about:blank') // lets go of the box
  const first = await openHost(open)
  await untilConnected(first)
  // No dialog means that the host's address was used without asking the operator.
  expect(await first.getByRole('dialog').count()).toBe(0)

  // The first host still holds the box, so this one is turned away.
  const second = await openHost(open)
  await second
    .getByText('Connection failed. This robot has been seized by another client.')
    .waitFor()
  // The host is called after the operator has confirmed the message, not as soon as it appears.
  expect(await callsOf(second)).not.toContain('jumpSearchDeviceActivity')
  await second.getByRole('button', { name: 'Confirm' }).tap()
  await expect.poll(() => callsOf(second)).toContain('jumpSearchDeviceActivity')
  await Promise.all([first.close(), second.close()])
})
