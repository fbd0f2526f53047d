/*
 * Tests the force sensor mostly through the SDK, on one box that the tests share and that gets its
 * installation and power set up again before each. For the calibration, `measure` puts the arm in
 * several postures and collects readings and poses, in which the algorithm must find the load and
 * the bias that went in. The other tests check which zero offsets outlive a restart and how the
 * TCP list follows the sensor.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { freeAddress } from '@test/helpers/address'
import { BIAS, enableSensor } from '@test/helpers/force-sensor'
import { near } from '@test/helpers/near'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box'
import { setRs485Sensor } from './rs485'

const box = await startBox({ address: await freeAddress(), pace: 100 })
afterAll(() => box.stop())
beforeEach(async () => {
  box.installation.create(false)
  await powerUp(box)
})

const POSTURES = [
  [0, -0.2, 1.9, 0.5, 1.6, -1.7],
  [0, -0.2, 1.7, 1.9, 1.7, 3],
  [0, -0.2, 1.7, 1.9, 1.7, 1.6],
]
const TURNED = [0.02, -0.01, 0.1, 0.5, -0.4, 1]
const algorithm = () => box.sdk.getRobotAlgorithm()

function measure(postures = POSTURES): [number[][], number[][]] {
  const forces = postures.map((joints) => {
    box.arm.motion.joints = joints
    return box.forceSensor.raw()
  })
  // The calibration takes the current TCP offset back out of the poses, so they must be worked out
  // with that same offset.
  return [forces, postures.map((joints) => forwardKinematics(joints, box.arm.tcpOffset))]
}

test.each([
  { tool: NO_OFFSET, mount: NO_OFFSET, mass: 1.35, cog: [0.012, -0.018, 0.074] },
  { tool: TURNED, mount: [0, 0, 0.05, 0, 0, 0.8], mass: 3.2, cog: [-0.04, 0.03, 0.15] },
])('three readings tell load and bias: %j', async ({ tool, mount, mass, cog }) => {
  enableSensor(box, mount)
  box.arm.mount(tool)
  box.switches.setLoad(mass, cog)
  const measured = measure()
  box.switches.setLoad(9, [0, 0, 0]) // only the readings count

  // The second argument of `closeTo` counts decimal digits: 1.7 allows a difference of 10^-1.7 /
  // 2, about 0.01 kg.
  expect(await algorithm().calibrateTcpForceSensor(...measured)).toEqual([
    near(BIAS, 0.7),
    near(cog, 3),
    expect.closeTo(mass, 1.7),
  ])
  const zeroed = (told: number) => algorithm().calibrateTcpForceSensor3(...measured, told, cog)
  expect(await zeroed(mass)).toEqual([near(BIAS, 1), 0])
  // Told a mass of 0, the calibration takes no weight off the readings, so the weight passes for
  // offset.
  expect(await zeroed(0)).not.toEqual([near(BIAS, 0), 0])
})

test('poses that differ only about the vertical determine nothing', async () => {
  enableSensor(box)
  // Turning only the base leaves gravity the same as seen from the sensor, so the three readings
  // can't tell weight from bias.
  const measured = measure([0, 1, 2].map((base) => POSTURES[0].with(0, base)))
  const [offsets] = await algorithm().calibrateTcpForceSensor2(...measured)
  expect(offsets).toEqual([0, 0, 0, 0, 0, 0])
})

test('only the zero offsets that were saved outlive a restart', async () => {
  const config = () => box.sdk.getRobotConfig()
  await config().setHardwareCustomParameters(
    '[tool_ftsensor_zero]\n     save_to_flash = true\n     ftsensor_zero = [1.23, -0.50, 0.00, 0.00, 2.00, -3.14]',
  )
  // Set after the saving, so these would show up below if a restart kept the offsets last in use.
  await config().setTcpForceOffset([9, 9, 9, 9, 9, 9])
  await box.switches.restart()
  await expect.poll(() => config().getTcpForceOffset()).toEqual([1.23, -0.5, 0, 0, 2, -3.14])
})

test('the TCP of a sensor is the one default, and goes with it', () => {
  const defaults = () => box.installation.data.tcps.filter(({ isDefault }) => isDefault)
  const before = box.installation.data.tcps
  enableSensor(box, [0, 0, 0.01, 0, 0, 0.5])
  expect(defaults()).toMatchObject([{ offset: near([0, 0, 0.042, 0, 0, 0.5], 9) }])
  // Only `isActivate` changes, which shows that switching the sensor off is enough to take its TCP
  // away.
  setRs485Sensor(box, { ...box.installation.data.rs485Sensor, isActivate: false })
  expect(box.installation.data.tcps).toEqual(before)
})
