import { afterAll, expect, test, vi } from 'vitest'
import { nameOfByte } from '@/shared/profinet/layout'
import type { PnTable } from '@/shared/wire/profinet'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box'

const box = await startBox({ address: await freeAddress() })
const { call } = clientOf(box)
afterAll(box.stop)

const PROFINET = '/api/installation/feildbus/profinet'
const store = (table: PnTable) => call('POST', `${PROFINET}/setPnTable`, table)
const stored = async (): Promise<PnTable> =>
  (await call('GET', `${PROFINET}/getPnTable`)).data.Table[0]
const naming = (name: string, start_address = 0) => ({
  SLOT5: { start_address, BoolRegister: { name: [name], name_index: [9] } },
})

test('a named row is a signal: its name is unique, is the same everywhere, and is saved', async () => {
  const emit = vi.spyOn(box, 'emit')
  await store(naming('Ready'))
  await store(naming('Go'))
  expect(emit).toHaveBeenCalledWith('signalRenamed', 'Ready', 'Go')
  expect(box.signals.named('Go')).toMatchObject({ interfaceType: 7, side: 'input', index: 9 })

  expect(await store(naming('DI00', 50))).toMatchObject({ code: 5001 })
  expect((await stored()).SLOT5).toEqual(naming('Go').SLOT5)

  box.signals.configure('Go', { name: 'Part there' })
  box.installation.save('/cell.ins')
  box.installation.create(true)
  expect((await stored()).SLOT5).toEqual({ start_address: 0 })
  box.installation.load('/cell.ins')
  expect((await stored()).SLOT5).toEqual(naming('Part there').SLOT5)
})

test('while the service is on, changed bytes are told and can be read', async () => {
  const told: string[] = []
  box.reports.on('message', ({ code, args }) => code === 30 && told.push(args.join()))
  await call('POST', `${PROFINET}/setPnOpenState`, { status: true })
  box.switches.setInput('DI09', true)
  box.switches.setInput('PN_WordIn01', -2)
  await expect
    .poll(() => told)
    .toEqual(expect.arrayContaining(['1,1,4,2', '5,1,10,255', '5,1,11,254']))
  expect(box.registers.get(nameOfByte(5, 11), 0)).toBe(254)
})
