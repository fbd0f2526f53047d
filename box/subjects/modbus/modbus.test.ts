/*
 * Runs one real box and checks its Modbus side from outside, through HTTP calls, the SDK and the
 * topics, and by looking into the installation's data. The helpers read the present setup at each
 * call, because changes replace its objects. Field devices are silenced or given values through
 * the box's switches.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { everyNode } from '@/program/model/outline'
import { ModbusSignalType } from '@/shared/wire/modbus'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, runProgram, setOutput } from '@test/helpers/programs'
import { startBox } from '../../box'

const box = await startBox({ address: await freeAddress(), pace: 10, restartTime: 50 })
afterAll(box.stop)
// The tests share the box, so each begins with a newly created installation.
beforeEach(() => box.installation.create(true))

const { digitalInput, registerOutput } = ModbusSignalType
const { call } = clientOf(box)
const post = (path: string, body?: unknown) =>
  call('POST', `/api/installation/feildbus/modbus/${path}`, body)
const setup = () => box.installation.data.modbus
const signal = (name: string) => setup().signals.find((one) => one.name === name)!
const unit = (name: string) => setup().units.find((one) => one.name === name)!
/**
 * An update carries the whole signal, so the edits are laid over its present fields.
 */
const editSignal = (name: string, edits: object) =>
  post('update-signal', { ...signal(name), ...edits })
const editUnit = (name: string, edits: object) => post('update-unit', { ...unit(name), ...edits })
const batch = (edits: object) =>
  post('batch-add', {
    prefix: 'Word',
    device_name: 'PLC',
    signal_type: registerOutput,
    signal_address_start: 0,
    signal_address_end: 1,
    ...edits,
  })

const control = () => box.sdk.getRegisterControl()
/**
 * Value and error of a signal, found by the place that its name has in the SDK's list.
 */
async function live(name: string) {
  const place = (await control().modbusGetSignalNames()).indexOf(name)
  return [box.topics.modbus_signals!()[place], box.topics.modbus_signals_errors!()[place]]
}

test('signals on one register agree; without an answer or the address, a write fails', async () => {
  // Makes `Word_1` and `Word_2` on registers 0 and 1; `Belt_speed` lies on register 0 too.
  await batch({})
  // Makes `Word_3` and `Word_4`. The PLC has 1000 addresses, 0 to 999, so `Word_4` at 1000 gets
  // error 2.
  await batch({ signal_address_start: 999, signal_address_end: 1000 })
  expect(await control().modbusSetOutputSignal('Word_1', 40000)).toBe(0)
  expect(await Promise.all(['Belt_speed', 'Word_2', 'Word_3', 'Word_4'].map(live))).toEqual([
    [40000, 0],
    [0, 0],
    [0, 0],
    [0, 2],
  ])

  // The last values are known by now, since each `live` above read all signals. `Word_1` thus
  // keeps 40000 beside its error -1, and the scale, another device, is not affected.
  box.switches.silenceDevice('PLC', true)
  expect([await live('Word_1'), await live('Part_weight_2')]).toEqual([
    [40000, -1],
    [0, 0],
  ])
  expect(await control().modbusSetOutputSignal('Word_1', 1)).toBe(-1)
  box.switches.silenceDevice('PLC', false)

  // One reason each: no such address, above 65535, more than a coil holds, an input, not a Modbus
  // signal, no such name.
  const refused = { Word_4: 1, Word_1: 65536, Clamp_close: 2, Part_present: 1, DO00: 1, Nothing: 1 }
  for (const [name, value] of Object.entries(refused))
    expect(await control().modbusSetOutputSignal(name, value), name).toBe(-1)
  expect(await live('Word_1')).toEqual([40000, 0])

  // The feeder is silent from the start, so the program must fail and name the signal.
  await powerUp(box)
  await expect(runProgram(box, main(setOutput('Feeder_run', true)))).rejects.toThrow('Feeder_run')
})

test('what is refused changes nothing', async () => {
  await post('new', { type: 2 }) // it has no type yet
  // The open slave now holds `ttyS1`, which the edit of `Scale` below asks for with its folder in
  // front.
  await post('modbus-rtu-slave', { ...setup().rtu, is_open: true, device: 'ttyS1' })
  const before = box.installation.data
  const rename = (name: string, newName: string) =>
    call('PUT', '/api/installation/general/io/rename', { name, newName })
  // Addresses 0 to 100 are 101 signals, one batch too large; 65536 is past the last address. The
  // PLC can't go while signals name it.
  const replies = await Promise.all([
    editSignal('Belt_speed', { name: 'DO00' }),
    editSignal('Belt_speed', { name: '__proto__' }),
    editSignal('Belt_speed', { signal_address: 65536 }),
    editSignal('Belt_speed', { device_name: 'Nothing' }),
    editUnit('PLC', { name: 'Scale' }),
    editUnit('Scale', { serial_port: '/dev/ttyS1' }),
    batch({ signal_address_end: 100 }),
    batch({ signal_address_start: 65535, signal_address_end: 65536 }),
    post('del', { type: 1, id: unit('PLC').id }),
    post('modbus-rtu-slave', { ...setup().rtu, device: unit('Scale').serial_port }),
    rename('DO00', 'Modbus_1'),
    rename('Belt_speed', 'Other'),
  ])
  expect(replies.map(({ success }) => success)).not.toContain(true)
  // `toBe` compares identity, so even an equal copy put in its place would fail.
  expect(box.installation.data).toBe(before)
})

test('a step that writes to a signal is incomplete once that is an input', async () => {
  openProgram(box, main(setOutput('Clamp_close', true)))
  const isComplete = () => everyNode(box.tree.nodes).every(({ hasDefined }) => hasDefined)
  expect(isComplete()).toBe(true)
  // The name stays, so the step still finds the signal, but no longer as an output.
  await editSignal('Clamp_close', { signal_type: digitalInput })
  expect(isComplete()).toBe(false)
})

test('what names a unit or a signal follows its name, is saved, and goes with the signal', async () => {
  const bound = () => box.signals.bound('input').map(({ name }) => name)
  // Clears the I/O settings, so that `bound` lists only what is configured here.
  box.installation.set({ signals: {} })
  box.signals.configure('Part_present', { inputAction: 3 })
  await editSignal('Part_present', { name: 'Tray' })
  await editUnit('PLC', { name: 'Cell' })
  box.installation.save('/cell.ins')
  await box.restart()
  // The device is still called `PLC`; only the unit was renamed. That `Tray` reads 1 shows that
  // its unit name followed to `Cell`.
  box.switches.setDeviceValue('PLC', digitalInput, 0, 1)
  expect([bound(), await live('Tray')]).toEqual([['Tray'], [1, 0]])

  await post('del', { type: 2, id: signal('Tray').id })
  // Another signal takes over the freed name and must not inherit the deleted one's action.
  await editSignal('Line_status', { name: 'Tray' })
  expect(bound()).toEqual([])
})
