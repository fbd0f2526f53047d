/*
 * Drives the camera routes of a running box over HTTP, from defining a camera to applying a
 * hand-eye calibration. All tests share one box, so the setup before each must undo what the last
 * one disturbed. The expected values come from the mount that the simulated cell really has, and
 * faults are caused through the box's switches, its arm and its program.
 */
import { afterAll, afterEach, beforeEach, expect, test } from 'vitest'
import { lengthOf, minus, poseOf } from '@/shared/geometry/frame'
import { poseAngleDistance } from '@/shared/geometry/pose'
import { cameraApi as api } from '@/shared/paths'
import { CalibrationStatus as Status, Mounting } from '@/shared/robot/cameras'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'
import { startBox } from '../../box'

/**
 * The pace divides the 2000 ms of computing, which leaves 20 ms.
 */
const box = await startBox({ address: await freeAddress(), pace: 100 })
afterAll(() => box.stop())

const { call, connect } = clientOf(box)
const get = async (path: string) => (await call('GET', path)).data
const post = async (path: string, data = {}) => (await call('POST', path, data)).data
const { arm, switches, cameraCalibration: calibration } = box
const id = 'camera-own'
const { joints: good } = switches.getCapturePose()

/**
 * Puts the arm at the joints directly, without a move, so it is steady when the pose is recorded.
 */
async function teach(joints: number[]) {
  arm.motion.joints = joints
  expect(await post(api.setFirstPoint)).toBe(0)
}
const start = (type: number = Mounting.onFlange) => post(api.startAutoCalib, { type })
/**
 * Finished, failed and interrupted all end the wait. The arm must be steady too, because ending a
 * run may still have to stop a move.
 */
async function ending() {
  await until(() => calibration.status >= Status.finished && arm.motion.isSteady)
  return get(api.queryCalibStatus)
}

let page: Awaited<ReturnType<typeof connect>>
afterEach(() => page.leave())
// The order matters: the camera must answer before it can be selected, and only a selected camera
// lets a capture pose be recorded. Selecting also sets the status back to idle, so that no test
// sees the outcome of the one before.
beforeEach(async () => {
  // A run needs a connected page, and it is interrupted when a page that was there at its start
  // leaves.
  page = await connect()
  switches.releaseEmergencyStop()
  switches.silenceDevice('Vuro Eye', false)
  switches.mountCamera(Mounting.onFlange)
  box.program.abort()
  arm.power.unlock()
  // The tests of disturbed runs leave the arm almost at a standstill.
  arm.motion.speedFraction = 1
  await until(() => arm.power.mode !== 'PowerOffing' && box.program.state === 'Stopped')
  await powerUp(box)
  expect(await post(api.selectCameraCalib, { id })).toBe(true)
  await teach(good)
})

test('a camera is defined by its `driverPath`, and connects only to the device of that driver', async () => {
  const added = await post(api.getNewCamera)
  const own = { ...added, brand: 'Vuro', driver: 'Vuro Eye', driverPath: 'vuro-eye' }
  const sent = { ...own, ip: '192.168.1.70', port: 5700 }
  await post(api.setUpdateCamera, sent)
  expect((await get(api.getUserList)).at(-1)).toMatchObject({
    driver: 'vuro-eye',
    expandType: 'IsVuro',
    hasDefined: 1,
  })
  expect(await post(api.testDriverConnect, sent)).toBe(true)
  expect(await post(api.testDriverConnect, { ...sent, port: 5701 })).toBe(false)
  expect(await post(api.testDriverConnect, { ...sent, ip: '192.168.1.71', port: 3000 })).toBe(false)
  expect((await call('POST', api.setUpdateCamera, { ...sent, port: 70_000 })).code).toBe(400)
})

