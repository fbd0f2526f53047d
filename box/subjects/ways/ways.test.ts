/*
 * Drives a simulated arm through small programs and checks where the tool tip goes, how often it
 * sets off and which error ends the run. Each test starts from the same reset of one shared box,
 * with the tip at point a. The start helper runs a plan, samples the tip until the program stops
 * and hands back the trail, the departures, the error and the variable "met". Many programs write
 * that variable from an Until, which tells the test what ended the move. Places are compared in
 * metres against lines, arcs and the path the box draws for its pages.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test } from 'vitest'
import { dot, lengthOf, minus, plus, times, type Vector } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { poseAngleDistance } from '@/shared/geometry/pose'
import { outlineOf } from '@/program/model/outline'
import type { Waypoint } from '@/shared/wire/programs'
import { MsgTypeEnum, type TrajectoryPoints } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import {
  assign,
  by,
  expr,
  main,
  node,
  openProgram,
  point,
  programOf,
  reaches,
  to,
  until,
  variablesOf,
  type Plan,
} from '@test/helpers/programs'
import { waypointInfo } from '../../backend/tree/teaching'
import { startBox, type Box } from '../../box'
import { generate } from '../../script/generate'
import { runTree } from '../../script/run-tree'
import { ScriptWriter } from '../../script/writer'
import { planMove } from './plan'

/**
 * The tip sits 120 mm out along the flange axis. With the tool pointing down, a tip at a height of
 * 0.2 therefore means a flange at 0.32.
 */
const GRIPPER = [0, 0, 0.12, 0, 0, 0]
/**
 * The table is turned a quarter about the vertical: its x runs along the y of the base, and its y
 * against the x of the base.
 */
const TABLE = [0.45, -0.2, 0, 0, 0, Math.PI / 2]
const MM = 0.001

const tip = (name: string, x: number, y: number, z = 0.2) => point(name, x, y, z, GRIPPER)
/**
 * The three points make a right angle at b, with 150 mm along x and then 200 mm against y.
 */
const [a, b, c] = [tip('a', 0.4, 0.1), tip('b', 0.55, 0.1), tip('c', 0.55, -0.1)]
/**
 * Together with c these two lie on a half circle of radius 75 mm about the centre below: c at one
 * end, via at the bottom and end at the other end.
 */
const [via, end] = [tip('via', 0.475, -0.175), tip('end', 0.4, -0.1)]
const centre = [0.475, -0.1, 0.2]

/**
 * The given values are spread last, so a test can replace the tool or any other default.
 */
const moveBy = (type: string, values: object, ...steps: Plan[]) =>
  node('Move', { type, useActiveTCP: false, tcp: 'Gripper', ...values }, ...steps)
const line = (...steps: Plan[]) => moveBy('MOVE_L', {}, ...steps)
const circle = (values = {}) => node('CircleMove', values, to(via), to(end))
const direction = (values: Record<string, unknown>, ...untils: Plan[]) =>
  node('Direction', values, ...untils)
/**
 * The action of the Until stores its own type in "met", so a test can tell which of several Untils
 * ended the move.
 */
const stop = (type: string, values = {}) =>
  node('Until', { type, ...values }, assign('met', `"${type}"`))

const placeOf = ({ pose }: Waypoint) => pose.slice(0, 3)
const apart = (one: Vector, other: Vector) => lengthOf(minus(one, other))

/**
 * Distance from a place to the segment between two points. The share is held between 0 and 1, so a
 * place beyond an end is measured to that end. Where both points are the same, the divisor becomes
 * 1 and the share 0, which avoids a division of zero by zero.
 */
function offLine(place: Vector, from: Vector, goal: Vector) {
  const way = minus(goal, from)
  const share = dot(minus(place, from), way) / (dot(way, way) || 1)
  return apart(place, plus(from, times(way, Math.max(0, Math.min(1, share)))))
}
/**
 * After the slice, goal i is point i + 1 of the path, so path[i] is the point before it. A path
 * needs at least two points; a shorter one yields Infinity.
 */
const offPath = (place: Vector, path: Vector[]) =>
  Math.min(...path.slice(1).map((goal, i) => offLine(place, path[i], goal)))

let box: Box
let client: ReturnType<typeof clientOf>

