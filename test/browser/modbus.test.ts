/*
 * Drives the Modbus page in a browser with taps and an on-screen keyboard, and checks the outcome
 * both on the page and in the simulated box behind it. A helper opens a page and returns locators
 * and gestures bound to it; one suite uses it with default options, the other with an older
 * interface version, and both begin with the same rename test. Device values, refusals and
 * installation data are set directly on the box. The tests of a suite share one page and one box
 * and run in order, so a later test can rest on an earlier one: the signal Tray exists only after
 * the rename.
 */
import type { Locator } from 'playwright-core'
import { afterAll, describe, expect, test } from 'vitest'
import { ModbusSignalType } from '@/shared/wire/modbus'
import { openPage, tapKeys } from '@test/helpers/browser'
import {
  fileMenu,
  openInstallationPage,
  replaceInstallation,
  shownName,
} from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { programScreen } from '@test/helpers/program'
import { main, setOutput, waitFor } from '@test/helpers/programs'
import type { BoxOptions } from '../../box/box'

const API = '/api/installation/feildbus/modbus'
const { digitalInput, digitalOutput, registerOutput } = ModbusSignalType

/**
 * Locators are looked up at the moment of use, so those made here stay valid when the page is
 * reopened or redrawn. The methods reach each other through the variable `operator` and not
 * through `this`, which lets the suites destructure them and hand `renameUnderProgram` to `test`
 * as it is.
 */
async function operatorAt(options?: Partial<BoxOptions>) {
  const open = await openPage(options)
  const { page, box } = open
  const area = page.locator('.page-area')
  // The name must match exactly. That keeps "Test" apart from "Retest", which is how the tests
  // tell a unit without a result from one that has been tested.
  const role =
    (kind: 'button' | 'combobox' | 'checkbox' | 'switch') =>
    (name: string, within: Locator = area) =>
      within.getByRole(kind, { name, exact: true })
  const [button, select] = [role('button'), role('combobox')]
  // The exact match on the name keeps Part_weight from also finding the row of Part_weight_2; a
  // tap fails when its locator matches two elements. After a rename the old name finds no row.
  const row = (name: string) =>
    area.locator('.row').filter({ has: page.getByLabel('Name').getByText(name, { exact: true }) })
  const tab = (name: string) => area.getByRole('tab', { name }).tap()

  const operator = {
    ...open,
    area,
    button,
    select,
    checkBox: role('checkbox'),
    toggle: role('switch'),
    row,
    // Reads the data at each call, because `installation.set` can put another object in place of
    // the one read before.
    setup: () => box.installation.data.modbus,
    names: () => button('Name', area.locator('.row')).allInnerTexts(),
    valueOf: (name: string) => button('Value', row(name)).textContent(),
    shows: (text: string) => page.getByText(text).first().waitFor(),
    async show(name: string) {
      await openInstallationPage(open, 'MODBUS')
      await tab(name)
    },
    // A field is a button that opens the keyboard. `fill` replaces the whole text, so the old
    // value needs no deleting, and the entry is finished by the confirm key.
    async type(field: string, within: Locator, text: string) {
      await button(field, within).tap()
      await page.locator('.keyboard input').fill(text)
      await tapKeys(page, 'confirm')
    },
    async choose(name: string, within: Locator, option: string) {
      await select(name, within).tap()
      await page.getByRole('option', { name: option, exact: true }).tap()
    },
    async answer(text: string, name: string) {
      await button(name, page.getByRole('dialog').filter({ hasText: text })).tap()
    },

    /** A refused rename changes nothing; a program runs on with the names that were taken. */
    async renameUnderProgram() {
      const screen = programScreen(open)
      await powerUp(box)
      await screen.open()
      await screen.load('clamp', main(waitFor('Part_present'), setOutput('Clamp_close', true)))
      // The program is loaded before the renames, so it holds the old names when they change.
      await operator.show('Signals')
      await operator.type('Name', row('Part_present'), 'DI00')
      await operator.shows('The name is already used')
      await row('Part_present').getByLabel('Normal').waitFor()
      expect(await shownName(page)).not.toContain('*')

      // Both names are changed while the program is loaded but not yet running. The poll below
      // then looks for the new names in the program rows: Tray in the wait step, Clamp in the set
      // step.
      await operator.type('Name', row('Part_present'), 'Tray')
      await operator.type('Name', row('Clamp_close'), 'Clamp')
      await row('Clamp').getByLabel('Normal').waitFor()
      await screen.open()
      await expect.poll(async () => String(await screen.rows())).toMatch(/ Wait.*Tray.* Set Clamp=/)
      await screen.play()
      await screen.untilRunState('Running')
      // Raising input 0 lets the waiting program go on and end. Output 0 then reads 1, which shows
      // that both renamed signals still lead to their old addresses.
      box.switches.setDeviceValue('PLC', digitalInput, 0, 1)
      await screen.untilRunState('Stopped')
      expect(box.switches.getDeviceValue('PLC', digitalOutput, 0)).toBe(1)
    },
  }
  return operator
}

