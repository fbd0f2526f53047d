/*
 * Tests the screen that shows and sets the signals, by comparing each control with the signal in
 * the box, in both directions. The first tests share one page and one box; later ones start
 * further boxes with other types or versions and move the same page over to them. From then on the
 * page stays with the box connected last, so the order of the tests matters, and the final test
 * relies on the box left by the one before. Box states such as a run, a silent device or a refused
 * call are set directly, and the screen has to follow.
 */
import type { Locator } from 'playwright-core'
import { afterAll, expect, onTestFinished, test } from 'vitest'
import { preferencesApi } from '@/shared/paths'
import { ModbusSignalType } from '@/shared/wire/modbus'
import { neighbourOf } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { openBox, openPage, tapKeys, untilConnected } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { openInstallationPage } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { expr, main, node, reaches, setOutput, startProgram, waitFor } from '@test/helpers/programs'
import { typeInto } from '@test/helpers/settings'
import type { BoxOptions } from '../../box/subject'

const open = await openPage({
  capabilities: { runningDisableIoTrigger: true, handleModelType: 1 },
})
const { page, box } = open
afterAll(open.close)

const exact = true
const screen = page.locator('.io-screen')
const button = (name: string) => page.getByRole('button', { name, exact })
const group = (name: string) => screen.getByRole('group', { name, exact })
/**
 * Without a state given, the cell is found whatever it shows; with one, waiting for the cell also
 * waits for that state.
 */
const cell = (name: string, state: { checked?: boolean; disabled?: boolean } = {}) =>
  screen.getByRole('switch', { name, exact, ...state })
const openTab = (name: string) => screen.getByRole('tab', { name, exact }).tap()
/**
 * Waits for the same control to become disabled, rather than checking once, because locks arrive
 * with the next state from the box.
 */
const untilOff = (control: Locator) => control.and(page.locator(':disabled')).waitFor()
/**
 * Polls the first box unless another is passed. After connectTo the new box has to be given, or
 * the wrong one is asked.
 */
const becomes = (name: string, value: number, on = box) =>
  expect.poll(() => on.switches.getSignal(name)).toBe(value)

async function goHome() {
  await page.locator('aside').getByText('Home', { exact }).tap()
  await button('Disconnect').waitFor()
}
/**
 * Goes by way of Home so that the screen is opened afresh, whichever tab the test before had left.
 */
async function visit() {
  await goHome()
  await button('I/O').tap()
  await screen.waitFor()
}

const others: (typeof box)[] = []
afterAll(() => Promise.all(others.map(({ stop }) => stop())))

async function connectTo(options: Partial<BoxOptions>, prepare?: (other: typeof box) => void) {
  // Each box needs an address of its own: the first extra one gets offset 2, the next 3.
  const address = neighbourOf(box.options.address, 2 + others.length)
  const other = await openBox({ address, name: address, ...options })
  // Noted before anything else can fail, so that the box is stopped at the end in any case.
  others.push(other)
  // Runs before the page connects, so prepared faults, names and wiring are there for the very
  // first reading.
  prepare?.(other)
  await goHome()
  // The connect dialog takes its address from this entry, which therefore has to be written before
  // Disconnect opens the way to it.
  await page.evaluate((ip) => (localStorage.prveInputControlBoxIp = ip), address)
  await button('Disconnect').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact }).tap()
  await page.getByRole('navigation').getByText(address).waitFor()
  await untilConnected(page)
  await button('I/O').tap()
  return other
}

test('outputs are set by tap, keypad and slider; one that is not taken shows its live state', async () => {
  box.signals.configure('DO04', { name: 'Vacuum' })
  await visit()
  await cell('Vacuum').tap()
  await becomes('DO04', 1)
  await button('AO00').tap()
  await tapKeys(page, '7', '.', '2', '5', 'confirm')
  await becomes('AO00', 7.25)
  // After a reload the page has no memory of what it sent, so these values come from the box.
  await page.reload()
  await button('AO00').getByText('7.25 V').waitFor()
  await cell('Vacuum', { checked: true }).waitFor()
  expect(await lookFaults(page)).toEqual([])

  const finger = await fingerOn(page)
  const track = (await group('AO02').getByRole('slider', { disabled: false }).boundingBox())!
  // Pressing the middle of the track shows about 12 mA on the button, while the box still has 4.
  // The value is sent only when the finger is lifted.
  await finger.pressAt(track.x + track.width / 2, track.y + track.height / 2)
  await button('AO02')
    .getByText(/^1[12]\.\d\d mA$/)
    .waitFor()
  expect(box.switches.getSignal('AO02')).toBe(4)
  await finger.lift()
  await expect.poll(() => box.switches.getSignal('AO02')).toBeCloseTo(12, 0)

  box.switches.trouble('setStandardDigitalOutput', { refuse: 500 })
  // Lifts the fault even if a check below fails, as the box is shared.
  onTestFinished(() => box.switches.trouble('setStandardDigitalOutput'))
  await cell('Vacuum').tap()
  await cell('Vacuum', { checked: true }).waitFor()
  expect(box.switches.getSignal('DO04')).toBe(1)
})

