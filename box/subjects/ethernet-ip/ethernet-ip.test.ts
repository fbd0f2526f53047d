/*
 * Follows one EtherNet/IP signal through a running box: created, refused while its values are
 * wrong, offered, written and deleted. The steps build on each other, since they share the box and
 * the id of the signal.
 */
import { afterAll, expect, test } from 'vitest'
import type { EipSignalUpdate } from '@/shared/wire/ethernet-ip'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box'

const box = await startBox({ address: await freeAddress() })
const { call } = clientOf(box)
afterAll(box.stop)

const EIP = '/api/installation/feildbus/ethernet-ip'
const last = async () => (await call('GET', `${EIP}/all`)).data.at(-1)
const offered = async () => {
  const list = '/api/installation/general/io/query-list-for-keyboard?signalType=EIP'
  return (await call('GET', list)).data.output.map(({ name }: { name: string }) => name)
}

test('a signal is offered once it is complete, lies in its register, and frees its name', async () => {
  await call('POST', `${EIP}/new-signal`)
  const { id } = await last()
  // Sends a complete, valid signal except for the fields in changed, so a refusal is due to those
  // alone.
  const update = (changed: Partial<EipSignalUpdate>) =>
    call('POST', `${EIP}/update-signal`, {
      id,
      name: 'Speed',
      signalType: 2,
      ioType: 2,
      valueFormat: 'FloatSwap',
      byteOffset: 242,
      bitOffset: 0,
      ...changed,
    })

  await update({ ioType: -1 })
  expect(await offered()).not.toContain('Speed')
  // An odd offset, one below the output range, a bit beyond 15, and a name already taken.
  for (const wrong of [
    { byteOffset: 183 },
    { byteOffset: 88 },
    { bitOffset: 16 },
    { name: 'DO00' },
  ])
    expect((await update(wrong)).code, JSON.stringify(wrong)).not.toBe(200)
  // The type is still -1, so none of the refused updates was stored.
  expect(await last()).toMatchObject({ name: 'Speed', type: -1, register_address: 382 })

  await update({})
  expect(await offered()).toContain('Speed')
  box.signals.set('Speed', 'output', -2)
  // As a float, -2 is 0xC0000000. Swapped, the low word 0 goes to register 382 and the high word
  // 0xC000, which is -16384 as int16, to 383.
  expect(box.topics.eip_input_int16_registers352_to_383!().slice(30)).toEqual([0, -16384])

  await call('POST', `${EIP}/delete-signals`, { ids: [id] })
  await call('POST', `${EIP}/new-signal`)
  expect((await last()).name).not.toBe('Speed')
})
