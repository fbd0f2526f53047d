/*
 * Opens a page customized for welding and checks that a new program has a form and a script tab
 * but no node tree.
 */
import { expect, onTestFinished, test } from 'vitest'
import { openPage } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'

test('a machine with one job shows its form and its script, and no nodes', async () => {
  const { page, box, close } = await openPage({
    customization: { enableWeld: 1, enableWelding: true },
  })
  onTestFinished(close)
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  await page.locator('aside').getByText('Welding', { exact: true }).tap()
  await page.getByRole('button', { name: 'New', exact: true }).tap()
  await page.getByRole('tabpanel').getByRole('heading', { name: 'Welding' }).waitFor()
  expect(await page.getByRole('tree').count()).toBe(0)
  expect(await lookFaults(page)).toEqual([])

  await tab('Script').tap()
  await page.getByText('setLabel').first().waitFor()
  await tab('Command').tap()
  // Set only after the script has been shown once, so it is the second request that fails. The
  // page has to raise an alert and go back to the Command tab.
  box.faults.calls['/api/program/generate'] = { refuse: 500 }
  await tab('Script').tap()
  await page.getByRole('alert').waitFor()
  await expect.poll(() => tab('Command').getAttribute('aria-selected')).toBe('true')
})