// One box serves all the tests below, so whatever a test changes on it lasts until the next reset
// or until the test puts it back.
beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), pace: 3 })
  client = clientOf(box)
  await powerUp(box)
})
afterAll(() => box.stop())
// The program has to be stopped before the joints are set, or a move left over from the test
// before could carry the arm away from a.
beforeEach(async () => {
  box.program.abort()
  await reaches(box, 'Stopped')
  box.arm.motion.joints = a.position
  box.switches.setPlate(0.1)
  box.switches.moveFeature('Table', TABLE)
  box.switches.setInput('DI00', false)
  box.switches.setInput('AI00', 0)
})

const poseNow = () => forwardKinematics(box.arm.joints, GRIPPER)
const here = () => poseNow().slice(0, 3)
/**
 * The tip may be off by 0.05 mm at the most, in any direction.
 */
const expectAt = (place: Vector) => expect(apart(here(), place)).toBeLessThan(0.05 * MM)

/** `ended` gives where the tip was, how often the arm set off, and the error with the title of its node. */
function start(side: 'tree' | 'document', ...plans: Plan[]) {
  const { program, arm, reports } = box
  // Without plans the program that is already open is run again.
  if (plans.length) openProgram(box, ...plans)
  if (side === 'tree') runTree(box)
  else program.start(generate(box, programOf(...plans).VuroProgram.Nodes, side))

  const first = here()
  const trail: Vector[] = []
  // The value from before the start is in the set from the beginning, which is why one is taken
  // off the size at the end.
  const departures = new Set([arm.motion.ended])
  let title = ''
  // Keeps the title of the node announced last, which is then the one an error is attributed to.
  const note = (_line: number, text: string) => void (title = text)
  program.on('node', note)
  const ended = until(() => {
    // Movement counts as a departure once the tip is more than 1 mm from its first place. Passing
    // through a blend without a stand adds no further value to the set, so the count tells stops
    // from corners that are rounded.
    if (!arm.motion.isSteady && apart(here(), first) > MM) departures.add(arm.motion.ended)
    trail.push(here())
    return program.state === 'Stopped'
  }).then(() => {
    // The listener comes off again because the program object is shared with the runs that follow.
    program.off('node', note)
    const error = reports.unheardError && `${title}: ${reports.unheardError.data}`
    return { trail, departures: departures.size - 1, error, met: variablesOf(box).met }
  })
  // The promise is returned inside an object, so a caller can pause, abort or switch an input
  // during the run and await the end later.
  return { ended }
}

const run = (...steps: Plan[]) => start('tree', main(...steps)).ended

async function drawnPath() {
  // The page connects before the request, so that it is already listening when the points are sent
  // out.
  const page = await client.connect()
  await client.call('GET', '/api/program-v2/trajectory-points')
  const drawn = (await page.hear(MsgTypeEnum.TRAJECTORY_POINT)) as TrajectoryPoints
  await page.leave()
  return drawn.trajectoryPoints
}

