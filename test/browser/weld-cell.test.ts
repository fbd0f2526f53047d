import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { WeldingIoCommand } from '@/shared/wire/welding-cell'
import { tapKeys } from '@test/helpers/browser'
import { openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { noteToasts } from '@test/helpers/toasts'
import { openWeldingPage } from '@test/helpers/welding'

// Commands wait and lamps stay, however slow the machine is.
const open = await openWeldingPage({ cellCommandLife: 600_000, cellPulse: 600_000 })
const { page, box } = open
const { arm, installation, faults, switches } = box
const told = await noteToasts(page)
afterAll(open.close)
afterEach(() => faults.mendCalls())
beforeAll(async () => {
  await powerUp(box)
  await page.getByRole('banner').getByText('Running').waitFor()
})

const SAVE = '/api/welding/reference-point/save-control-config'
const refuseSave = (message: string) => (faults.calls[SAVE] = { refuse: { code: 400, message } })
const [ADDED, FAILED, WELDER_LAMP, ERROR_LAMP] = ['DO00', 'DO01', 'DO02', 'DO03']

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toggle = (name: string) => page.getByRole('switch', { name })
const select = (name: string) => page.getByRole('combobox', { name, exact: true })
const dialog = (about: string) => page.getByRole('dialog').filter({ hasText: about })
const answer = (about: string, name: string) => dialog(about).getByRole('button', { name }).tap()
const press = (...types: WeldingIoCommand['type'][]) => types.forEach(switches.pressCellButton)
const lamp = (name: string) => expect.poll(() => switches.getSignal(name))
const isPromptOff = () => installation.data.weldRunOptions.isPromptOff

async function typeNumber(field: string, digits: string) {
  await button(field).tap()
  await tapKeys(page, ...digits, 'confirm')
}

test('a torch is edited without a switch for its inertia, and reaches the arm by Set Now', async () => {
  const about = await openInstallationPage(open, 'about')
  await expect.poll(() => about.locator('dd').allInnerTexts()).toEqual(['1.4.2', '2.1.0', '--', '--'])

  await openInstallationPage(open, 'weldingConfig')
  await page.getByRole('tab', { name: 'Welding Torch Dynamics' }).tap()
  await page.locator('.named-list').getByText('Water-cooled').tap()
  await typeNumber('XY', '0.5')
  await expect.poll(() => installation.data.torches[1].inertiaMatrix![3]).toBe(0.0005)
  expect(arm.payload.mass).toBe(0)
  await button('Set Now').tap()
  await answer('Successfully set', 'OK')
  expect(arm.payload).toMatchObject({ torch: 'Water-cooled', name: undefined, mass: 1.9 })
  expect(await shownName(page)).toContain('*')
})

test('the run prompt goes only after its warning, or once I/O control has been saved', async () => {
  await openInstallationPage(open, 'weldingConfig')
  expect(await lookFaults(page)).toEqual([])
  await toggle('Run Prohibited Prompt').tap()
  await answer('Run Program', 'Cancel')
  await select('Start Program').tap()
  await page.getByRole('option', { name: 'DI12' }).tap()

  refuseSave('Not on')
  await toggle('I/O Control').tap()
  await told('Not on')
  await toggle('Cyclic Run').tap() // changes go in turn
  await expect.poll(() => installation.data.weldRunOptions.isCyclic).toBe(true)
  expect(isPromptOff()).toBe(false)
  await toggle('Cyclic Run').and(page.locator('[aria-checked=true]')).tap()

  faults.mendCalls()
  await toggle('I/O Control').tap()
  await expect.poll(isPromptOff).toBe(true)
  expect(installation.data.weldCell).toMatchObject({
    control_enable: true,
    start_port: 12,
    wire_feed_output_port: installation.data.welderCommunication.io_conf.wire_port,
  })
  await expect.poll(() => select('Start Program').isDisabled()).toBe(true)

  // The buttons live on when switching off has failed.
  refuseSave('Not off')
  await toggle('I/O Control').tap()
  await told('Not off')
  press('ArcSwitch')
  await lamp(WELDER_LAMP).toBe(1)
})

test('the error lamp is lit by a dialog, which its button closes', async () => {
  box.reports.send(1, 'INFO', 'Program', 'Look', 'A message', 0)
  await lamp(ERROR_LAMP).toBe(1)
  press('ClearError')
  await lamp(ERROR_LAMP).toBe(0)
  expect(await dialog('A message').count()).toBe(0)
})
