/*
 * Tests the grippers on one running box, through programs, the HTTP interface and the box's
 * switches. The tests share that box, so what one leaves behind is there for the next: objects,
 * added grippers, positions. The one about device IDs cuts the power and has to bring it back
 * before it ends.
 */
import { afterAll, expect, test } from 'vitest'
import { installationGripperApi as api } from '@/shared/paths'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { assign, main, openProgram, runProgram, until } from '@test/helpers/programs'
import { startBox } from '../../box'
import { grip } from '../../examples/handling'

/**
 * At this pace the 2000 ms that a gripper takes to come up shrink to 100 ms.
 */
const box = await startBox({ address: await freeAddress(), pace: 20 })
afterAll(() => box.stop())
await powerUp(box)

const { call } = clientOf(box)
const statusOf = (name: string) => box.grippers.statusOf(box.grippers.named(name))
const setup = {
  name: 'New',
  model: 'PG-85',
  deviceName: '/dev/ttyS2',
  slaveId: '5',
  mountPose: [0, 0, 0.01, 0, 0, 0],
  enableCollision: true,
}

test('a node stops at an object, and the program reads that', async () => {
  box.switches.putObjectInGripper('Electric', 0.02)
  // Closing to 0.005 meets the object and ends at 0.02. Opening to 0.05 lets go of it. The third
  // step has position control off, so its 0 is not a target and the fingers stay at 0.05. Nothing
  // is under the suction cup, which still reaches its target.
  const steps = [
    grip('Electric', 0.005),
    assign('width', '$Electric_position'),
    assign('isHeld', '$Electric_object_detection'),
    grip('Electric', 0.05),
    assign('isStillHeld', '$Electric_object_detection'),
    grip('Electric', 0, { gripper_enable_position_control: false }),
    assign('open', '$Electric_position'),
    grip('Vacuum', -50_000),
    assign('vacuum', '$Vacuum_position'),
  ]
  expect(await runProgram(box, main(...steps))).toMatchObject({
    width: 0.02,
    isHeld: true,
    isStillHeld: false,
    open: 0.05,
    vacuum: -50_000,
  })
})

test.each([
  [grip('Spare', 0.01), 'The gripper Spare is disabled'],
  [assign('Electric_position', '1'), 'can only be read'],
])('%#: a script error', async (step, error) => {
  await expect(runProgram(box, main(step))).rejects.toThrow(error)
})

test.each([
  [grip('Electric', 0.05), true],
  [grip('Electric', 0.06), false],
  [grip('Vacuum', 0.01), false], // its range ends at 0
  [grip('Electric', 0, { gripper_force: 5 }), false],
  [grip('Unfinished', 0), false],
])('%#: a node is complete within the ranges of its gripper', (step, isComplete) => {
  openProgram(box, main(step))
  expect(box.tree.nodes[1].hasDefined).toBe(isComplete)
})

test('only a record that matches a device comes up; after a change of ID, only with the next power-on', async () => {
  // No device has ID 6. The start therefore doesn't end, and the default TCP stays what it was.
  await call('POST', api.addGripper, { ...setup, slaveId: '6' })
  const { id } = box.grippers.named('New')
  const defaultTcp = () => box.installation.data.tcps.find(({ isDefault }) => isDefault)!
  await call('POST', api.enableGripper, { id, enable: true })
  // Until the start time is over the status is "inactive", so -7 has to be waited for.
  await until(() => statusOf('New') === -7)
  expect(defaultTcp().name).toBe('TCP')

  // The gripper is still enabled and its start still pending, so the right ID is enough to bring
  // it up, without enabling it again. The TCP then lies at 0.01 of the mount plus 0.13 of the tip.
  await call('POST', api.updateGripper, { id, ...setup })
  await until(() => statusOf('New') === 0)
  expect(defaultTcp().offset[2]).toBeCloseTo(0.14)

  // The page reads the TCPs right after an edit, and a gripper that holds something must go on working.
  await call('POST', api.updateGripper, { id, ...setup, mountPose: [0, 0, 0.02, 0, 0, 0] })
  // Checked without waiting: the edit itself must move the TCP to 0.02 + 0.13 and mustn't start
  // the gripper anew.
  expect([statusOf('New'), defaultTcp().offset[2]]).toEqual([0, expect.closeTo(0.15)])

  expect(await call('POST', api.updateSlaveId, { id, slaveId: '9' })).toMatchObject({ code: 400 })
  await call('POST', api.updateSlaveId, { id, slaveId: '7' })
  expect(statusOf('New')).toBe(-7)
  box.arm.power.off()
  // The silence ends in a look that finds the power off. Powering up before that look would leave
  // the device silent, so both conditions are awaited.
  await until(
    () => !box.gripperDevices.some(({ isSilent }) => isSilent) && box.arm.power.mode === 'PowerOff',
  )
  await powerUp(box)
  expect(statusOf('New')).toBe(0)
})

test("a variable can't take a name that is in use", async () => {
  const record = box.grippers.named('Vacuum')
  // The last of these belongs to the same gripper: its own variables mustn't share a name either.
  for (const positionVariable of ['partsMade', 'Electric_position', record.motionStateVariable])
    expect(await call('POST', api.renameVariable, { ...record, positionVariable })).toMatchObject({
      code: 5001,
    })
  // The same clash from the other side: a variable of the installation may not take a gripper's
  // name for one.
  const rename = { name: 'partsMade', newName: 'Vacuum_position' }
  expect(await call('PATCH', '/api/installation/general/variables/rename', rename)).toMatchObject({
    code: 5001,
  })
})
