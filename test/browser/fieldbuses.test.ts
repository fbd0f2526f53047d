/*
 * Drives the installation pages of the fieldbuses in a browser by touch and checks them against
 * the box behind them, whose registers, signals and faults the tests set and read directly. One
 * page and one box are opened at load and shared by all the tests. These run in order and several
 * take over what the one before left: an open table, a chosen slot, a service that is on. The
 * helpers find a row by its text, type through the touch keyboard and scroll a table until the
 * wanted row is drawn. A test moved or run alone may therefore start on the wrong page.
 */
import type { Locator } from 'playwright-core'
import { afterAll, afterEach, expect, test } from 'vitest'
import { nameOfByte, rowsOf } from '@/shared/profinet/layout'
import { openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { askPage, openHost } from '@test/helpers/host'
import { fileMenu, openInstallationPage, shownName } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { storeTable } from '../../box/subjects/profinet/signals'
import { wordRegister } from '../../box/subjects/signals/registers'

// The pages Profinet, EtherNet/IP and ICM.

const open = await openPage()
const { page, box } = open
afterAll(open.close)
/**
 * Takes off the faults that were set on the box's calls. It also runs after each test, so that a
 * fault left by a failed test does not reach the next one.
 */
const mend = () => box.faults.mendCalls()
afterEach(mend)

/**
 * The address table opens as a dialog inside this area, so row() finds its rows as well as those
 * of the page's own tables.
 */
const area = page.locator('.page-area')
const dialog = page.getByRole('dialog')
const service = area.getByRole('switch')
const shows = (text: string) => page.getByText(text).first().waitFor()
const button = (within: Locator, name: string) => within.getByRole('button', { name, exact: true })
/**
 * The text matches as a part, and the first match wins. The closing bracket in Bool[1] keeps
 * Bool[10] out, and an empty text gives the first row there is.
 */
const row = (text: string) => area.locator('.row', { hasText: text }).first()
/**
 * Waits until a cell of the row holds exactly this text, so it also serves to await a live value.
 */
const cellShows = (name: string, text: string) =>
  row(name)
    .getByRole('cell')
    .filter({ has: page.getByText(text, { exact: true }) })
    .first()
    .waitFor()

/**
 * fill replaces whatever the keyboard opened with; the field takes the text over at the confirm
 * key.
 */
async function enter(field: Locator, text: string) {
  await field.tap()
  await page.locator('.keyboard input').fill(text)
  await tapKeys(page, 'confirm')
}
/**
 * The options are looked for on the whole page, as they need not lie inside the part that holds
 * the combobox.
 */
async function choose(within: Locator, name: string, option: string) {
  await within.getByRole('combobox', { name, exact: true }).tap()
  await page.getByRole('option', { name: option, exact: true }).tap()
}
/**
 * A star in the shown name marks unsaved changes. Waiting for it to go gives later checks a clean
 * start: if the star is back, something has changed the installation since.
 */
async function save() {
  await fileMenu(page, 'Save')
  await expect.poll(() => shownName(page)).not.toContain('*')
}

/** Only the rows in view are drawn. */
async function scrollTo(text: string) {
  const rows = dialog.locator('.row')
  // Goes down in steps of four rows (0, 4, 8 and so on) until a row with the text exists. The
  // second cell of the row scrolled to tells that this stretch is drawn; without that wait the
  // loop would run ahead of the table. A text that is in no row ends in a timeout once place is
  // past the last row.
  for (let place = 0; !(await row(text).count()); place += 4) {
    await rows.nth(place).evaluate((one) => one.scrollIntoView())
    await rows.nth(place).getByRole('cell').nth(1).waitFor()
  }
  await row(text).evaluate((one) => one.scrollIntoView({ block: 'center' }))
}
async function showSlot(slot: number, upTo = '') {
  await dialog.getByRole('button', { name: `SLOT${slot}` }).tap()
  await row('').getByRole('cell').nth(1).waitFor() // a table that was scrolled comes back at its top
  // With no text given, the first row matches at once and the table stays at its top.
  await scrollTo(upTo)
}

test('Profinet: while the service is off, a 0 is written over the 0 that is shown, and what is on stays on', async () => {
  const register = 'General 16-bit[50]'
  // The register holds 5 while the page shows 0, as the service is off. Entering 0 thus changes
  // nothing on the screen, and only the register can tell that the write was made.
  wordRegister(box, 50).write(5)
  await openInstallationPage(open, 'Profinet')
  await button(area, 'View Address Table').tap()
  await showSlot(4, register)
  await enter(button(row(register), 'Value'), '0')
  await expect.poll(() => wordRegister(box, 50).read()).toBe(0)

  await showSlot(6, 'DO[4]')
  await button(row('DO[4]'), 'Value').tap()
  await tapKeys(page, 'delete', 'true', 'confirm')
  await page.waitForTimeout(1000) // after which a written value gives way to the live one
  await cellShows('DO[4]', 'true')
  // The box calls this output DO04 and gives its state as 1, not true.
  expect(box.switches.getSignal('DO04')).toBe(1)
  // Going to another slot and back draws the row anew, so the true must come from more than the
  // cell that was typed into.
  await showSlot(4)
  await showSlot(6, 'DO[4]')
  await cellShows('DO[4]', 'true')

  const { profinet } = box.installation.data
  box.installation.set({ profinet: { ...profinet, isOn: true } }) // by another tablet
  // With the service on, the cell has to drop the written true and follow the output.
  box.signals.set('DO04', 'output', false)
  await cellShows('DO[4]', 'false')
  // Puts the settings back with the service off, since the next test turns it on with a single
  // tap.
  box.installation.set({ profinet })
  await button(dialog, 'Close').tap()
})

test('Profinet: the lamp follows the master, and a slot comes back with new values', async () => {
  const ports = '/api/installation/feildbus/profinet/network-interface'
  box.switches.trouble(ports, { refuse: 500 })
  await openInstallationPage(open, 'Profinet')
  // waitFor knows no enabled state, so the switch is joined with the :enabled selector. The switch
  // has to be usable even though the list of network ports was refused.
  await service.and(page.locator(':enabled')).waitFor()
  // Without a second argument the refusal is taken off again, so that Retry gets its list.
  box.switches.trouble(ports)
  await button(area, 'Retry').tap()
  await choose(area, 'Network Port', 'eth0')
  await shows(box.options.address)
  // Choosing the port leaves the installation unchanged; turning the service on, just below,
  // brings the star.
  expect(await shownName(page)).not.toContain('*')
  await service.tap()
  await shows('Master station is disconnected')
  await expect.poll(() => shownName(page)).toContain('*')
  box.switches.connectProfinetMaster(true)
  await shows('Master station is connected')

  await button(area, 'View Address Table').tap()
  box.faults.calls.getInt32 = { delay: 400 } // for each byte, as by a slow radio
  await showSlot(2)
  await cellShows('X', box.arm.pose[0].toFixed(3))
  // Values fill in as their bytes arrive: X is there while this angle is still unread. It has to
  // show dashes then, as a 0 would pass for a real angle.
  expect(await row('Joint3 Angle').textContent()).toContain('--')
  mend()
  // The arm holds radians and the table shows degrees with two decimals: 1.5708 becomes 90.00.
  await cellShows('Joint3 Angle', ((box.arm.joints[2] * 180) / Math.PI).toFixed(2))
  await showSlot(5, 'General 16-bit[1]')
  // A negative word shows that the sign is kept; the same 16 bits read without a sign would be
  // 65529.
  box.switches.setInput('PN_WordIn01', -7)
  await cellShows('General 16-bit[1]', '-7')

  box.switches.trouble('getInt32', { refuse: { code: 500, message: 'No answer' } })
  await showSlot(1, 'DI00')
  await shows('The values could not be read.')
  // A bit that could not be read must not look like one that is off.
  expect(await row('DI00').textContent()).not.toContain('false')
  // Changes while another slot is open and reading fails, so slot 5 has to come back with 321 and
  // not with the -7 it showed last.
  box.switches.setInput('PN_WordIn01', 321)
  mend()
  await showSlot(5, 'General 16-bit[1]')
  await cellShows('General 16-bit[1]', '321')
})

test('Profinet: the table is edited and its outputs are set; what is refused is not shown', async () => {
  // Three registers in a row: a Float set on 40 takes 41 as its second half, and 42 is the next
  // one free.
  const [float, half, other] = [40, 41, 42].map((register) => `General 16-bit[${register}]`)
  // These are the rows Bool[1] and General 16-bit[43]. With this status the table offers no Value
  // button for them, which the checks on Bool[1] and on register 42 below rely on.
  for (const pin of ['PN_BoolOut01', 'PN_WordOut43'])
    box.signals.configure(pin, { enableStatus: 2 })
  const last = rowsOf(4).at(-1)! // has no place for the second half of a Float
  // Stored past the page, so the table left open by the test before is closed and opened again to
  // read it. A type that cannot fit must not keep the end of the table from showing.
  storeTable(box, { starts: {}, names: {}, types: { [last.id]: 'Float' } })
  await button(dialog, 'Close').tap()
  await button(area, 'View Address Table').tap()
  await showSlot(4, 'General 16-bit[63]')
  await cellShows('General 16-bit[63]', '0')
  // Leaving slot 4 and returning brings the table back from its end to the top, where the Bool
  // rows are.
  await showSlot(5)
  await showSlot(4)
  // Bool[0] has to be drawn first; on an empty table the count of 0 below would prove nothing.
  await button(row('Bool[0]'), 'Value').waitFor()
  expect(await button(row('Bool[1]'), 'Value').count()).toBe(0)
  await enter(button(dialog, 'Address Offset'), '100')
  await scrollTo(float)
  // The offset is added to the row's place in the slot: 100 + 24 = 124.
  await cellShows(float, '124')
  await choose(row(float), 'Data Type', 'Float')
  await row(half).getByRole('combobox', { disabled: true }).waitFor()
  await enter(button(row(float), 'Value'), '-2.5')
  await cellShows(float, '-2.5')
  // As a 32-bit float -2.5 is 0xC0200000. The upper half goes to register 40 and the lower half,
  // 0, to 41.
  await expect.poll(() => [40, 41].map((at) => wordRegister(box, at).read())).toEqual([0xc020, 0])
  expect(await lookFaults(page)).toEqual([])
  // Alone, register 42 can be set. As a Float it would reach into 43, which was configured above,
  // so its Value button has to go.
  await button(row(other), 'Value').waitFor()
  await choose(row(other), 'Data Type', 'Float')
  await button(row(other), 'Value').waitFor({ state: 'detached' }) // its second half may not be set

  await enter(button(row(float), 'Rename'), 'DO03')
  await shows('The name is already used')
  // The row is still found by its old name, so the refused DO03 was not taken over.
  await enter(button(row(float), 'Rename'), 'Feed')
  await row('Feed').waitFor()
  // Under its new name the box reads both registers as one Float.
  expect(box.switches.getSignal('Feed')).toBe(-2.5)

  box.switches.trouble('setInt16Register', { refuse: -1 })
  await enter(button(row('Feed'), 'Value'), '9')
  await cellShows('Feed', '-2.5')

  // The new name is sent but the table cannot be read back. The rows then go away, rather than
  // showing the old name, until Retry brings them.
  box.switches.trouble('/api/installation/feildbus/profinet/getPnTable', { refuse: 500 })
  await enter(button(row('Feed'), 'Rename'), 'Flow')
  await row('Feed').waitFor({ state: 'detached' })
  mend()
  await button(dialog, 'Retry').tap()
  await row('Bool[0]').waitFor()

  box.switches.trouble('/api/io/robot', { refuse: 500 })
  await showSlot(6)
  await shows('The values could not be read.')
  mend()
  await button(dialog, 'Retry').tap()
  await button(row('DO[12]'), 'Value').tap()
  await tapKeys(page, 'delete', 'true', 'confirm')
  await expect.poll(() => box.switches.getSignal('DO12')).toBe(1)
  await cellShows('DO[14]', 'false') // nobody may set it by hand
  expect(await button(row('DO[14]'), 'Value').count()).toBe(0)
})

test('Profinet: while a program runs, the open table stays live and takes no entries', async () => {
  await powerUp(box)
  // Not awaited, because the loop runs until abort() further down. The table is still open on slot
  // 6 from the test before.
  void box.program.start('while true do sleep(0.1) end')
  await row('DO[3]').getByRole('button', { name: 'Value', disabled: true }).waitFor()
  expect(await button(row('DO[3]'), 'Rename').isDisabled()).toBe(true)
  box.signals.set('DO03', 'output', true)
  await cellShows('DO[3]', 'true')
  await button(dialog, 'Close').tap()
  await button(area, 'View Address Table').tap() // to look is no edit
  await showSlot(4)
  await button(dialog, 'Close').tap()
  await service.tap()
  // Switching the service is an edit, so the page asks first. Cancel must leave the program
  // running.
  await button(dialog, 'Cancel').tap()
  expect(box.program.state).toBe('Running')
  box.program.abort()
  // The next test edits this page at once, so the guard has to be gone first.
  await page.locator('.page-area.guarded').waitFor({ state: 'detached' })
})

test('Profinet: the network settings open on the card in use', async () => {
  await choose(area, 'Network Port', 'eth1')
  await area.getByRole('combobox', { name: 'Network Port' }).getByText('eth1').waitFor()
  await button(area, 'Go to Network Settings').tap()
  await shows('MAC address:')
  // The same address may also stand in a hidden part of the page, so a visible one is asked for.
  await page.getByText('192.168.10.2').filter({ visible: true }).waitFor()
  await page.goBack()
})

test('EtherNet/IP: a failed start puts the switch back and changes nothing', async () => {
  // Takes the star away, so that the plain name default after the failed start proves that nothing
  // was changed.
  await save()
  await openInstallationPage(open, 'EtherNetIp')
  box.switches.failEipStart(true)
  await service.tap()
  await shows('Failed to start EtherNet/IP.')
  expect([await service.isChecked(), await shownName(page)]).toEqual([false, 'default'])

  box.switches.failEipStart(false)
  box.switches.connectEipMaster(true)
  await service.tap()
  await shows('Master Connected')
  await area.getByRole('combobox', { name: 'Ethernet Port:', disabled: true }).waitFor()
})

test('EtherNet/IP: an input is live in each format, and outputs are set', async () => {
  await area.getByRole('tab', { name: 'Signals' }).tap()
  box.switches.setInput('EIP_2', -1.5)
  // As a Float, -1.5 is 0xBFC00000, and EIP_2 holds its upper half, 0xbfc0. That is 49088 without
  // a sign and 49088 - 65536 = -16448 with one.
  const formats = { UInt16: '49088', Int16: '-16448', BIN: '1011111111000000', HEX: '0xbfc0' }
  // Float comes last and so stays chosen; this is why EIP_3, now the second half, has its Format
  // locked below.
  for (const [format, text] of Object.entries({ ...formats, Float: '-1.5' })) {
    await choose(row('EIP_2'), 'Format', format)
    await cellShows('EIP_2', text)
  }
  await row('EIP_3').getByRole('combobox', { name: 'Format', disabled: true }).waitFor()
  expect(await button(row('EIP_2'), 'Value').isDisabled()).toBe(true)

  await choose(row('EIP_6'), 'Format', 'FloatSwap')
  await row('EIP_6').getByText('FloatSwap').waitFor()
  // The 0 comes after 1.5, so it has to be written as a real value and cannot be there already.
  for (const value of [1.5, 0]) {
    await enter(button(row('EIP_6'), 'Value'), String(value))
    await expect.poll(() => box.switches.getSignal('EIP_6')).toBe(value)
  }

  // Holds the answer back so that the busy mask is surely there to be seen, however fast the box
  // is.
  const release = box.faults.hold('/api/installation/feildbus/ethernet-ip/new-signal')
  await button(area, 'Add').tap()
  await area.locator('.signals > .busy-mask').waitFor()
  release()
  await choose(row('EIP_8'), 'Signal Type', 'Output')
  await choose(row('EIP_8'), 'Type', 'Boolean')
  await enter(button(row('EIP_8'), 'Bit Offset'), '15')
  await enter(button(row('EIP_8'), 'Name'), 'Lamp')
  await row('Lamp').getByRole('checkbox', { name: 'Value' }).tap()
  // Bit offset 15 sets the highest bit of the word: 2 to the power of 15 is 0x8000.
  await expect.poll(() => wordRegister(box, 352).read()).toBe(0x8000)
  expect(await lookFaults(page)).toEqual([])

  // This checkbox, named after the signal, picks the row for Delete; the one named Value sets the
  // output.
  await row('Lamp').getByRole('checkbox', { name: 'Lamp' }).tap()
  await button(area, 'Delete').tap()
  await row('Lamp').waitFor({ state: 'detached' })
})

test('EtherNet/IP: a Float keeps its second half in every order; a no without a reason changes nothing', async () => {
  const names = async () => (await button(area.locator('.row'), 'Name').allInnerTexts()).join()
  // The first tap sorts downwards, the second upwards. EIP_2 with 3 and EIP_6 with 7 are Floats
  // from the test before, so even downwards the first half stays ahead of the second: 6, 7, 5, 4,
  // 2, 3, 1, 0.
  for (const order of ['67542310', '01234567']) {
    await button(area.locator('thead'), 'Address Offset.Bit Offset').tap()
    await expect.poll(names).toBe([...order].map((id) => `EIP_${id}`).join())
  }

  await save()
  box.switches.trouble('/api/installation/feildbus/ethernet-ip/update-signal', {
    refuse: { code: 200, data: {}, message: '' },
  })
  await enter(button(row('EIP_1'), 'Name'), 'Count')
  await shows('The control box did not accept the change.')
  expect([await names(), await shownName(page)]).toEqual([
    expect.stringContaining('EIP_1'),
    'default',
  ])
})

test('the module takes its settings only by Apply, and a later page knows its state', async () => {
  const apply = async () => {
    await button(area, 'Apply').tap()
    await button(dialog, 'Confirm').tap()
  }
  // Read from the box's own settings, where '1' goes with Profinet and '2' with Ethernet/IP.
  const protocol = () => box.settings.now.gateway.protocol
  await openInstallationPage(open, 'ICMGateway')
  await choose(area, 'Protocol Type:', 'Ethernet/IP')
  await button(area, 'Cancel').tap()
  // Until Apply the choice is a draft. Discarding it brings Profinet back and leaves nothing to
  // apply.
  await button(page.getByRole('dialog', { name: 'Discard Changes' }), 'Confirm').tap()
  await area.getByRole('combobox', { name: 'Protocol Type:' }).getByText('Profinet').waitFor()
  expect(await button(area, 'Apply').isDisabled()).toBe(true)

  await choose(area, 'Protocol Type:', 'Ethernet/IP')
  await save()
  box.switches.trouble('setString', { refuse: -1 })
  // The same message may still be up from the test before. It has to go first, or the wait after
  // apply() would be met by the old one.
  await page.getByText('The control box did not accept the change.').waitFor({ state: 'hidden' })
  await apply()
  await shows('The control box did not accept the change.')
  expect(protocol()).toBe('1')

  mend()
  // The draft outlives the refusal, so Apply works again without a new choice.
  await apply()
  await expect.poll(protocol).toBe('2')
  await choose(area, 'Protocol Type:', 'Profinet')
  await apply()
  await expect.poll(protocol).toBe('1')

  // Taps the last part of the address, which is 2, and types 77 there; the other parts stay.
  await button(area, 'IP').getByText('2', { exact: true }).tap()
  await tapKeys(page, '7', '7', 'confirm')
  await apply()
  await expect.poll(() => box.settings.now.gateway.ip).toBe('192.168.20.77')
  const release = box.faults.hold('setString')
  await service.tap()
  await area.locator('.busy-mask').waitFor()
  release()
  await shows('Main Station Connected')
  // The module's settings lie in the box and not in the installation, so no star appears.
  expect(await shownName(page)).not.toContain('*')

  box.switches.connectGatewayMaster(false)
  await shows('Service Disabled')
  await button(page.locator('.installation header'), 'Back').first().tap()
  // Leaves the app altogether, so the master connects while no page is listening. The page loaded
  // next has to ask the box for the state instead of waiting for a change.
  await page.goto('about:blank')
  box.switches.connectGatewayMaster(true)
  await page.goto(open.url)
  await untilConnected(page)
  await openInstallationPage(open, 'ICMGateway')
  await shows('Main Station Connected')
  expect(await button(area, 'IP').textContent()).toBe('192.168.20.77')
  expect(await button(area, 'IP').isDisabled()).toBe(true)

  box.switches.setGatewayInstalled(false)
  await openInstallationPage(open, 'ICMGateway')
  await shows('Not installed Industrial Communication Module')
})

test('Profinet: what changed while a host hid the page is shown when it is back', async () => {
  // Puts the shared page away first, so that the hosted one is the page at work.
  await page.goto('about:blank')
  const hosted = await openHost(open)
  await untilConnected(hosted)
  await openInstallationPage({ page: hosted, box }, 'Profinet')
  await hosted.getByText('View Address Table').tap()
  await hosted.getByRole('button', { name: 'SLOT5' }).tap()
  const bit = hosted.locator('.row', { hasText: 'Bool[0]' })
  await bit.getByText('false').waitFor()

  await askPage(hosted, 'webActivityState', { state: 'STOPPED' })
  await bit.getByText('false').waitFor()
  box.switches.setInput('PN_BoolIn00', true)
  // Makes sure the bit has changed while the page is stopped. If it changed after the resume, an
  // ordinary live update would show it and the test would prove nothing.
  await expect.poll(() => box.registers.get(nameOfByte(5, 0), 0)).toBe(1)
  await askPage(hosted, 'webActivityState', { state: 'RESUMED' })
  await bit.getByText('true').waitFor()
})