test.each(Object.values(Mounting))('mounting %i is found within 2 mm and 0.2°', async (type) => {
  switches.mountCamera(type)
  const old = await get(api.getCameraExternalParam)
  expect(await post(api.verifyPoseAvailable)).toBe(true)
  expect(await start(type)).toBe(true)
  expect(await ending()).toBe(Status.finished)

  const result = await get(api.queryCalibRes)
  // Cuts the nine numbers into rows: 0 to 2, 3 to 5 and 6 to 8.
  const rotation = [0, 3, 6].map((at) => result.R_cam2gripper.slice(at, at + 3))
  const found = poseOf({ rotation, place: result.t_cam2gripper })
  const truth = box.cameraCell.mount.pose
  const distance = lengthOf(minus(found, truth).slice(0, 3))
  expect(distance).toBeLessThan(0.002)
  // The sightings carry a little noise, so a result that matched the truth exactly would not have
  // come from them.
  expect(distance).toBeGreaterThan(1e-5) // it was measured
  expect(poseAngleDistance(found, truth)).toBeLessThan((0.2 * Math.PI) / 180)

  // A finished run leaves the camera's calibration as it was; only applying the result replaces
  // it.
  expect(await get(api.getCameraExternalParam)).toEqual(old)
  await post(api.applyCalibRes)
  expect(await get(api.getCameraExternalParam)).toEqual(result)
})

test.each([
  [Mounting.onFlange, Mounting.fixed],
  [Mounting.fixed, Mounting.onFlange],
])('mounting %i gives no result as type %i', async (real, told) => {
  // The run itself starts and visits its poses, but the sightings don't fit the type it was told,
  // so solving gives no result and there is nothing to apply.
  switches.mountCamera(real)
  await start(told)
  expect(await ending()).toBe(Status.failed)
  expect((await call('POST', api.applyCalibRes, {})).code).toBe(400)
})

test('the picture follows the arm, and a pose that misses the board is refused', async () => {
  const before = await post(api.takePhoto, { id })
  // Turns the first joint by 0.25 rad, about 14°. The pose is still recorded, since the view of
  // the board is checked only when the poses for the samples are worked out.
  await teach(good.with(0, good[0] + 0.25))
  expect(await post(api.takePhoto, { id })).not.toBe(before)
  expect(await post(api.verifyPoseAvailable)).toBe(false)
  expect(await start()).toBe(false)
})

test.each<[string, () => unknown]>([
  ['while a program runs', () => box.program.start('while true do sleep(1) end')],
  ['after the emergency stop', () => switches.emergencyStop()],
  ['when its page has gone', () => page.leave()],
])('no run starts %s', async (_, hinder) => {
  await hinder()
  expect(await start()).toBe(false)
})

/** The run finds out at the next pose. */
function knockCameraAside() {
  // Turns the camera by 1 rad about the first axis, which takes the board out of its view.
  box.cameraCell.mount = { type: Mounting.onFlange, pose: [0, 0, 0, 1, 0, 0] }
  // At the tiny speed of the test the arm would never arrive at the pose where the view is
  // checked.
  arm.motion.speedFraction = 1
}

test.each<[string, () => unknown, number]>([
  ['its stop', () => post(api.stopCalib), Status.interrupted],
  ['a stop of the arm', () => arm.stop(), Status.interrupted],
  ['a collision', () => arm.collide(), Status.interrupted],
  ['the emergency stop', () => switches.emergencyStop(), Status.interrupted],
  ['a protective stop', () => arm.power.protectiveStop(), Status.interrupted],
  ['power-off', () => arm.power.off(), Status.interrupted],
  ['a program', () => box.program.start('while true do sleep(1) end'), Status.interrupted],
  ['the loss of its page', () => page.leave(), Status.interrupted],
  ['a lost board', knockCameraAside, Status.failed],
  ['an unplugged camera', () => switches.silenceDevice('Vuro Eye', true), Status.failed],
])('%s ends the run, and the old calibration stays', async (_, disturb, status) => {
  const old = await get(api.getCameraExternalParam)
  arm.motion.speedFraction = 1e-6 // it is never through
  await start()
  // The disturbance has to hit a run whose arm is already moving.
  await until(() => !arm.motion.isSteady)
  await disturb()
  expect(await ending()).toBe(status)
  expect(await get(api.getCameraExternalParam)).toEqual(old)
})