test('settings and the mode lock outputs, and a run, also a paused one, locks those of every tab', async () => {
  await visit()
  await cell('DO00', { disabled: false }).waitFor()
  await untilOff(cell('DO13')) // for manual mode only, and a fresh box is in the restricted one
  await untilOff(cell('DO14'))

  await powerUp(box)
  // The program sets DO01 and then waits for DI03, which this test leaves alone. It therefore runs
  // until it is aborted below.
  const { ended } = startProgram(box, main(setOutput('DO01', true), waitFor('DI03')))
  await reaches(box, 'Running')
  await cell('DO01', { checked: true, disabled: true }).waitFor()
  await untilOff(button('AO00'))
  // Locked outputs do not freeze the screen: inputs must still follow during the run and the
  // pause.
  box.switches.setInput('DI02', true)
  await cell('DI02', { checked: true }).waitFor()
  box.program.pause()
  await reaches(box, 'Paused')
  box.switches.setInput('DI02', false)
  await cell('DI02', { checked: false }).waitFor() // the run's state is delivered more often
  await untilOff(cell('DO00'))
  // Collects whatever could still be operated in the open tab: table buttons, signal cells and
  // field buttons that are enabled.
  const free = screen
    .getByRole('tabpanel')
    .locator('td button:enabled, .signal-cell:enabled, .field button:enabled')
  const outputs = {
    'Safety and Link I/O': cell('CO00'),
    'Tool I/O': cell('TO00'),
    Modbus: group('Belt_speed').getByRole('img', { name: 'Normal' }),
    'EtherNet/IP': button('EIP_5').getByText('0'),
  }
  for (const [tab, output] of Object.entries(outputs)) {
    await openTab(tab)
    // Waits for a known output first. An empty tab that is still loading would also count 0 and
    // prove nothing.
    await output.waitFor()
    expect(await free.count(), tab).toBe(0)
  }

  box.program.abort()
  await ended
  box.signals.configure('EIP_5', { enableStatus: 2 })
  // Going to another tab and back makes the screen read the list again, so it learns of the
  // changed enableStatus.
  await openTab('Tool I/O')
  await openTab('EtherNet/IP')
  await button('EIP_6').and(page.locator(':enabled')).waitFor()
  expect(await button('EIP_5').isDisabled()).toBe(true)
  box.signals.configure('EIP_5', { enableStatus: 0 })
  await openTab('Tool I/O')
  await openTab('EtherNet/IP')
  await button('EIP_5').tap()
  await tapKeys(page, '4', '2', 'confirm')
  await becomes('EIP_5', 42)
  box.switches.setInput('EIP_1', 31)
  await screen.getByRole('row', { name: 'EIP_1 31' }).waitFor()
  await openTab('Safety and Link I/O')
  await cell('CO00').tap()
  await becomes('CO00', 1)
  // The run is over, yet this output stays locked: it carries the Safe Home function and is not
  // free to be set.
  await untilOff(cell('CO17').filter({ hasText: 'Safe Home' }))
})

test('both EtherNet/IP tables follow the order of either', async () => {
  await visit()
  await openTab('EtherNet/IP')
  const tables = screen.getByRole('table')
  const numbers = async () =>
    (await tables.locator('td:first-child').allInnerTexts()).join('').replaceAll('EIP_', '')
  const sortBy = (side: number) => tables.nth(side).getByRole('button', { name: 'Name' }).tap()
  await button('EIP_5').waitFor()

  await sortBy(0)
  // Descending within each table, but a Float takes two registers that keep their order: the left
  // one reads 2 3 1 0, the right one 6 7 5 4. Both have turned, though only the left was tapped.
  await expect.poll(numbers).toBe('23106754') // the halves of a Float stay together
  await sortBy(1)
  // Waits for the second ascending heading, that is until both tables have followed, before the
  // numbers are read once.
  await screen.locator('[aria-sort=ascending]').nth(1).waitFor()
  expect(await numbers()).toBe('01234567')
})