describe.each(['tree', 'document'] as const)('in a %s', (side) => {
  const play = (...steps: Plan[]) => start(side, main(...steps)).ended

  test('the tip keeps to the lines and the arc, as drawn, and ends where Move Here does', async () => {
    const { trail, error } = await play(line(to(a), to(b), to(c), circle()))
    // Distance to the lower half circle, from the error in radius and the error in height. Places
    // more than 1 mm above its ends get Infinity, so that the upper half, which is not part of the
    // path, cannot pass as the arc.
    const offArc = (place: Vector) =>
      place[1] > -0.1 + MM ? Infinity : Math.hypot(apart(place, centre) - 0.075, place[2] - 0.2)
    const off = (place: Vector) => Math.min(offPath(place, [a, b, c].map(placeOf)), offArc(place))
    const drawn = await drawnPath()

    expect(error).toBeUndefined()
    // Sampled and drawn places must all lie on the ideal path. The next check compares the trail
    // with the drawing itself.
    expect(Math.max(...[...trail, ...drawn].map(off))).toBeLessThan(MM)
    expect(Math.max(...trail.map((place) => offPath(place, drawn)))).toBeLessThan(MM)
    // Being on the path does not prove that the arc was travelled, so the trail must also come
    // near the via point. The tolerance is wider because the trail consists of samples.
    expect(offPath(placeOf(via), trail)).toBeLessThan(10 * MM)
    const last = outlineOf(box.tree.nodes).places.at(-1)!
    const { realJointPosition } = waypointInfo(box, last.id, 'end')
    expect(apart(box.arm.joints, realJointPosition!)).toBeLessThan(1e-6)
  })

  test('a blend rounds the corner without a stand, and the last point is reached', async () => {
    // The last point has the same blend, but with no move after it there is nothing to blend into,
    // and the tip must arrive exactly.
    const blend = { blendType: 'WAYPOINT_BLEND', blendRadius: 0.05 }
    const { trail, departures } = await play(line(to(a), to(b, blend), to(c, blend)))
    const drawn = await drawnPath()

    expect(departures).toBe(1)
    // At a right angle, a parabola that begins and ends 50 mm from the corner passes it at 0.05 /
    // √8, about 17.7 mm. A circular arc between the same ends would pass at about 20.7 mm and
    // fail.
    expect(offPath(placeOf(b), drawn)).toBeCloseTo(0.05 / Math.sqrt(8), 3)
    expect(Math.max(...trail.map((place) => offPath(place, drawn)))).toBeLessThan(MM)
    expectAt(placeOf(c))
  })

  // The probe starts at a height of 0.2. With the plate at 0.1 it ends 15 mm above the contact,
  // which is the distance of the Until. Without a plate it covers the full 150 mm down to 0.05 and
  // no action runs.
  test.each([
    [0.1, 0.115, 'TOOL_CONTACT'],
    [null, 0.05, undefined],
  ])('with the plate at %s a probe ends at %s', async (plate, height, action) => {
    box.switches.setPlate(plate)
    const down = { directionAxis: 'Z-', max_distance: 0.15 }
    const { met } = await play(line(direction(down, stop('TOOL_CONTACT', { distance: 0.015 }))))
    expectAt([0.4, 0.1, height])
    expect(met).toBe(action)
  })

  test('a relative move that is paused goes only the rest', async () => {
    const { ended } = start(
      side,
      main(moveBy('MOVE_L', { toolSpeed: 0.03 }, by({ offset_x: expr('80') }))),
    )
    // The pause falls about 20 mm into a move of 80 mm. Had the resumed move applied the whole
    // offset again, the tip would end near 0.50 instead of 0.48.
    await until(() => here()[0] > 0.42)
    box.program.pause()
    await reaches(box, 'Paused')
    expect(here()[0]).toBeLessThan(0.475)
    box.program.resume()
    await ended
    expectAt([0.48, 0.1, 0.2])
  })

  test('a waypoint follows its feature, and out of reach ends the run', async () => {
    // The waypoint is taught with the table at its usual place. Raising the table by 50 mm must
    // raise the goal from 0.2 to 0.25.
    const onTable = moveBy('MOVE_L', { feature: 'Table' }, to(b, { baseToFeature: TABLE }))
    box.switches.moveFeature('Table', TABLE.with(2, 0.05))
    await play(onTable)
    expectAt([0.55, 0.1, 0.25])

    // A table with its x at 2 m takes b out of reach. The error must name b, and the arm must not
    // have set off at all.
    box.switches.moveFeature('Table', TABLE.with(0, 2))
    const { error, departures } = await play(onTable)
    expect([error?.split(':')[0], departures]).toEqual(['b', 0])
  })
})

test('the start point counts the feature and the tool', async () => {
  const onTable = moveBy('MOVE_J', { feature: 'Table' }, to(b, { baseToFeature: TABLE }))
  openProgram(box, node('Program', { startWaypoint: 'Auto' }, onTable))
  const startWith = async (table: number[]) => {
    box.switches.moveFeature('Table', table)
    return (await client.call('GET', '/api/program-v2/start-waypoint')).data
  }
  const { realJointPosition } = await startWith(TABLE.with(2, 0.05))
  // The joints have to put the tip, not the flange, at the raised height, so the gripper is
  // counted in here.
  expect(forwardKinematics(realJointPosition, GRIPPER)[2]).toBeCloseTo(0.25)
  expect(await startWith(TABLE.with(0, 2))).toMatchObject({ errorCode: -24 })
})

const variable = (variableType: string, name = 'p') =>
  node('Waypoint', { type: 'VARIABLE', variable: name, variableType })
const fromTo = { type: 'RELATIVE', relative_type: 'TEACHING', waypointFrom: 'b', waypointTo: 'c' }
/**
 * A disabled Move keeps its waypoints in the program, where others can refer to them, but the arm
 * does not drive to them.
 */
