/*
 * Runs whole programs on one started box and checks how the arm presses, slides, searches and
 * inserts. All tests share that box, so `beforeEach` ends the last program and puts arm, plate,
 * hole and input back. A hook in the arm's motion records each step with the force at that moment,
 * and can act as a wall. The plate behaves as a spring of about 10 N for each mm, which explains
 * the heights expected below: 20 N on a plate at 0.2 leaves the tool at 0.198.
 */
import { afterAll, beforeEach, describe, expect, test } from 'vitest'
import { outlineOf } from '@/program/model/outline'
import { isOfKind } from '@/program/model/placement'
import { lengthOf, minus, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pause } from '@/shared/waiting/pause'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import {
  answerProgram,
  assign,
  expr,
  main,
  node,
  openProgram,
  point,
  reaches,
  runProgram,
  startProgram,
  to,
  until,
  waitFor,
  type Plan,
} from '@test/helpers/programs'
import { startBox } from '../../box'
import { generate } from '../../script/generate'
import { nodeFunctionsOf } from '../tree/node-functions'

const MM = 0.001
const PLATE = 0.2

const box = await startBox({ address: await freeAddress(), pace: 10 })
const { arm, program, switches } = box
await powerUp(box)
afterAll(box.stop)

/** Each step of the arm, whatever the machine's load. */
let steps: { place: Vector; pose: Vector; force: number }[]
let wall = Infinity
const { stopBetween } = arm.motion
// Stands in front of the real check, which still decides for any step that the wall lets through.
arm.motion.stopBetween = (from, next) => {
  const pose = forwardKinematics(next, NO_OFFSET)
  // Beyond the wall the arm gets a protective stop and stays at `from`. Such a step isn't
  // recorded.
  if (pose[0] > wall) return (arm.power.protectiveStop(), from)
  steps.push({ place: pose.slice(0, 3), pose, force: box.contact.force[2] })
  return stopBetween(from, next)
}

const here = () => arm.pose.slice(0, 3)
const near = (...place: number[]) => place.map((value) => expect.closeTo(value, 3))
/**
 * After the slice, index `i` is that of the step before, so each place is compared with its
 * predecessor.
 */
const longestStep = () =>
  Math.max(...steps.slice(1).map(({ place }, i) => lengthOf(minus(place, steps[i].place))))

async function standsStill() {
  const { joints } = arm
  await pause(60)
  expect([arm.joints, arm.motion.isSteady]).toEqual([joints, true])
}

// The program must have stopped before the joints are set, or it could still move the arm. The
// unlock lifts a protective stop that the wall may have left.
beforeEach(async () => {
  program.abort()
  await reaches(box, 'Stopped')
  arm.power.unlock()
  // 10 mm above the plate, so that a press has some way to sink first.
  arm.motion.joints = point('', 0.45, 0, 0.21).position
  switches.setPlate(PLATE)
  switches.moveHole(0.6, 0.3)
  switches.setInput('DI00', false)
  steps = []
  wall = Infinity
})

