import { afterAll, expect, test } from 'vitest'
import { enterInto, openPage } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage, replaceInstallation, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { typeInto } from '@test/helpers/settings'

const open = await openPage()
afterAll(open.close)
const { page, box } = open
const { axes } = box.arm

const groups = () => box.installation.data.axisGroups
const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
const card = (name: string) => page.getByRole('region', { name: new RegExp(`\\] ${name}$`) })
const onCard = (axis: string, name: string) => card(axis).getByRole('button', { name, exact: true })
const see = (text: string) => page.getByText(text).first().waitFor()
const typeNumber = (field: string, digits: string) => enterInto(button(field), digits)
async function choose(select: string, option: string) {
  await page.getByRole('combobox', { name: select }).tap()
  await page.getByRole('option', { name: option }).tap()
}

test('position and status are live; a zero is set, or the operator hears that it was not', async () => {
  axes.motion.joints = [0.25, Math.PI / 2]
  await openInstallationPage(open, 'ExternalAxis')
  await card('Track').getByText('250.00 mm').waitFor()
  await card('Turntable').getByText('90.00 °', { exact: true }).waitFor()

  box.faults.calls.setExtAxisZero = { refuse: -218 }
  await onCard('Track', 'Set Zero').tap()
  await see('The zero of Track could not be set.')
  delete box.faults.calls.setExtAxisZero
  await onCard('Track', 'Set Zero').tap()
  await card('Track').getByText('0.00 mm', { exact: true }).waitFor()
  expect(await shownName(page)).not.toContain('*')

  box.switches.silenceAxis('Track', true)
  await card('Track').getByText('Abnormal').waitFor()
  expect(await onCard('Track', 'Set Zero').isDisabled()).toBe(true)
  box.switches.silenceAxis('Track', false)
})

test('an axis is removed from every group, added with its kind and completed; the stroke holds', async () => {
  await onCard('Track', 'Remove').tap()
  await button('Delete').tap()
  await card('Track').waitFor({ state: 'detached' })
  expect(groups().map(({ children }) => children.length)).toEqual([1, 1])

  await button('Add Axis').tap()
  await see('Not Added')
  await page.getByRole('dialog').getByRole('button', { name: 'Add' }).tap()
  await button('Confirm').tap()
  await choose('Coordinate', 'Rail')
  expect(await button('Complete').isDisabled()).toBe(true)
  await typeNumber('Counts per Meter:', '500')
  await typeNumber('Maximum', '800')
  await typeNumber('Minimum', '900')
  expect([await button('Complete').isDisabled(), await lookFaults(page)]).toEqual([true, []])
  await typeNumber('Minimum', '0')
  await button('Complete').tap()
  await see('0.00 mm ~ 800.00 mm')
  expect(groups()[0].children[1]).toMatchObject({ type: 1, tickPerMeter: 500, hasDefined: true })

  await powerUp(box)
  expect(await axes.move([0.9], 1, 1, [0])).toBe(-18)
})

test('a new group gets a free name and one axis, which Move to Zero drives alone', async () => {
  axes.motion.joints = [0.25, 0.5]
  await button('Add').tap()
  await see('Axis Group_1')
  await typeInto(page, 'Name', 'Positioner')
  await button('Confirm').tap()
  await page.getByRole('dialog', { name: 'Name Already Used' }).getByRole('button').tap()
  await typeInto(page, 'Name', 'Table')
  await button('Confirm').tap()
  await button('Add to Axis Group').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Add' }).tap()
  await choose('Main Axis', '[2] Turntable')
  await expect.poll(() => groups()[2].primaryAxisName).toBe('Turntable')

  await onCard('Turntable', 'Move to Zero').tap()
  await page.getByRole('tab', { name: 'Robot' }).tap()
  await see('Joint1')
  expect(await button('Joint1').count()).toBe(0) // "Auto" is for the axis: the arm takes no target
  const finger = await fingerOn(page)
  await finger.holdUntil('Auto', axes.motion, () => axes.motion.joints[1] === 0)
  expect(axes.motion.joints).toEqual([0.25, 0])
  await button('Finish').tap()

  await button('More').tap()
  await page.getByRole('menuitem', { name: 'Delete' }).tap()
  await button('Delete').tap()
  await page.getByRole('heading', { name: 'Positioner' }).waitFor()
})

test('a question about an axis goes with its installation', async () => {
  await onCard('Turntable', 'Positioner').tap()
  await see('Select External Axis Type')
  replaceInstallation(box)
  await page.getByText('Select External Axis Type').waitFor({ state: 'detached' })
})

test('an axis that the controller does not know is abnormal', async () => {
  const [all, ...named] = groups()
  const lift = { ...all.children[0], id: 'Lift', name: 'Lift' }
  box.installation.set({ axisGroups: [{ ...all, children: [...all.children, lift] }, ...named] })
  await openInstallationPage(open, 'ExternalAxis')
  await card('Lift').getByText('Abnormal').waitFor()
})
