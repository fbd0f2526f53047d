/*
 * Checks the signal table of one running box through its switches, its topics and its HTTP routes.
 * The tests cover setting and reading values, renaming, and signals that another subject brings.
 * They share the box, so the last test takes back what it added.
 */
import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import { IoType } from '@/shared/robot/constants'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box'

const box = await startBox({ address: await freeAddress() })
const { call } = clientOf(box)
afterAll(box.stop)

const IO = '/api/installation/general/io'
const inputs = async (list: string): Promise<string[]> =>
  (await call('GET', `${IO}/${list}`)).data.input.map(({ name }: { name: string }) => name)

// Only CI02 is on, and bit 2 alone makes 4. AI03 takes 12 because its range is 4 to 20.
test('an input is set by its name, and the controller has the value', async () => {
  await call('POST', '/simulation/setInput', ['CI02', true])
  box.switches.setInput('AI03', 12)
  expect(box.topics.configurable_digital_input_bits!()).toBe('4')
  expect(box.topics.standard_analog_input_values!()[3]).toBe(12)

  // The other direction: a value written at the controller is read by the signal's name.
  box.io.write('standard', 'output', 5, true)
  expect(await call('POST', '/simulation/getSignal', ['DO05'])).toMatchObject({ data: 1 })

  // Each is refused for its own reason: an output is not an input, a digital pin takes only 0 or
  // 1, AI00 ends at 10, and the last name doesn't exist. The error must mention the name.
  for (const [name, value] of [
    ['DO00', 1],
    ['DI00', 2],
    ['AI00', 12],
    ['Nothing', 1],
  ] as const) {
    expect(() => box.switches.setInput(name, value), name).toThrow(name)
  }
})

test('a name is unique, reaches every list, and goes with its installation', async () => {
  const emit = vi.spyOn(box, 'emit')
  box.signals.configure('DI01', { name: 'Door' })
  expect(emit).toHaveBeenCalledWith('signalRenamed', 'DI01', 'Door')
  for (const list of [
    'view?view=All',
    'view?view=Digital',
    'query-list-for-keyboard?signalType=Digital',
  ]) {
    expect(await inputs(list), list).toContain('Door')
  }
  // Taken are the new name, the pin of the renamed signal, and the pin of a signal of another
  // kind.
  for (const name of ['Door', 'DI01', 'AO00']) {
    expect(() => box.signals.configure('DO00', { name })).toThrow(
      expect.objectContaining({ code: 5001 }),
    )
  }

  // The name lives in the installation: a new one doesn't have it, and loading the saved one
  // brings it back. "Door" then reaches pin 1 again.
  box.installation.save('/cell.ins')
  box.installation.create(true)
  expect(await inputs('view?view=All')).not.toContain('Door')
  box.installation.load('/cell.ins')
  box.switches.setInput('Door', true)
  expect(box.io.read('standard', 'input', 1)).toBe(true)
})

test('the signals of another subject join the table', async () => {
  const write = vi.fn()
  const level = {
    defaultName: 'Level',
    type: IoType.INTEGER,
    interfaceType: 5,
    index: 0,
    view: 'MODBUS',
  }
  box.subjects.push({ signals: () => [{ ...level, side: 'input', read: () => 0, write }] })
  // The table is rebuilt only when the installation's data is another object. This empty change
  // makes it take in the pushed subject.
  box.installation.set({})
  // The second change is needed too, or the table would keep "Level" after its subject is gone.
  onTestFinished(() => {
    box.subjects.pop()
    box.installation.set({})
  })

  expect(await inputs('query-list-for-keyboard?signalType=MODBUS')).toContain('Level')
  // The bus decides before the type does, so an integer on Modbus isn't listed as analog.
  expect(await inputs('query-list-for-keyboard?signalType=Analog')).not.toContain('Level')
  box.switches.setInput('Level', 7)
  expect(write).toHaveBeenCalledWith(7)
})