test('a Modbus device that stops answering is marked and locked, until it answers again', async () => {
  box.switches.silenceDevice('Feeder', false)
  await visit()
  await openTab('Modbus')
  await cell('Clamp_close', { checked: false }).tap()
  const coil = () => box.switches.getDeviceValue('PLC', ModbusSignalType.digitalOutput, 0)
  await expect.poll(coil).toBe(1)
  await button('Part_weight').getByText('2.5').waitFor()
  await typeInto(page, 'Glue_flow', '1')
  // Typing 1 writes a Float over two registers. In IEEE 754 it is 0x3F800000, and the upper half
  // 0x3F80, which is 16256, lands in Glue_flow_2.
  await becomes('Glue_flow_2', 16256)

  box.switches.silenceDevice('PLC', true)
  await group('Clamp_close').getByRole('img', { name: 'Error' }).waitFor()
  await untilOff(button('Belt_speed'))
  // Feeder is another device and still answers, so its output must work while those of PLC are
  // locked.
  await cell('Feeder_run').tap()
  await becomes('Feeder_run', 1)
  box.switches.silenceDevice('PLC', false)
  // The coil was set to 1 before the silence. The cell has to show that again, and the tap then
  // takes it to 0.
  await cell('Clamp_close', { checked: true }).tap()
  await expect.poll(coil).toBe(0)

  const { modbus } = box.installation.data
  // With addresses from 0 to 999, Glue_flow at 999 is still answered while its other half at 1000
  // is not. The signal reads as Normal but has to be locked.
  const beyond: Record<string, number> = { Glue_flow: 999, Glue_flow_2: 1000 } // the device has 1000 registers
  const signals = modbus.signals.map((one) => ({
    ...one,
    signal_address: beyond[one.name] ?? one.signal_address,
  }))
  box.installation.set({ modbus: { ...modbus, signals } })
  await group('Glue_flow').getByRole('img', { name: 'Normal' }).waitFor()
  await untilOff(button('Glue_flow')) // half a Float can't be written

  await screen.getByRole('combobox').tap()
  await page.getByRole('option', { name: 'Register' }).tap()
  // The filter hides the coil and keeps Belt_speed, which is a register.
  await group('Clamp_close').waitFor({ state: 'detached' })
  await group('Belt_speed').waitFor()
})

test('the tool tab sets an output, and shows the handle', async () => {
  await visit()
  await openTab('Tool I/O')
  await cell('TO01').tap()
  await becomes('TO01', 1)
  box.switches.pressHandleButton(3, true)
  await cell('3', { checked: true }).waitFor()
  box.switches.pressHandleEmergencyStop()
  // The stop is pressed in the box, so the cell shows a state that no tap on this screen has
  // caused.
  await cell('Emergency Stop', { checked: true }).waitFor()
  box.switches.releaseEmergencyStop()
  await cell('Emergency Stop', { checked: false }).waitFor()
})

test('each box shows its own tabs, pins and wiring, and never those of the one before', async () => {
  await connectTo({ controlBoxType: 'VBS1' }, ({ switches }) => switches.setWiring('PNP'))
  await group('X3').getByRole('switch', { name: 'DO06', disabled: false }).waitFor()
  // On this type of box DO06 can be set, and DO07 is shown but locked.
  await untilOff(cell('DO07'))
  await screen.getByText('PNP', { exact }).waitFor()
  expect(await screen.getByRole('tab').count()).toBe(4)

  const linked = await connectTo({ controlBoxType: 'VBI1' })
  linked.switches.setInput('SI0', true)
  await group('Safeguard Stop').getByRole('img', { name: 'High' }).waitFor()
  // The box before had PNP, so NPN here shows that the wiring was read anew.
  await screen.getByText('NPN', { exact }).waitFor()

  // The list fails from the first reading on. The message must stand in place of the signals of
  // the previous box, and Retry must bring those of this one.
  const failing = await connectTo({ controlBoxType: 'VBC1' }, ({ switches }) =>
    switches.trouble('/api/io/robot', { refuse: 500 }),
  )
  await screen.getByText('The list could not be read.').waitFor()
  failing.switches.trouble('/api/io/robot')
  await button('Retry').tap()
  await cell('CO01').tap()
  await becomes('CO01', 1, failing)
}, 120_000)