describe('Force', () => {
  // Compliant on one axis, with the wanted force or torque on that same axis.
  const force = (axis: number, amount: number, ...children: Plan[]) =>
    node(
      'Force',
      {
        compliance: Array.from({ length: 6 }, (_, i) => i === axis),
        wrench: NO_OFFSET.with(axis, amount),
      },
      ...children,
    )
  // Pushes down with 20 N; the plate's answer is measured as +20.
  const press = (...children: Plan[]) => force(2, -20, ...children)
  const line = (y: number, z: number) =>
    node('Move', { type: 'MOVE_L', toolSpeed: 0.05 }, to(point(`At_${y}_${z}`, 0.45, y, z)))
  // Just under 20, because the drift slows as the lacking force shrinks and nears the goal
  // gradually.
  const isPressing = () => box.contact.force[2] > 19.9

  test('the tool sinks to the plate and slides at the set force, wherever the move leads on that axis', async () => {
    await runProgram(box, main(press(line(0.2, 0.26))))
    // Past 30 mm on Y the tool has long sunk, so the press at the start doesn't count as sliding.
    const sliding = steps.filter(({ place }) => place[1] > 0.03)
    expect(sliding.length).toBeGreaterThan(100)
    expect(sliding.filter((step) => Math.abs(step.force - 20) > 2)).toEqual([])
    // The move led up to 0.26, yet the tool ends 2 mm deep in the plate. The force is 0 again
    // because the end of the program leaves the plate.
    expect([here(), box.contact.force[2]]).toEqual([near(0.45, 0.2, PLATE - 2 * MM), 0])
    await standsStill()
  })

  test('it rests in a pause, comes back from where the arm was taken, and ends with a stop', async () => {
    startProgram(box, main(press(waitFor('DI00'), line(0.1, 0.21), waitFor('DI00', false))))
    await until(isPressing)
    program.pause()
    await reaches(box, 'Paused')
    // Moved while paused: the arm must rest now and find the new height only after it resumes.
    switches.setPlate(0.19)
    await standsStill()
    await arm.moveLine(point('', 0.4, -0.05, 0.3).pose, 5, 0.2)
    await arm.motion.ended
    expect(here()).toEqual(near(0.4, -0.05, 0.3))

    steps = []
    program.resume()
    switches.setInput('DI00', true)
    await until(() => here()[1] > 0.0999 && isPressing())
    // The plate is at 0.19 now, and 20 N press 2 mm into it: 0.188.
    expect(here()).toEqual(near(0.45, 0.1, 0.188))
    // The first step that is as deep as before the pause. It must be at the old place, so the arm
    // returns there before it follows the lowered plate or goes on with the line.
    const back = steps.findIndex(({ place }) => place[2] < PLATE - 1.9 * MM)
    expect(steps[back].place).toEqual(near(0.45, 0, 0.198))

    program.abort()
    await reaches(box, 'Stopped')
    switches.setPlate(null)
    await standsStill()
  })

  test('a stop on the way brakes without a jump', async () => {
    startProgram(box, main(press(node('Loop', {}, line(0.2, 0.3), line(0, 0.3)))))
    await until(() => here()[1] > 0.1)
    // The abort comes right after the pause, while the arm may still be braking.
    program.pause()
    program.abort()
    await reaches(box, 'Stopped')
    expect(longestStep()).toBeLessThan(3 * MM)
  })

  test.each<[string, Plan]>([
    ['a Break', node('Loop', {}, press(line(0.05, 0.21), node('Break')))],
    [
      'a condition that fails',
      node(
        'If',
        { expression: expr('getTcpPose()[2] < 0.05'), checkContinuously: true },
        press(line(0.3, 0.21)),
      ),
    ],
    ['the end of one within another', force(0, 0, press(line(0.05, 0.21)), line(0.06, 0.22))],
  ])('it ends with %s', async (_, left) => {
    await runProgram(box, main(left, line(0.1, 0.25)))
    // Height 0.25 is reached only if the force no longer acts: a press still going on would hold
    // the tool at the plate.
    expect(here()).toEqual(near(0.45, 0.1, 0.25))
  })

  test('a drift keeps its speed limit and is stopped as any motion is', async () => {
    // The drift along X meets the wall 0.1 m from the start.
    wall = 0.55
    startProgram(box, main(force(0, 200, waitFor('DI00'))))
    await reaches(box, 'Paused')
    expect(here()[0]).toBeLessThanOrEqual(wall)
    // 0.15 * 0.02 is 3 mm for one step; the tiny rest allows for rounding.
    expect(longestStep()).toBeLessThanOrEqual(0.15 * 0.02 + 1e-9)
    await standsStill()
  })

  test('the safety speeds hold for it', async () => {
    const { overLimit } = arm.motion
    // Reports four times too fast, so steps should shrink to about a quarter. Dividing by 3.9
    // leaves a little room.
    arm.motion.overLimit = () => 4
    startProgram(box, main(force(0, 200, waitFor('DI00'))))
    await until(() => steps.length > 10).finally(() => (arm.motion.overLimit = overLimit))
    expect(longestStep()).toBeLessThan((0.15 * 0.02) / 3.9)
  })

  test('the end of the reach, and a stop from outside, are script errors', async () => {
    // No wall this time: with nothing to press against, the drift goes on until the arm can't
    // reach further.
    await expect(runProgram(box, main(force(0, 200, waitFor('DI00'))))).rejects.toThrow()
    await standsStill()

    arm.motion.joints = point('', 0.45, 0, 0.21).position
    const { ended } = startProgram(box, main(press(waitFor('DI00'))))
    await until(isPressing)
    // Not awaited, as what matters is how the program itself ends.
    void arm.stop()
    await expect(ended).rejects.toThrow('Something else moved the arm')
  })
})

