import { afterAll, describe, expect, test } from 'vitest'
import { openPage, tapKeys } from '@test/helpers/browser'
import { openInstallationPage } from '@test/helpers/installation'
import { powerUp } from '@test/helpers/power'
import { programScreen, SIDES } from '@test/helpers/program'
import { main, setOutput, waitFor } from '@test/helpers/programs'

describe.each(Object.entries(SIDES))('a %s', async (_side, options) => {
  const open = await openPage(options)
  const { page, box } = open
  afterAll(open.close)

  const area = page.locator('.page-area')
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const row = (name: string) => area.locator('.row', { hasText: name })
  async function rename(from: string, to: string, by: string) {
    await row(from).getByRole('button', { name: by, exact: true }).tap()
    await page.locator('.keyboard input').fill(to)
    await tapKeys(page, 'confirm')
    await row(to).waitFor()
  }

  test('follows the renamed signals of Profinet and EtherNet/IP, and runs with them', async () => {
    const screen = programScreen(open)
    await powerUp(box)
    await openInstallationPage(open, 'Profinet')
    await area.getByRole('switch').tap()
    await area.getByText('Master station is disconnected').waitFor()
    await screen.open()
    await screen.load(
      'buses',
      main(
        waitFor('PN_BoolIn01'),
        setOutput('EIP_4', true),
        waitFor('EIP_0'),
        setOutput('PN_BoolOut02', true),
      ),
    )

    await openInstallationPage(open, 'Profinet')
    await button('View Address Table').tap()
    await page.getByRole('button', { name: 'SLOT5' }).tap()
    await rename('Bool[1]', 'Go', 'Rename')
    await page.getByRole('button', { name: 'SLOT4' }).tap()
    await rename('Bool[2]', 'Done', 'Rename')
    await page.getByRole('dialog').getByRole('button', { name: 'Close', exact: true }).tap()
    await openInstallationPage(open, 'EtherNetIp')
    await area.getByRole('tab', { name: 'Signals' }).tap()
    await rename('EIP_0', 'Clamped', 'Name')
    await rename('EIP_4', 'Valve', 'Name')

    await screen.open()
    await expect
      .poll(async () => String(await screen.rows()))
      .toMatch(/^[^!]* Wait.*Go[^!]* Set Valve=[^!]* Wait.*Clamped[^!]* Set Done=/)
    await screen.play()
    await screen.untilRunState('Running')
    box.switches.setInput('Go', true)
    await expect.poll(() => box.switches.getSignal('Valve')).toBe(1)
    expect(box.switches.getSignal('Done')).toBe(0)
    box.switches.setInput('Clamped', true)
    await screen.untilRunState('Stopped')
    expect(box.switches.getSignal('Done')).toBe(1)
  })
})