test('on 1.30.0 the EtherNet/IP tab is empty; an output named on the setup page lets a program go on', async () => {
  const older = await connectTo({ interfaceVersion: '1.30.0' })
  await cell('DO05').waitFor()
  await openTab('EtherNet/IP')
  // Matches a panel without any child element: the tab is there, but it has nothing in it.
  await screen.locator('[role=tabpanel]:not(:has(*))').waitFor()

  // The shared handle still names the first box, so the helper is given the one the page is
  // connected to now.
  const area = await openInstallationPage({ ...open, box: older }, 'IOSetup')
  await area.getByRole('tab', { name: 'Output' }).tap()
  await area.locator('.row', { hasText: 'DO05' }).first().tap()
  await typeInto(page, 'Name:', 'Go_on')
  await area.locator('.row', { hasText: 'Go_on' }).waitFor()

  await powerUp(older)
  // The program waits for the output by the name just given on the setup page. DO01 stays off
  // until Go_on is tapped, which shows that the tap is what lets the program go on.
  const untilSet = node('Wait', { type: 'EXPRESSION_INPUT', expression: expr('@Go_on') })
  const { ended } = startProgram(older, main(untilSet, setOutput('DO01', true)))
  await reaches(older, 'Running')
  await button('I/O').tap()
  await cell('DO01', { checked: false }).waitFor()
  await cell('Go_on').tap()
  await ended
  await cell('DO01', { checked: true }).waitFor()
}, 90_000)

test('the legacy view sets outputs, and asks nothing when a value changes or it is hidden', async () => {
  const old = await connectTo({ interfaceVersion: '1.12.0' })
  const tick = (name: string, checked?: boolean) => screen.getByRole('checkbox', { name, checked })
  await tick('DO02').tap()
  await becomes('DO02', 1, old)
  old.switches.trouble('/api/io/linkIoList', { refuse: 500 })
  await openTab('Link IO')
  await screen.getByText('The list could not be read.').waitFor()
  old.switches.trouble('/api/io/linkIoList')
  await button('Retry').tap()
  await tick('CO01').tap()
  await becomes('CO01', 1, old)
  await untilOff(tick('CO07'))

  const asked: string[] = []
  const lists = /\/api\/io\/|\/io\/modbus/
  // Notes each request for a signal list from here on. The array is emptied by its length later,
  // because this listener keeps hold of the same array.
  page.on('request', (request) => lists.test(request.url()) && asked.push(request.url()))
  // The new value has to arrive by the running updates, without the list being read again.
  old.switches.setInput('CI03', true)
  await tick('CI03', true).waitFor()
  expect(asked).toEqual([])

  await openTab('Modbus')
  await tick('Clamp_close').tap()
  await becomes('Clamp_close', 1, old)

  await goHome()
  asked.length = 0
  // While the screen is hidden, a device falls silent, inputs keep changing and the arm is
  // powered. None of this may cause a request.
  old.switches.silenceDevice('PLC', true)
  old.switches.stirInputs(true)
  await powerUp(old)
  await page.getByText('Running', { exact }).first().waitFor()
  expect(asked).toEqual([])
  await button('I/O').tap()
  await group('Clamp_close').getByRole('img', { name: 'Error' }).waitFor()
  // Coming back costs exactly one reading, of the Modbus list, and that one brings the error
  // missed meanwhile.
  await expect.poll(() => asked).toEqual([expect.stringContaining('/io/modbus')])
}, 60_000)

test('in Russian no name or action is cut off', async () => {
  const last = await connectTo({}, ({ signals }) => {
    // Fifteen of the widest letters together with an action make the hardest case for the width of
    // a cell.
    signals.configure('DO03', { name: 'WWWWWWWWWWWWWWW', outputAction: 9 })
    signals.configure('AO01', { name: 'Glue_pressure_2', outputAction: 17 })
  })
  await clientOf(last).call('PATCH', preferencesApi.setLanguage, { lang: 'ru' })
  await screen.waitFor()
  await page.reload()
  await screen.getByText('Аналоговый выход').waitFor()
  // The name has been fitted by wrapping once this mark is set; measuring earlier would catch the
  // layout halfway.
  await cell('WWWWWWWWWWWWWWW').locator('.name[data-fit=wrapped]').waitFor()
  // Returns the texts that overflow their element. Small rounding is let through: in a width of
  // 100 a content of 101 passes and 102 counts as cut; in height 2 are allowed.
  const cut = () =>
    screen
      .locator('.fit-text > span, .signal-cell, .columns')
      .evaluateAll((all) =>
        all
          .filter(
            (one) =>
              one.scrollWidth > one.clientWidth + 1 || one.scrollHeight > one.clientHeight + 2,
          )
          .map((one) => one.textContent),
      )
  await expect.poll(cut).toEqual([])
}, 60_000)

test('while the controller is away no signal is called high or low', async () => {
  // The page is still connected to the last box opened, so that is the one whose controller link
  // is cut.
  others.at(-1)!.switches.cut('sdk')
  await cell('DO00').getByText('?', { exact }).waitFor()
  // The high or low mark is an image. With the state unknown there must be none next to the "?",
  // since the last value may no longer hold.
  expect(await cell('DO00').getByRole('img').count()).toBe(0)
}, 30_000)
