/*
 * Checks the force measurement without a robot: when a reading counts as stable, which taught
 * poses are accepted, which joints the arm is sent to, and what is written as zero offsets. One
 * object of mocks stands in for the whole SDK, and fake timers let the five-second limit pass at
 * once. Each test sets the answers it needs, and they are wiped afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { forwardKinematics, inverseKinematics } from '@/shared/geometry/kinematics'
import { pose_trans } from '@/shared/geometry/pose'
import type { Joints, Pose } from '@/shared/wire/robot'
import { dispatch } from '@/store'
import { findTargets, isNearReference, POSES } from './poses'
import { stableReading } from './stable-reading'
import { areOffsets, writeZeroOffsets } from './zero-offsets'

/**
 * `vi.mock` is lifted above the imports, so the mocks it uses must be hoisted as well.
 */
const sdk = vi.hoisted(() => ({
  getTcpForceSensors: vi.fn(),
  setTcpForceOffset: vi.fn(),
  setHardwareCustomParameters: vi.fn(),
  getTcpOffset: vi.fn(),
  poseTrans: vi.fn(),
  inverseKinematics: vi.fn(),
}))
vi.mock('@/link/sdk/sdk', () => ({
  // Whatever part of the proxy is asked for, such as `getRobotState()` or `getMath()`, the same
  // `sdk` object comes back.
  getRobotProxy: () => new Proxy({}, { get: () => () => sdk }),
}))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

/** The forces along Z, which begin again after the last. The force along X never settles. */
test.each([
  [[0, 2, 1, 1, 0.5], 0.5],
  [[9, 0, 0, 'short', 0, 'fails', 0, 1], 1],
  [[0, 2.01], 'pose'],
  [['short'], 'pose'],
])('of the readings %j the stable one is %s', async (forces, outcome) => {
  // In the second row the short and failed readings are skipped. The window is first 9, 0, 0, 0, 0
  // with a spread of 9, then 0, 0, 0, 0, 1 with a spread of 1, so the answer is 1.
  let count = 0
  sdk.getTcpForceSensors.mockImplementation(async () => {
    const force = forces[count++ % forces.length]
    if (force === 'fails') throw new Error('No answer')
    return force === 'short' ? [50, 50, 50] : [10 * count, 0, force, 0, 0, 0]
  })
  // Both handlers are attached before the clock moves, so a rejection is never left unhandled.
  const ended = stableReading(2, () => true, new AbortController().signal).then(
    (reading) => reading[2],
    ({ kind }) => kind,
  )
  // Just past the limit of 5000 ms, so that readings which never settle have ended too.
  await vi.advanceTimersByTimeAsync(5100)
  expect(await ended).toBe(outcome)
})

test('a taught pose may be tilted by less than 30°, and turned about its vertical at will', () => {
  const [{ flange }] = POSES
  // `rx` is in degrees, `rz` in radians.
  const turned = (rx: number, rz: number) =>
    pose_trans(flange, [0, 0, 0, (rx * Math.PI) / 180, 0, rz])
  expect(isNearReference(turned(29.9, 2), POSES[0])).toBe(true)
  expect(isNearReference(turned(30.1, 0), POSES[0])).toBe(false)
})

test('the arm reaches the three poses in one posture, though its last joint stops at 175°', async () => {
  const tool = [0.02, 0, 0.1, 0.5, -0.4, 1]
  // 175° is about 3.054 rad, less than the 3.14 of Position 2's example.
  const mayTurnTo = (joints: Joints) => joints.every((angle) => Math.abs(angle) < 3.054)
  sdk.getTcpOffset.mockResolvedValue(tool)
  sdk.poseTrans.mockImplementation(async (a: Pose, b: Pose) => pose_trans(a, b))
  sdk.inverseKinematics.mockImplementation(async (near: Joints, pose: Pose) =>
    inverseKinematics(near, pose, tool, mayTurnTo),
  )
  dispatch('data/CURRENT_JOINT_POSITIONS', [0, -0.26, 1.75, 0.44, 1.57, 0])

  const targets = (await findTargets())!
  for (const [index, reference] of POSES.entries()) {
    // Precision 0 accepts a difference below 0.5 rad, enough to tell postures apart.
    expect(targets[index]).toEqual(reference.example.map((angle) => expect.closeTo(angle, 0)))
    expect(isNearReference(forwardKinematics(targets[index]), reference)).toBe(true)
  }
})

test('offsets that are next to nothing, or not six, are no result', () => {
  const found = [
    [0.0001, 0, 0, 0, 0, 0],
    [0.00005, 0, 0, 1, 1, 1],
    [1, 1, 1, 1, 1],
  ]
  // The second row fails although its last three values are 1, the third because it has five
  // values.
  expect(found.map(areOffsets)).toEqual([true, false, false])
})

test('offsets are saved also when they could not be set, unless that is ruled out', async () => {
  const offsets = [1.234, -0.5, -0.001, 0.0049, 2, -3.14159]
  sdk.setTcpForceOffset.mockRejectedValue(new Error('No answer'))
  sdk.setHardwareCustomParameters.mockResolvedValue(0)
  expect(await writeZeroOffsets(offsets)).toEqual({ isSet: false, isKept: true })
  await writeZeroOffsets(offsets, { keepsOnlyIfSet: true })
  // Once only: the second call may not save after the failed setting. Values get two decimals, so
  // -0.001 is written as -0.00.
  expect(sdk.setHardwareCustomParameters).toHaveBeenCalledExactlyOnceWith(
    '[tool_ftsensor_zero]\n     save_to_flash = true\n     ftsensor_zero = [1.23, -0.50, -0.00, 0.00, 2.00, -3.14]',
  )
})