const skipped = (...steps: Plan[]) => ({ ...line(...steps), flags: { disabled: true } })

// Each row gives a title, the steps and the place where the tip must end, starting from a at (0.4,
// 0.1, 0.2). Going from b to c is 200 mm against y, so the taught difference ends at y = -0.1. An
// offset of 30 along the x of the table raises y to 0.13. Along (3, 4, 0) the nearer distance of
// 50 mm adds 0.03 and 0.04. Along the flange, which points down, 50 mm from b lowers the tip to
// 0.15.
test.each<[string, Plan[], Vector]>([
  [
    'a pose in the feature',
    [
      assign('p', '{0.3, 0, 0.25, math.pi, 0, -math.pi / 2}'),
      moveBy('MOVE_L', { feature: 'Table' }, variable('VARIABLE_POSE')),
    ],
    [0.45, 0.1, 0.25],
  ],
  ['joints', [assign('p', `{${b.position}}`), line(variable('VARIABLE_JOINT'))], placeOf(b)],
  [
    'a taught difference',
    [skipped(to(b), to(c)), line(node('Waypoint', fromTo))],
    [0.4, -0.1, 0.2],
  ],
  [
    'an offset along a feature',
    [assign('p', '30'), line(by({ offset_x: expr('$p'), offset_feature: 'Table' }))],
    [0.4, 0.13, 0.2],
  ],
  [
    'an offset of a variable along the flange, from a waypoint',
    [
      assign('p', '{0, 0, 0.05, 0, 0, 0}'),
      skipped(to(b)),
      line(
        by({
          relative_last_waypoint: false,
          relative_waypoint: 'b',
          offset_tool_flange: true,
          offset_type: 'VARIABLE',
          offset_variable: 'p',
        }),
      ),
    ],
    [0.55, 0.1, 0.15],
  ],
  [
    'an offset from a corner that is blended',
    [line(to(b, { blendType: 'SHARED_BLEND' }), by({ offset_y: expr('-50') }))],
    [0.55, 0.05, 0.2],
  ],
  [
    'the nearer of two distances, along an expression',
    [
      line(
        direction(
          { directionType: 'EXPRESSION', directionExpression: expr('{3, 4, 0}') },
          stop('DISTANCE', { distance: 0.08 }),
          stop('DISTANCE', { useExpression: true, expressionDistance: expr('0.1 / 2') }),
        ),
      ),
    ],
    [0.43, 0.14, 0.2],
  ],
  [
    'the line of a MoveDirection',
    [node('MoveDirection', { useActiveTCP: false, tcp: 'Gripper' }, to(b), to(c))],
    [0.4, -0.1, 0.2],
  ],
  [
    'the active TCP after a Move with its own',
    [line(to(b)), node('Move', { type: 'MOVE_L' }, to(point('flange', 0.5, 0, 0.32)))],
    [0.5, 0, 0.2],
  ],
])('the arm goes to %s', async (_, steps, place) => {
  expect((await run(...steps)).error).toBeUndefined()
  expectAt(place)
})

// The Break leaves the Move before its regular end. Indices in the script start at one, so [3] is
// the height, and without the gripper it reads 0.2 + 0.12.
test('a Break out of a Move with its own tool gives that back', async () => {
  const leave = node('Loop', {}, line(to(b), node('Break')))
  await run(leave, assign('met', 'getTcpPose()[3]'))
  expect(variablesOf(box).met).toBeCloseTo(0.32)
})

// Each circle starts at c. A full one returns there, and two turns and a quarter end a quarter
// further on, at via. In the fixed mode the tool turns along with the half circle, hence the angle
// of π.
test.each<[string, object, Vector, number]>([
  ['fixed', { circle_path_mode: 1 }, placeOf(end), Math.PI],
  ['full', { full_circle: true }, placeOf(c), 0],
  [
    'of two turns and a quarter',
    {
      full_circle: true,
      number_of_turns_selection: true,
      number_of_turns: 2,
      decimal_of_turns: 0.25,
    },
    placeOf(via),
    0,
  ],
])('a circle that is %s', async (_, values, place, turn) => {
  // The wrist needs room for half a turn.
  box.arm.motion.joints = turn ? c.position.with(5, -1.5) : c.position
  const before = poseNow()
  const { error, trail } = await run(moveBy('MOVE_L', { toolSpeed: 0.5 }, circle(values)))
  expect(error).toBeUndefined()
  expect(apart(here(), place)).toBeLessThan(0.1 * MM)
  // The far side of the circle has x = 0.4. Coming near it proves that the arm went round, even
  // where it ends at its start.
  expect(Math.min(...trail.map(([x]) => x))).toBeLessThan(0.42)
  expect(poseAngleDistance(poseNow(), before)).toBeCloseTo(turn)
})