// A search looks for the hole in the plate, and an insertion then pushes the tool in. The variable
// `met` tells which stop condition ended one; it stays undefined if none did.
describe('Assembly', () => {
  // 'time' with 8 sets `time_limit_switch` to true and `time_limit_value` to 8. The inner quotes
  // make the assigned value a text in the script.
  const limit = (name: 'time' | 'force', value: number) =>
    node(
      'AssemblyUntil',
      { [`${name}_limit_switch`]: true, [`${name}_limit_value`]: value },
      assign('met', `"${name}"`),
    )
  const search = (values: object, ...limits: Plan[]) =>
    node('Assembly', { assembly_type: 'HOLE_SEARCH', ...values }, ...limits)
  // Its points lie away from the tool's start at 0.45, 0, and the insertion still goes straight
  // down from where the tool is: the direction counts, not the places.
  const down = node(
    'MoveDirection',
    { toolSpeed: 0.02 },
    to(point('From', 0.4, 0.1, 0.3)),
    to(point('To', 0.4, 0.1, 0.29)),
  )
  const insert = (values: object, ...limits: Plan[]) =>
    node('Assembly', { assembly_type: 'COMPLIANT_INSERTION', ...values }, down, ...limits)
  const met = async (...plans: Plan[]) => (await runProgram(box, main(...plans))).met

  test.each([
    ['a spiral, then straight', {}, {}],
    ['a wave, then a spiral', { hole_search_traj_type: 4 }, { insert_guide_traj_type: 3 }],
    [
      'a fast spiral, then a swing',
      { hole_search_guide_speed: 5, hole_search_spiral_direction: -1 },
      { insert_guide_traj_type: 4, insert_guide_force: 10 },
    ],
  ])('%s: a hole 6 mm aside is found, and the tool goes in', async (_, searching, inserting) => {
    switches.moveHole(0.45, 0.006)
    const upright = arm.pose.slice(4)
    const plans = [search(searching, limit('time', 20)), insert(inserting, limit('force', 50))]
    expect(await met(...plans)).toBeUndefined()
    // 0.17 is 30 mm below the top of the plate, a depth that the tool reaches only inside the
    // hole.
    expect(lengthOf(minus(here(), [0.45, 0.006, 0.17]))).toBeLessThan(2.5 * MM)
    expect(arm.pose.slice(4)).toEqual(near(...upright))
  })

  test.each([1, -1])('a spiral has its size, its sense (%i) and its force', async (sense) => {
    const values = { hole_search_spiral_direction: sense, hole_search_spiral_radius: 0.02 }
    // The hole is still at 0.6, 0.3 from `beforeEach`, far outside a spiral of 20 mm.
    await expect(met(search({ ...values, hole_search_guide_speed: 4 }))).rejects.toThrow(
      'No hole was found',
    )
    // The spiral ends at its full radius along X, 0.45 + 0.02, and 1 mm deep, as 10 N press the
    // plate.
    expect(lengthOf(minus(here(), [0.47, 0, PLATE - MM]))).toBeLessThan(1.5 * MM)
    expect(steps.at(-1)!.force).toBeCloseTo(10)
    // The first step more than half a millimetre aside on Y shows which way round the spiral goes.
    expect(Math.sign(steps.find(({ place }) => Math.abs(place[1]) > MM / 2)!.place[1])).toBe(sense)
  })

  // Heights follow from the force: 50 N press 5 mm, to 0.195, and 20 N press 2 mm, to 0.198. The
  // short one stops 4 mm below its start at 0.21, still above the plate, so no condition is met.
  test.each<[string, Plan, string | undefined, number]>([
    ['a search, by its time-out', search({}, limit('force', 50), limit('time', 8)), 'time', 0.199],
    ['a search, by its force', search({}, limit('time', 8), limit('force', 5)), 'force', 0.1994],
    ['an insertion, by its force', insert({}, limit('force', 50)), 'force', 0.195],
    ['one that is gentle', insert({ insert_guide_force: 20 }, limit('time', 2)), 'time', 0.198],
    ['one that is short', insert({ insert_max_depth: 0.004 }, limit('time', 9)), undefined, 0.206],
  ])('beside the hole %s ends', async (_, plan, condition, height) => {
    expect([await met(plan), here()[2]]).toEqual([condition, expect.closeTo(height, 3)])
    await standsStill()
  })

  test('damping slows the press of an insertion, as it does that of a search', async () => {
    const { joints } = arm
    async function lastStepsOfPress(damping: number) {
      // Both runs start from the same joints with an empty record, so their counts can be
      // compared.
      arm.motion.joints = joints
      steps = []
      // An insertion takes its damping from this value too, though the name speaks of a search.
      const scales = { hole_search_damp_scale: Array(6).fill(damping) }
      await met(insert(scales, limit('force', 50)))
      // Counts the steps between 45 and 49.9 N: the slower the press, the more of them fall in
      // that range.
      return steps.filter(({ force }) => force > 45 && force < 49.9).length
    }
    const undamped = await lastStepsOfPress(0)
    expect(await lastStepsOfPress(1)).toBeGreaterThan(undamped)
  })

  test('the example, run as a document, tells when the hole is gone', async () => {
    switches.setPlate(0.16)
    box.openProgram.load('/force/peg-in-hole.pro')
    program.start(generate(box, box.openProgram.nodes, 'document'))
    expect(await answerProgram(box, true)).toBe('No hole was found.')
  })

  test('a third stop condition is refused, and of a deleted one nothing is allowed', () => {
    // Time and force are both there already, which leaves no room for another.
    openProgram(box, main(search({}, limit('time', 5), limit('force', 5))))
    const { id } = outlineOf(box.tree.nodes).places.find((at) => isOfKind(at, 'AssemblyUntil'))!
    const call = (funcName: string, ...more: string[]) =>
      nodeFunctionsOf(box)({ nodeName: 'AssemblyNode', funcName, params: [id, ...more] })
    expect(() => call('addUntilNodeAction', 'CREATE')).toThrow('No further')
    call('addUntilNodeAction', 'DELETE')
    // The id is gone after the deletion, so the question about it is answered with false and
    // doesn't throw.
    expect([box.tree.find(id), call('getAllowCreatUntilNode')]).toEqual([undefined, false])
  })

  test('an insertion without a Direction is incomplete, and one that is blocked is a script error', async () => {
    const lone = node('Assembly', { assembly_type: 'COMPLIANT_INSERTION' }, limit('time', 5))
    await expect(met(lone)).rejects.toThrow('The program is incomplete')
    // Pushing with 20 N can never meet a limit of 50 N, and no time limit is set, so the insertion
    // gets stuck at the plate.
    await expect(met(insert({ insert_guide_force: 20 }, limit('force', 50)))).rejects.toThrow(
      'blocked',
    )
  })
})
