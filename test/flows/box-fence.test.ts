/*
 * Sends the simulated arm along the same stretch in nine ways, and checks for each that the limits
 * on speed, planes and joint range hold. One box serves all the tests, so `travel` first brings
 * arm and settings back to a known state. Two functions of the arm's motion are wrapped to record
 * the steps taken, and the tests judge these records rather than samples in time.
 */
import { afterAll, describe, expect, test } from 'vitest'
import { lengthOf, minus } from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import {
  main,
  node,
  point,
  reaches,
  startProgram,
  to,
  until,
  waitFor,
  type Plan,
} from '@test/helpers/programs'
import { startBox } from '../../box/box'
import type { Safety } from '../../box/subject'

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { arm, installation, program } = box
await powerUp(box)
afterAll(box.stop)

/**
 * What was in force at the start; each travel lays its own changes over it.
 */
const factory = installation.inForce
/**
 * Gives (0.45, -0.1), (0.5, 0.1) and (0.45, 0.3) at height 0.4, so the middle point lies 5 cm off
 * the straight line.
 */
const [START, MIDDLE, END] = [-0.1, 0.1, 0.3].map((y, i) =>
  point(`At_${i}`, 0.45 + (i % 2) / 20, y, 0.4),
)
const placeOf = (joints: Joints) => forwardKinematics(joints, NO_OFFSET).slice(0, 3)

/** The steps that the arm has taken, whatever the machine's load. */
let steps: { joints: Joints; turning: number; speed: number }[] = []
/**
 * The originals are taken before they are replaced, as the wrappers call them.
 */
const { overLimit, stopBetween } = arm.motion
let seconds = 0
// Notes the length of the step, by which the wrapper below divides; it counts on this call coming
// first.
arm.motion.overLimit = (from, next, time) => overLimit(from, next, (seconds = time))
arm.motion.stopBetween = (from, next) => {
  const end = stopBetween(from, next)
  // If the step is cut short, the arm gets to `end` and not to `next`.
  const joints = end ?? next
  const speed = lengthOf(minus(placeOf(joints), placeOf(from))) / seconds
  steps.push({ joints, turning: Math.abs(joints[0] - from[0]) / seconds, speed })
  return end
}

/**
 * `travel` aborts the program, so a rejected end is expected here and must not fail the run.
 */
const run = (...plans: Plan[]) => void startProgram(box, main(...plans)).ended.catch(() => {})
const line = (...waypoints: Plan[]) =>
  node('Move', { type: 'MOVE_L', toolSpeed: 0.5 }, ...waypoints)
/**
 * With axis 2 and force 5, the tool yields along the third axis only, and the wrench has its 5
 * there.
 */
const pushed = (axis: number, force: number, step: Plan) =>
  node(
    'Force',
    { compliance: NO_OFFSET.map((_, i) => i === axis), wrench: NO_OFFSET.with(axis, force) },
    step,
  )

/** The tool takes up a workpiece, which then jumps ahead. */
async function followBelt() {
  const { switches, workpieceQueues } = box
  switches.setBeltSpeed(0)
  switches.clearBelt()
  const tracked = node('Folder', { folder_name: 'Tracking Motion' }, waitFor('DI00'))
  run(node('ConveyorTracking', { conveyor_id: 0 }, tracked))
  switches.layWorkpiece()
  switches.moveBelt(0.27)
  // The program must have taken the workpiece from the queue before the belt jumps, or the tool
  // would not be following it yet.
  await until(() => !workpieceQueues.of(0).waiting.length)
  switches.moveBelt(0.4)
}