/** A point at which the tool is turned about the vertical. */
function turned(taught: Waypoint, angle: number): Waypoint {
  // The tip lies on the axis of the last joint, so turning that joint leaves the tip in place. The
  // pose is computed anew to agree with the joints.
  const position = taught.position.with(5, taught.position[5] + angle)
  return { ...taught, position, pose: forwardKinematics(position, GRIPPER) }
}

// The via point is taught with the tool turned by 0.6. One mode must show that turn halfway along
// the arc, the other must ignore it, and both end with the tool as it was at the start.
test.each([
  ['by the via point', 2, 0.6],
  ['unconstrained', 0, 0],
])('on a circle the tool is turned %s', (_, circle_path_mode, turn) => {
  const points = [turned(via, 0.6), end].map((one) => to(one))
  openProgram(box, main(line(node('CircleMove', { circle_path_mode }, ...points))))
  const arc = outlineOf(box.tree.nodes).places.find((at) => at.node.labelName === 'CircleMove')!
  const order = new ScriptWriter(box, box.tree.nodes, 'tree').orderOf(arc.node)!
  // Nothing is run here: the move is planned from c, and its way is then asked for the joints at
  // half and at full length.
  const { way } = planMove(box, order, { joints: c.position, tool: GRIPPER }).leg
  const turnAt = (share: number) =>
    poseAngleDistance(forwardKinematics(way.at(way.length * share), GRIPPER), c.pose)
  expect([0.5, 1].map(turnAt)).toEqual([expect.closeTo(turn), expect.closeTo(0)])
})

// At a the tool points down, a half turn about x. Another 20 degrees about the x of the base makes
// 200. The x of the table is the y of the base, and the flange axis points down, so a positive
// turn about it is a negative one about the vertical.
test.each<[string, object, Vector]>([
  ['the base', { offset_rx: expr('20') }, [(200 * Math.PI) / 180, 0, 0]],
  ['a feature', { offset_rx: expr('20'), offset_feature: 'Table' }, [Math.PI, Math.PI / 9, 0]],
  ['the flange', { offset_rz: expr('20'), offset_tool_flange: true }, [Math.PI, 0, -Math.PI / 9]],
])('typed degrees turn the tool on the spot, about the axes of %s', async (_, values, angles) => {
  expect((await run(line(by({ ...values })))).error).toBeUndefined()
  expectAt(placeOf(a))
  expect(poseAngleDistance(poseNow(), [0, 0, 0, ...angles])).toBeCloseTo(0)
})

// Two legs of 80 mm lead to x = 0.48 and then to y = 0.02. With the blend they are one movement,
// and without it the arm stands between them. The end is the same in both cases.
test.each([
  [true, 1],
  [false, 2],
])('with the blend of an Until %s the arm sets off %i times', async (useBlend, times) => {
  const leg = (directionAxis: string, values = {}) =>
    direction({ directionAxis }, node('Until', { type: 'DISTANCE', distance: 0.08, ...values }))
  const slowly = { toolSpeed: 0.05 }
  const { departures } = await run(moveBy('MOVE_L', slowly, leg('X+', { useBlend }), leg('Y-')))
  expect(departures).toBe(times)
  expectAt([0.48, 0.02, 0.2])
})

test.each([
  ['MOVE_P', true],
  ['MOVE_T', false],
])('a %s is straight: %s', async (type, isStraight) => {
  const { error } = await run(moveBy(type, {}, to(a), to(end)))
  expect(error).toBeUndefined()
  expectAt(placeOf(end))
  // The drawn path is measured against the straight segment between both ends, so any bow of more
  // than 1 mm counts as not straight.
  const off = (await drawnPath()).map((place) => offLine(place, placeOf(a), placeOf(end)))
  expect(Math.max(...off) < MM).toBe(isStraight)
})

