/*
 * Checks two machine setups that change the program screen: a welding machine, which has a form
 * and a script in place of the node tree, and a box whose rule forbids edits during a run.
 */
import { expect, onTestFinished, test } from 'vitest'
import { main, waitFor } from '../../../box/examples/build'
import { openStart, untilConnected } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { programScreen } from '@test/helpers/program'
import { openWeldingPage } from '@test/helpers/welding'

test('a machine with one job shows its form and its script, and no nodes', async () => {
  const { page, box, close } = await openWeldingPage()
  onTestFinished(close)
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  await page.locator('aside').getByText('Welding', { exact: true }).tap()
  await page.getByRole('button', { name: 'New', exact: true }).tap()
  await page.getByRole('tabpanel').getByRole('button', { name: 'New Weld Seam' }).waitFor()
  expect(await page.getByRole('tree').count()).toBe(0)
  expect(await lookFaults(page)).toEqual([])

  await tab('Script').tap()
  await page.getByText('setLabel').first().waitFor()
  await tab('Command').tap()
  // The first look at the script has succeeded; now generating it is refused, and the page must
  // return to Command and not stay on an empty Script tab.
  box.faults.calls['/api/program/generate'] = { refuse: 500 }
  await tab('Script').tap()
  await page.getByRole('alert').waitFor()
  await expect.poll(() => tab('Command').getAttribute('aria-selected')).toBe('true')
})

test('where a running program may not be edited all is locked, and a tap on the form says why', async () => {
  const open = await openStart()
  onTestFinished(open.close)
  const { page, box } = open
  // The rule is set before the page connects, so it holds from the start of the session.
  box.switches.setEditRule('disable')
  await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  await untilConnected(page)
  await powerUp(box)
  const screen = programScreen(open)
  await screen.open()
  // DI03 is not set in this test, so the program keeps running while the locks are checked.
  await screen.load('waiting', main(waitFor('DI03')))
  await screen.select('Wait: DI03==High')
  await screen.button('Edit').tap()
  await screen.play()

  await page.getByText('Please do not make changes while the program is running.').waitFor()
  const noWait = screen.form.getByRole('radio', { name: 'No Wait' })
  for (const control of [
    noWait,
    screen.tile('Halt'),
    ...['Delete', 'New', 'Save'].map(screen.button),
  ])
    expect(await control.isDisabled()).toBe(true)
  // Playwright would otherwise wait for the disabled control to become enabled; `force` skips that
  // wait, and the tap brings up the explanation.
  await noWait.tap({ force: true })
  await page.getByText('You cannot edit a running program.').waitFor()
  expect(box.program.state).toBe('Running')
})