describe('the Modbus page', async () => {
  // Awaited while the suite is being collected, so the page is open and the helpers can be
  // destructured before the first test body runs.
  const operator = await operatorAt()
  const { page, box, area, button, select, checkBox, toggle, row, setup } = operator
  const { show, shows, type, choose, answer, names, valueOf } = operator
  afterAll(operator.close)

  test('the open tree follows a renamed signal', operator.renameUnderProgram)

  test('units are added, tested and deleted', async () => {
    await show('Units')
    await button('Add Modbus Unit').tap()
    await answer('Select unit mode', 'TCP mode')
    await button('Test', row('TCP_1')).tap()
    await shows('Test successful.')
    await button('Retest', row('TCP_1')).waitFor()
    await type('Port', row('TCP_1'), '503')
    await button('Port', row('TCP_1')).getByText('503').waitFor()
    await button('Test', row('TCP_1')).tap()
    await shows('to port 503')
    // Two deletes remove both digits of the 50, and 9 takes their place. The exact match in the
    // next step makes sure that no digit was left over.
    await button('IP', row('TCP_1')).getByText('50').tap()
    await tapKeys(page, 'delete', 'delete', '9', 'confirm')
    await button('IP', row('TCP_1')).getByText('9', { exact: true }).waitFor()
    await button('Test', row('TCP_1')).tap()
    await shows('the IP or port could not be connected')

    // Scale is already taken by another unit, so the rename ends in a dialog. It has to be
    // answered before the page can be used further.
    await type('Name', row('TCP_1'), 'Scale')
    await answer('Name was existed!', 'OK')
    await button('Delete Modbus Unit').tap()
    // After the deletion the selection passes to Feeder, so the second tap on the same button is
    // aimed at that unit, which is kept because signals still belong to it.
    await row('Feeder').and(page.locator('[aria-selected=true]')).waitFor()
    await button('Delete Modbus Unit').tap()
    await shows('Feeder still has signals')

    await button('Add Modbus Unit').tap()
    await answer('Select unit mode', 'RTU mode')
    await select('Stop Bit', row('RTU_1')).getByText('1').waitFor()
    expect(await lookFaults(page)).toEqual([])
    await select('Serial Port', row('RTU_1')).tap()
    // The flag `s` lets the dot cross line breaks, as the option's text may span several lines.
    // `innerText` also demands that exactly one option is disabled.
    expect(await page.getByRole('option', { disabled: true }).innerText()).toMatch(
      /occupied.*USB1/s,
    )
    await page.keyboard.press('Escape')
  })

  test('a batch becomes a Float pair, which is written, sorted and deleted', async () => {
    await show('Signals')
    await button('Batch add signal').tap()
    const dialog = page.getByRole('dialog', { name: 'Batch add signal' })
    // With only the start changed to 20 the range is still too long and is refused. The end 21
    // then leaves two addresses, 20 and 21, which become Modbus_1 and Modbus_2.
    await type('Start:', dialog, '20')
    await button('Confirm', dialog).tap()
    await answer('limited to 100 items', 'OK')
    await type('Terminate:', dialog, '21')
    await choose('Type selection:', dialog, 'Register Output')
    await button('Confirm', dialog).tap()

    await choose('Value format', row('Modbus_1'), 'FloatSwap')
    // A float takes two registers of 16 bits, so Modbus_2 gives its register to Modbus_1 and loses
    // its own value field.
    await button('Value', row('Modbus_2')).waitFor({ state: 'detached' })
    await button('Value', row('Modbus_1')).tap()
    await page.locator('.keyboard input').fill('4e38')
    await shows('Error: The value is between -3.4E38 ~ 3.4E38')
    await page.locator('.keyboard input').fill('1.5')
    await tapKeys(page, 'confirm')
    const words = () => [20, 21].map((at) => box.switches.getDeviceValue('PLC', registerOutput, at))
    // As a 32-bit float 1.5 is 0x3FC00000. The swapped format puts the low word first: register 20
    // gets 0x0000 and register 21 gets 0x3FC0, which is 16320.
    await expect.poll(words).toEqual([0, 16320])
    await type('Value', row('Modbus_1'), '0') // its own word stays as it is
    await expect.poll(words).toEqual([0, 0])
    // The opposite direction: 0xC020 as the high word and the 0 left in register 20 make
    // 0xC0200000, which is -2.5.
    box.switches.setDeviceValue('PLC', registerOutput, 21, 0xc020)
    await expect.poll(() => valueOf('Modbus_1')).toBe('-2.5')
    expect(await lookFaults(page)).toEqual([])

    await button('Signal Address', area.locator('thead')).tap()
    await expect.poll(async () => (await names()).slice(0, 2)).toEqual(['Modbus_1', 'Modbus_2'])
    // The delete button acts on the selected row, so Modbus_2 is tapped first. Without its second
    // register the float Modbus_1 can no longer be written, and its value field is locked.
    await row('Modbus_2').getByLabel('Normal').tap()
    await button('Delete Modbus Signal').tap()
    await button('Value', row('Modbus_1')).and(page.locator(':disabled')).waitFor()
  })

  test('a new signal is chosen and in sight, and has no value before it has a type', async () => {
    await show('Signals')
    await button('Add Modbus Signal').tap()
    const added = area.locator('.row[aria-selected=true]')
    await added.getByLabel('Unknown').waitFor()
    // The bottom edge of the row must lie above 800 pixels, so a row added below the visible part
    // of the list would fail here.
    const { y, height } = (await added.boundingBox())!
    expect([y + height < 800, await added.getByLabel('Value', { exact: true }).count()]).toEqual([
      true,
      0,
    ])
  })

  test('an output shows what the device has, and is locked while that is silent', async () => {
    await show('Signals')
    const output = checkBox('Value', row('Feeder_run'))
    expect(await output.isDisabled()).toBe(true)
    box.switches.silenceDevice('Feeder', false)
    await output.tap()
    await expect.poll(() => box.switches.getSignal('Feeder_run')).toBe(1)

    // The output is 1 at this point and the tap asks for 0. As the box refuses, the tick must come
    // back to what the device still has.
    box.switches.trouble('modbusSetOutputSignal', { refuse: 1 })
    await output.tap()
    await expect.poll(() => output.isChecked()).toBe(true)
    box.switches.trouble('modbusSetOutputSignal')

    box.signals.configure('Feeder_run', { enableStatus: 2 })
    // The status was changed in the box and not through the page, so the page is opened again to
    // read it.
    await show('Signals')
    await row('Feeder_run').getByLabel('Normal').waitFor()
    expect(await output.isDisabled()).toBe(true)
    box.signals.configure('Feeder_run', { enableStatus: 0 })
    await show('Signals')
    await output.and(page.locator(':enabled')).waitFor()

    await type('Signal Address', row('Feeder_run'), '100')
    await row('Feeder_run').getByLabel('Error 2').waitFor()
    expect(await output.isDisabled()).toBe(true)
  })

  test('a no under the code 200 is told, and changes nothing', async () => {
    await show('Units')
    // Saved first, so the star in the shown name is gone. Had one of the refused calls below
    // counted as a change, the star would be back at the end.
    await fileMenu(page, 'Save')
    await expect.poll(() => shownName(page)).not.toContain('*')
    for (const path of ['new', 'new-rtu-unit', 'del', 'update-signal'])
      box.switches.trouble(`${API}/${path}`, {
        refuse: { code: 200, data: 0, message: `No to ${path}.` },
      })

    await button('Add Modbus Unit').tap()
    await answer('Select unit mode', 'RTU mode')
    await shows('No to new-rtu-unit.')
    await area.getByRole('tab', { name: 'Signals' }).tap()
    await button('Add Modbus Signal').tap()
    await shows('No to new.')
    await type('Name', row('Tray'), 'Crate')
    await shows('No to update-signal.')
    // Tray is still the selected row after the refused rename. For a deletion the page shows a
    // text of its own and not the message of the box.
    await button('Delete Modbus Signal').tap()
    await shows('Delete failed')
    await row('Tray').and(page.locator('[aria-selected=true]')).waitFor()
    expect(await shownName(page)).not.toContain('*')
    box.faults.mendCalls()
  })

  test('of many signals only those in view are drawn, each in its place', async () => {
    const before = setup()
    const signals = Array.from({ length: 200 }, (_, at) => ({
      ...before.signals[0],
      id: `many ${at}`,
      name: `Many_${at}`,
      signal_address: at,
    }))
    box.installation.set({ modbus: { ...before, signals } })
    await show('Signals')
    await row('Many_0').getByLabel('Normal').waitFor()
    // The row elements exist for the whole list, otherwise number 120 could not be scrolled to;
    // only their contents are left out. `names` counts the name buttons, so it sees just the rows
    // that are drawn.
    await area.locator('.row').nth(120).scrollIntoViewIfNeeded()
    await row('Many_120').waitFor()
    await expect.poll(names).toEqual(expect.arrayContaining(['Many_116', 'Many_124']))
    expect((await names()).length).toBeLessThan(40)

    await button('Add Modbus Signal').tap()
    await row('Many_199').waitFor()
    box.installation.set({ modbus: before })
  })

  test('the slave keeps off the units’ ports, and shows what the box holds', async () => {
    const { modbus } = box.installation.data
    // A unit already uses ttyUSB1, so switching the slave on with that port must end in the
    // dialog.
    box.installation.set({ modbus: { ...modbus, rtu: { ...modbus.rtu, device: 'ttyUSB1' } } })
    await show('Slave')
    await shows('Version: v1.2.0')
    await toggle('Modbus RTU:').tap()
    await answer('The current serial port ("ttyUSB1") is already occupied', 'OK')
    await type('Serial Port:', area, 'ttyS1')
    await button('Serial Port:').getByText('Control box RS485').waitFor()
    await toggle('Modbus RTU:').tap()
    await expect.poll(() => setup().rtu).toMatchObject({ is_open: true, device: 'ttyS1' })
    expect(await lookFaults(page)).toEqual([])

    box.switches.trouble(`${API}/modbus-tcp-slave`, { refuse: 400 })
    await toggle('Modbus TCP:').tap()
    await shows('Refused')
    await button('Port:').waitFor()
    expect(await toggle('Modbus TCP:').isChecked()).toBe(false)

    box.faults.calls[`${API}/modbus-slave`] = { refuse: { code: 400, message: '', data: null } }
    // Leaving for another tab makes the next visit read the slave settings anew, this time with
    // the refusal in force.
    await show('Units')
    await button('Name', row('PLC')).and(page.locator(':enabled')).waitFor()
    await show('Slave')
    await shows('The settings could not be read.')
    await button('Retry').tap({ trial: true }) // no further read is under way
    box.faults.mendCalls()
    await button('Retry').tap()
    await toggle('Modbus TCP:').waitFor()
  })

  test('what was found of a unit is said of no other one, nor in another installation', async () => {
    const [{ ip, port }, feeder] = setup().units
    // Both units now have the same address. A result stored by address would also turn Feeder's
    // button into "Retest".
    Object.assign(feeder, { ip, port })
    await show('Units')
    await button('Test', row('PLC')).tap()
    await button('Retest', row('PLC')).waitFor()
    await button('Test', row('Feeder')).waitFor()
    replaceInstallation(box)
    await button('Test', row('PLC')).waitFor()
  })
})

describe('the Modbus page of an older box', async () => {
  const operator = await operatorAt({ interfaceVersion: '1.10.0' })
  const { page, area, button, select, row, show, names, valueOf } = operator
  afterAll(operator.close)

  test('the open document follows a renamed signal', operator.renameUnderProgram)

  test('it has plain words, plain port names and no test', async () => {
    await show('Signals')
    // 16416 is 0x4020, the high word of the float 2.5, and the signal beside it holds the low word
    // 0. This box shows them as two separate numbers.
    await expect.poll(() => valueOf('Part_weight')).toBe('16416')
    expect([await valueOf('Part_weight_2'), await select('Value format').count()]).toEqual(['0', 0])
    await button('Name', area.locator('thead')).tap()
    await expect.poll(async () => (await names())[0]).toBe('Belt_speed')

    await show('Units')
    await select('Serial Port', row('Scale')).tap()
    await page.getByRole('option', { name: 'ttyS1', exact: true }).waitFor()
    expect(await button('Test').count()).toBe(0)
  })
})
