/*
 * Tests the line laser through the routes of one started box that all tests share, with the box's
 * own switches to move the arm and silence the sensor. Before each test the factory setup is
 * restored without its calibration, and the sensor is made to answer, connected and switched on.
 * The tests then read the Modbus signals or teach points, and compare a calibration with SENSOR,
 * the pose that the simulation itself uses.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { toInt16 } from '@/shared/formats/registers'
import { lengthOf, minus } from '@/shared/geometry/frame'
import { pose_inverse, pose_trans, poseAngleDistance } from '@/shared/geometry/pose'
import { weldingLaserApi as api } from '@/shared/paths/welding'
import { LASER_SIGNALS } from '@/shared/wire/line-laser'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../../box'
import { SENSOR } from './workpiece'

const box = await startBox({ address: await freeAddress() })
afterAll(() => box.stop())

const { call } = clientOf(box)
const get = async (path: string) => (await call('GET', path)).data
const post = async (path: string, data: object) => (await call('POST', path, data)).data
const { arm, installation, switches } = box
const factory = installation.data.lineLaser
const signal = (key: keyof typeof LASER_SIGNALS) =>
  box.modbus.all.find(({ name }) => name === LASER_SIGNALS[key])

beforeEach(async () => {
  installation.set({ lineLaser: { ...factory, calibration: null } })
  // The order matters: connect is refused while the sensor is silent, and setLaser has no effect
  // before it is connected.
  switches.silenceDevice('Line laser', false)
  await post(api.connect, { status: 1 })
  await post(api.setLaser, { status: true })
})

async function teach(poses: number[]) {
  for (const [place, pose] of poses.entries()) {
    switches.goToLaserCalibrationPose(pose)
    // A register holds 16 bits without a sign: -0.02 m is -2000 counts and is read as 63536, which
    // toInt16 turns back.
    const [y, z] = [signal('y'), signal('z')].map((one) => toInt16(one!.value) / 1e5)
    // The id follows the place in the list, not the pose, so a pose may be taught twice.
    const point = { isSet: true, pose: arm.pose, offset: [0, y, z, 0, 0, 0], id: place + 1 }
    expect(await post(api.setCalibration, point)).toBe(true)
  }
}

test('the signals come with the connection, with the on-value of the brand, and fail with the sensor', async () => {
  switches.goToLaserCalibrationPose(2)
  expect([signal('operate')?.value, signal('validity')?.value]).toEqual([1, 1])
  await post(api.connectParams, { ...factory.connection, laser_brand: 1 })
  expect([signal('operate')?.value, signal('validity')?.value]).toEqual([255, 255])
  await post(api.setLaser, { status: false })
  expect(signal('validity')?.value).toBe(0)

  switches.silenceDevice('Line laser', true)
  expect(signal('y')?.error).toBe(-1)
  expect(await post(api.setJob, { task_number: 3 })).toBe(false)
  await post(api.connect, { status: 0 })
  expect(signal('y')).toBeUndefined()
  expect((await call('POST', api.connect, { status: 1 })).code).toBe(400)
})

test('five points find the sensor within 1 mm, as seen from the TCP of then', async () => {
  arm.mount([0, 0, 0.15, 0, 0, 0])
  await teach([1, 2, 3, 4, 5])
  // Another tool than the one used for teaching, which must not matter, as the sightings are
  // stored for the flange.
  const tool = [0.01, 0, 0.08, 0, 0.3, 0]
  arm.mount(tool)
  const { status, result, error } = await get(api.calibrationResult)

  const truth = pose_trans(pose_inverse(tool), SENSOR)
  expect(status).toBe(true)
  expect(lengthOf(minus(result, truth).slice(0, 3))).toBeLessThan(0.001)
  expect(poseAngleDistance(result, truth)).toBeLessThan(0.002)
  expect(error).toBeLessThan(0.0001)
  expect(await get(api.calibrationProgress)).toMatchObject({ status: true, result, points: [] })

  arm.mount([0, 0, 0.2, 0, 0, 0])
  const fromLonger = (await get(api.calibrationProgress)).result
  const truthFromLonger = pose_trans(pose_inverse(arm.activeTcp), SENSOR)
  expect(lengthOf(minus(fromLonger, truthFromLonger).slice(0, 3))).toBeLessThan(0.001)
})

test('sightings in one line give no calibration, and the points stay', async () => {
  // Poses 2 and 3 have the sensor see the point at y = -0.02 and y = 0.02 but both at z = 0.13, so
  // the fit learns nothing about Z.
  await teach([1, 2, 3, 2, 3])
  expect((await get(api.calibrationResult)).status).toBe(false)
  expect((await get(api.calibrationProgress)).points).toHaveLength(5)
})
