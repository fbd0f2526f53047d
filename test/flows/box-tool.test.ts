/*
 * Tests tool centre points, payloads, load identification and tool pins on one simulated box.
 * Changes go in through the installation API, the SDK or the box's switches, and are read back
 * through another of these where possible. The box is shared, so the order of the tests and what
 * they leave behind matter.
 */
import { afterAll, expect, test } from 'vitest'
import { POSES } from '@/screens/installation/pages/payload/current/points'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box/box'

const box = await startBox({ address: await freeAddress(), pace: 20 })
afterAll(() => box.stop())
const { arm, installation, sdk } = box
const call = (method: string, path: string, data?: object) =>
  clientOf(box).call(method, `/api/installation/general/${path}`, data)

test.each(['tcp', 'payload'] as const)(
  'the %s list keeps one entry, one default and its names apart',
  async (kind) => {
    const all = () => installation.data[`${kind}s`]
    const { name } = (await call('POST', `${kind}/add`)).data
    // The refused rename leaves `name` valid for the calls below.
    expect((await call('PATCH', `${kind}/rename`, { name, newName: 'Gripper' })).code).toBe(5105)
    await call('PUT', `${kind}/setDefault`, { name })
    // `toReversed` copies the list, so the deletions do not disturb the loop. A deletion is asked
    // for every entry, yet one must remain and be the default.
    for (const gone of all().toReversed()) {
      expect(all().filter(({ isDefault }) => isDefault)).toHaveLength(1)
      await call('DELETE', `${kind}/remove?name=${encodeURIComponent(gone.name)}`)
    }
    expect(all()).toMatchObject([{ isDefault: true }])
    // The next case and the tests after it start from a newly created installation, not from the
    // one just stripped.
    installation.create(true)
  },
)

test('the applied payload is known by its name, not by equal values', async () => {
  const appliedName = async () => (await call('GET', 'payload/now')).data.name
  const twin = (await call('POST', 'payload/add')).data
  const { isDefault: _, ...values } = twin
  expect((await call('PATCH', 'payload/apply', values)).data).toBe(1)
  await sdk.getRobotConfig().setPayload(0, [0, 0, 0], [], []) // as at power-on
  await call('PATCH', 'payload/rename', { name: twin.name, newName: 'Twin' })
  expect(await appliedName()).toBe('Twin')
  // These values differ from the applied payload's, so no name may be told any more.
  await sdk.getRobotConfig().setPayload(0.85, [0, 0, 0.06], [], [])
  expect(await appliedName()).toBeUndefined()
})

test('a record tells the load that hung there while it was made', async () => {
  const load = { mass: 3.2, cog: [-0.04, 0.025, 0.11] }
  await powerUp(box)
  // The load has to hang before the recording starts and may come off only after it has stopped,
  // or the record would mix two loads.
  box.switches.setLoad(load.mass, load.cog)
  await sdk.getRobotManage().startRecord('record.csv')
  for (const { joints } of POSES) {
    await arm.moveJoint([...joints], 1, 0.3)
    // Without this wait the next pose would be commanded before the arm has reached this one.
    await arm.motion.ended
  }
  await sdk.getRobotManage().stopRecord()
  box.switches.setLoad(0, [0, 0, 0])

  const algorithm = sdk.getRobotAlgorithm()
  await algorithm.payloadIdentify1('record.csv')
  // The calculation may still be running when the call above returns; 0 tells that its result can
  // be read.
  await expect.poll(algorithm.payloadCalculateFinished).toBe(0)
  // Two digits allow the mass an error below 0.005, three allow the centre of gravity one below
  // 0.0005.
  expect(await algorithm.getPayloadIdentifyResult()).toEqual([
    expect.closeTo(load.mass, 2),
    load.cog.map((value) => expect.closeTo(value, 3)),
  ])
})

test.each([
  ['an input reads what is wired to it', true, '24', [1, 0]],
  ['an output reads its own level', false, '24', [0, 1]],
  ['an output without a voltage stays low', false, '0', [0, 0]],
])('of the pins of the tool, %s', async (_, ioIsInput, toolVoltageOut, levels) => {
  await call('PUT', 'toolIo', { ioName: 'TOOL_IO[1]', ioIsInput, toolVoltageOut })
  // The outside level goes high then low, the pin's own output low then high. So [1, 0] follows
  // the wire and [0, 1] the output.
  const read = [true, false].map((isFromOutside) => {
    box.switches.setInput('TI01', isFromOutside)
    box.signals.set('TO01', 'output', !isFromOutside)
    return box.switches.getSignal('TI01')
  })
  expect(read).toEqual(levels)
})