test('a MoveS goes through all its points on one curve without a corner', async () => {
  const { departures, trail } = await run(
    moveBy('MOVE_S', { jointSpeed: 0.4 }, to(b), to(c), to(end)),
  )
  expect(departures).toBe(1)
  expect(Math.max(...[b, c, end].map((one) => offPath(placeOf(one), trail)))).toBeLessThan(10 * MM)

  const drawn = await drawnPath()
  const steps = drawn.slice(1).map((place, i) => minus(place, drawn[i]))
  // Steps of almost no length have no usable direction, and dividing by their length would spoil
  // the comparison.
  const units = steps.filter((step) => lengthOf(step) > 1e-6).map((s) => times(s, 1 / lengthOf(s)))
  // The product of two unit vectors is the cosine of the angle between them. Above 0.9, no two
  // steps in a row differ by more than about 26 degrees.
  expect(Math.min(...units.slice(1).map((unit, i) => dot(unit, units[i])))).toBeGreaterThan(0.9)
})

test('a move by time takes that time, whatever its speed', async () => {
  const timed = to(b, { motionType: 'TIME', motionTime: 3 })
  const { ended } = start('tree', main(moveBy('MOVE_L', { toolSpeed: 1 }, timed)))
  // Timing begins when the arm starts to move, so the time spent on starting the program is not
  // counted.
  await until(() => !box.arm.motion.isSteady)
  const began = performance.now()
  await ended
  // At pace 3 the three seconds pass in about one, and 800 ms leaves some slack. At its speed of 1
  // m/s the 150 mm would be over far sooner.
  expect(performance.now() - began).toBeGreaterThan(800)
})

// The last entry of a row makes the condition true during the move. The expression needs no help,
// as the motion itself fulfils it.
test.each<[string, object, () => void]>([
  ['IO_INPUT', { io: 'DI00', digitalValue: true }, () => box.switches.setInput('DI00', true)],
  [
    'IO_INPUT',
    {
      io: 'AI00',
      ioInputSelection: 'ANALOG_INPUT',
      compareOperator: 'GREATER_THAN',
      analogValue: 5,
    },
    () => box.switches.setInput('AI00', 6),
  ],
  ['EXPRESSION', { expression: expr('getTcpPose()[1] > 0.42') }, () => {}],
])('an Until %s ends a Direction that leads out of reach', async (type, values, happen) => {
  // The 5 m lead out of reach. With nothing but a tool contact to end it, the same distance is an
  // error in a later test; here another Until can end the move on the way.
  const far = direction({ max_distance: 5 }, stop('TOOL_CONTACT'), stop(type, values))
  const { ended } = start('tree', main(moveBy('MOVE_L', { toolSpeed: 0.03 }, far)))
  await until(() => here()[0] > 0.42)
  happen()
  expect(await ended).toMatchObject({ met: type, error: undefined })
  expect(here()[0]).toBeLessThan(0.5)
})

test('a waypoint that is reached runs that action, and a slow deceleration carries further', async () => {
  // The input was set low before the test and stays low, so this Until must not be the one that
  // ends the move.
  const never = stop('IO_INPUT', { io: 'DI00', digitalValue: true })
  expect((await run(line(to(b, {}, never, stop('REACHED_WAYPOINT'))))).met).toBe('REACHED_WAYPOINT')

  const gently = { useSharedDec: false, cartesionDeceleration: 0.05 }
  // From 0.1 m/s, a deceleration of 0.05 m/s² needs 0.1² / (2 × 0.05) = 0.1 m. The line from a to
  // c falls 200 mm in y over 250 mm, so those 100 mm take y down by another 80 mm from the 0.08 at
  // which the condition holds.
  const early = stop('EXPRESSION', { expression: expr('getTcpPose()[2] < 0.08'), ...gently })
  const { met } = await run(
    moveBy('MOVE_L', { toolSpeed: 0.1 }, to(c, {}, early, stop('REACHED_WAYPOINT'))),
  )
  expect(met).toBe('EXPRESSION')
  expect(here()[1]).toBeLessThan(0) // it takes 100 mm to brake
})

test('after a pause the arm returns to its arc, wherever it was taken', async () => {
  box.arm.motion.joints = c.position
  const { ended } = start('tree', main(moveBy('MOVE_L', { toolSpeed: 0.08 }, circle())))
  await until(() => here()[1] < -0.12)
  box.program.pause()
  await reaches(box, 'Paused')
  // Puts the arm somewhere else while it is paused, as if it had been moved by hand. On resuming
  // it has to find its way back to the arc before going on.
  box.arm.motion.joints = b.position
  box.program.resume()
  const { trail } = await ended
  expect(offPath(placeOf(via), trail)).toBeLessThan(3 * MM)
  expectAt(placeOf(end))
})

