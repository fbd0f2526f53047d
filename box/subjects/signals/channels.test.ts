/*
 * Starts a box for each of four control box types and checks, over HTTP and the SDK, that the
 * lists of pins, the capabilities and the safety signals tell the same story. The boxes start
 * once, as the module loads, and the tests share them, so what one test sets on a box is still
 * there for the next.
 */
import { afterAll, expect, test } from 'vitest'
import type { IoChannel, ModbusIoGroup } from '@/shared/wire/io'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box'

async function boxOf(controlBoxType: string) {
  const box = await startBox({ address: await freeAddress(), controlBoxType })
  afterAll(box.stop)
  const { call } = clientOf(box)
  const get = async (path: string) => (await call('GET', `/api/${path}`)).data
  // Both routes answer with objects keyed by kind, so merging them lets a test look up a kind
  // without knowing which route lists it.
  const lists = async (): Promise<Record<string, IoChannel[]>> => ({
    ...(await get('io/robot')),
    ...(await get('io/linkIoList')),
  })
  return { box, get, lists }
}

const boxes: Record<string, Awaited<ReturnType<typeof boxOf>>> = {}
// One box starts after another, and all run before the first test is registered.
for (const type of ['VB1', 'VBC1', 'VBI1', 'VBS1']) boxes[type] = await boxOf(type)

// A count of 0 also means that the capability must be false, since the test derives the flags from
// these numbers.
test.each([
  ['VB1', { digitalOutput: 16, analogInput: 4, safetyInput: 16, linkInput: 4, linkOutput: 4 }],
  ['VBC1', { digitalOutput: 0, analogInput: 0, safetyInput: 16, linkInput: 0, linkOutput: 0 }],
  ['VBI1', { digitalOutput: 8, analogInput: 2, safetyInput: 16, linkInput: 6, linkOutput: 0 }],
  ['VBS1', { digitalOutput: 8, analogInput: 2, safetyInput: 8, linkInput: 0, linkOutput: 0 }],
])('%s: pins, capabilities and safety signals agree', async (type, counts) => {
  const { box, get, lists } = boxes[type]
  const all = await lists()
  for (const [kind, count] of Object.entries(counts)) expect(all[kind], kind).toHaveLength(count)
  expect(box.capabilities).toMatchObject({
    hasStandardDigitalIo: { output: counts.digitalOutput > 0 },
    hasStandardAnalogIo: { input: counts.analogInput > 0 },
    hasLinkDigitalIo: { input: counts.linkInput > 0, output: counts.linkOutput > 0 },
  })

  const { inputIoSetting } = await get('installation/safety/io/list')
  // The entry's `ioName` holds pin names joined by commas. Setting that safety input must raise
  // exactly these pins and no others.
  const pins: string[] = inputIoSetting.at(-1).ioName.split(',')
  box.switches.setSafetyInput(inputIoSetting.length - 1, true)
  const high = all.safetyInput.filter(({ name }) => box.switches.getSignal(name))
  expect(high.map(({ defaultName }) => defaultName)).toEqual(pins)
})

test('the SDK sets what programs read, and refuses what a pin cannot do', async () => {
  const { box } = boxes.VBS1
  const io = box.sdk.getIoControl()
  // 7.25 lies within the 0 to 10 of an analog output.
  const taken = [io.setStandardAnalogOutput(1, 7.25), io.setConfigurableDigitalOutput(2, true)]
  expect(await Promise.all(taken)).toEqual([0, 0])
  // 10.5 is above that range, and eight outputs end at index 7, so 8 finds none.
  const refused = [
    io.setStandardAnalogOutput(1, 10.5),
    io.setStandardDigitalOutput(8, true),
    io.setStandardDigitalOutput(7, true), // it works as an input
  ]
  expect(await Promise.all(refused)).toEqual([-1, -1, -1])
  // DO07 still reads 0, which shows that the refused call wrote nothing.
  expect(['AO01', 'CO02', 'DO07'].map(box.switches.getSignal)).toEqual([7.25, 1, 0])
})

test('Modbus signals are listed by unit and filter, with who may set them', async () => {
  const { box, get } = boxes.VB1
  box.signals.configure('Feeder_run', { enableStatus: 1 })
  const { Outputs } = await get('installation/general/io/modbus?type=1')
  // `Clamp_close` was not configured, so it keeps the status 0.
  expect((Outputs as ModbusIoGroup[]).map(({ list }) => list)).toMatchObject([
    [{ name: 'Clamp_close', enableStatus: 0 }],
    [{ name: 'Feeder_run', enableStatus: 1 }],
  ])
})