/** All ways lead the tool from y = -0.1 to beyond 0.25, and so turn the first joint up. */
const WAYS: Record<string, () => unknown> = {
  'a joint move': () => arm.moveJoint(END.position, 20, 2),
  'a line': () => arm.moveLine(END.pose, 5, 1),
  'a jog of a joint': () => arm.speedJoint([1, 0, 0, 0, 0, 0], 20),
  'a jog of the tool': () => arm.speedLine([0, 0.5, 0, 0, 0, 0], 5),
  'a track that jerks': () =>
    arm.followPath(
      [START, MIDDLE, END].flatMap(({ position }) => Array(20).fill(position)),
      0.02,
    ),
  'a blend': () =>
    run(line(to(MIDDLE, { blendType: 'WAYPOINT_BLEND', blendRadius: 0.1 }), to(END))),
  'a line under a force': () => run(pushed(2, 5, line(to(END)))),
  'a force alone': () => run(pushed(1, 200, waitFor('DI00'))),
  'a workpiece on the belt': followBelt,
}

describe.each(Object.entries(WAYS))('%s', (_, go) => {
  // Before its first step the arm is steady and no program runs, which looks like the end; hence
  // the check for steps.
  const isOver = () =>
    arm.power.refusal ||
    arm.pose[1] > 0.25 ||
    (steps.length && arm.motion.isSteady && program.state === 'Stopped')

  /** With these settings in force, until the arm is stopped or far enough. `meanwhile` comes when its way is planned. */
  async function travel(safety: Partial<Safety>, meanwhile = () => {}) {
    // A stop or a reduced mode left by the travel before would hold up this one.
    arm.power.unlock()
    arm.power.reduce('test', false)
    arm.motion.joints = START.position
    installation.setSafety({ ...factory, ...safety })
    installation.apply()
    steps = []
    // Runs `meanwhile` at the moment when the guards are asked. `void` keeps its result from
    // counting as a guard's verdict, and the `shift` below relies on it still being first.
    arm.motion.guards.unshift(() => void meanwhile())
    await go()
    await until(isOver)
    arm.motion.guards.shift()
    program.abort()
    await reaches(box, 'Stopped')
    await arm.stop()
  }
  const most = (of: (step: (typeof steps)[number]) => number) => Math.max(...steps.map(of))

  test('keeps the speeds of joint and tool', async () => {
    const { jointLimits, robotLimits } = factory
    await travel({
      jointLimits: { ...jointLimits, speedlimitNormal: jointLimits.speedlimitNormal.with(0, 0.15) },
    })
    expect(most(({ turning }) => turning)).toBeLessThan(0.151)
    // The fifth entry limits the speed of the tool: 0.1, with 0.001 allowed for rounding.
    await travel({ robotLimits: { ...robotLimits, normal: robotLimits.normal.with(4, 0.1) } })
    expect(most(({ speed }) => speed)).toBeLessThan(0.101)
    // Shows that the arm did travel the whole way, and did not keep the limit by standing still.
    expect(arm.pose[1]).toBeGreaterThan(0.25)
  })

  test('ends at a plane', async () => {
    // A turn of -90 degrees about x lays the z axis of the plane along y, so the wall stands
    // across the way at y = 0.2. The arm is expected to stop near 0.15.
    const feature_pose = [0, 0.2, 0, -Math.PI / 2, 0, 0]
    const wall = { ...factory.planes[0], feature_pose, displacement: 0, inverse: false }
    await travel({ planes: [wall], toolPositions: factory.toolPositions.slice(0, 1) })
    expect([arm.power.safety, most(({ joints }) => placeOf(joints)[1])]).toEqual([
      'ProtectiveStop',
      expect.closeTo(0.15, 2),
    ])
  })

  test('stays within a range that comes into force on the way', async () => {
    // The limit is the first joint's value at the middle point, and it counts in reduced mode
    // only. The way is planned in normal mode, so it leads past the limit and has to be cut short
    // while under way.
    const limit = MIDDLE.position[0]
    const { jointLimits } = factory
    const reducedMax = jointLimits.reducedMax.with(0, limit)
    await travel({ jointLimits: { ...jointLimits, reducedMax } }, () =>
      arm.power.reduce('test', true),
    )
    expect(most(({ joints }) => joints[0])).toBeLessThanOrEqual(limit)
  })
})