test('a stop ends a blended move that the script has left behind', async () => {
  const wide = to(c, { blendType: 'WAYPOINT_BLEND', blendRadius: 0.1 })
  const { ended } = start(
    'tree',
    main(moveBy('MOVE_L', { toolSpeed: 0.05 }, wide), assign('met', '1')),
  )
  // The script runs past a blended move without waiting for the arrival, so "met" is set while the
  // arm is still on its way.
  await until(() => variablesOf(box).met)
  box.program.abort()
  await ended
  // The line is 250 mm long. If the abort ended just the script, the arm would travel on and
  // arrive at c.
  expect(apart(here(), placeOf(c))).toBeGreaterThan(20 * MM)
})

test('a waypoint moves the external axes that it was taught with', async () => {
  const { groupId: id } = box.installation.data.axisGroups.at(-1)!
  // The taught values for the two external axes travel with the waypoint, and the axes must end on
  // exactly these.
  const taught: Waypoint = { ...b, moveType: 3, extAxisGroup: { id }, extAxisPose: [0.1, 0.3] }
  expect((await run(line(to(taught)))).error).toBeUndefined()
  expect(box.arm.axes.motion.joints).toEqual([0.1, 0.3])
  expectAt(placeOf(b))
})

test('external axes do not travel on alone when the arm refuses the move with them', async () => {
  const { axes } = box.arm
  const { groupName } = box.installation.data.axisGroups.at(-1)!
  const { moveLineWithAxisGroup } = box.sdk.getMotionControl()
  // A place 3 m away cannot be reached, so the call must answer with something other than 0.
  const outOfReach = [3, 0, 0, 0, 0, 0]
  expect(await moveLineWithAxisGroup(outOfReach, 1, 0.05, 0, 0, groupName, [1, 1])).not.toBe(0)
  expect(axes.motion.isSteady).toBe(true)
  // The axes were sent towards 1. Standing still short of that shows that they did not complete
  // the move on their own.
  expect(axes.motion.joints[0]).toBeLessThan(0.9)
})

// Each pattern checks that the error begins with the title of the node at fault. The circle fails
// because its start a, the point m and b all have the same y and height, which defines no circle.
test.each<[string, Plan[], RegExp]>([
  ['a speed of 0', [moveBy('MOVE_L', { toolSpeed: 0 }, to(b))], /^b:/],
  [
    'a circle on a line',
    [line(node('CircleMove', {}, to(tip('m', 0.5, 0.1)), to(b)))],
    /^Circle:.*one line/,
  ],
  [
    'a variable that is no pose',
    [assign('p', '{1, 2}'), line(variable('VARIABLE_POSE'))],
    /^p:.*six numbers/,
  ],
  [
    'a distance out of reach',
    [line(direction({ max_distance: 5 }, stop('TOOL_CONTACT')))],
    /^Direction/,
  ],
])('%s is an error at its node, and the arm stays', async (_, steps, expected) => {
  expect((await run(...steps)).error).toMatch(expected)
  expectAt(placeOf(a))
})

test.each([
  ['deleteTcp', 'Gripper'],
  ['deleteFeature', 'Table'],
] as const)('after %s a Move is incomplete, and a script of before ends', async (remove, name) => {
  const { tcps, features } = box.installation.data
  // The box is shared, so the deleted TCP or feature has to come back even when the test fails
  // halfway.
  onTestFinished(() => void box.installation.set({ tcps, features }))
  const plan = main(moveBy('MOVE_L', { feature: 'Table' }, to(b, { baseToFeature: TABLE })))
  openProgram(box, plan)
  // The script is made while the name still exists, so it goes on referring to what is deleted
  // next.
  const script = generate(box, box.tree.nodes, 'tree')
  box.switches[remove](name)

  const { id, parent } = outlineOf(box.tree.nodes).places.at(-1)!
  expect(parent!.node.hasDefined).toBe(false)
  // An incomplete waypoint answers with empty joints instead of failing.
  expect(waypointInfo(box, id, 'b').realJointPosition).toEqual([])
  box.program.start(script)
  await reaches(box, 'Stopped')
  expect(box.reports.unheardError?.data).toContain(name)
  expectAt(placeOf(a))
})
