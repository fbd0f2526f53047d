/*
 * Runs whole welding jobs on a started box with a simulated arm and welder, and checks the welded
 * beads, the messages and the figures. Helpers build seams and record the beads, each a list of
 * samples with the place of the tip. A single armed `event` lets a test step in at a given place
 * while the arc burns. The tests share the box, so the hooks restore its installation, switches
 * and program around each one.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FIRST_MP_PROPS } from '@/plugins/welding/seams/edited'
import { sumOfFigures } from '@/plugins/welding/pages/production/sum'
import { everyNode } from '@/program/model/outline'
import { weldingReferencePointApi as api } from '@/shared/paths/welding'
import type { EditWeldParam } from '@/shared/wire/welding-crafts'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { reaches, until } from '@test/helpers/programs'
import {
  apart,
  at,
  jobOf,
  PLAIN,
  runJob,
  seamOf,
  STITCHING,
  watchBeads,
  WEAVING,
} from '@test/helpers/weld-run'
import { startBox } from '../../../box'
import { WELDING_BOX } from '../edition'
import { FACTORY_CRAFTS, FACTORY_SETS } from '../records/factory'
import { setRecord } from '../records/sets'

const box = await startBox({ ...WELDING_BOX, address: await freeAddress(), pace: 50 })
afterAll(() => box.stop())

const { arm, installation, program, reports, switches, welder } = box
const { call } = clientOf(box)
const beads = watchBeads(box)
/**
 * Taken before a test changes anything, so that it can be put back each time.
 */
const factory = installation.data

/** "2004 name" and "node 3". */
const told: string[] = []
// Sorts the messages into two forms: reached nodes by their tag, the rest by their mode. The seam
// name travels as base64 and is decoded here.
reports.on('message', ({ code, args: [, value, mode, tag] }) => {
  if (tag === 'WELDING') told.push(`node ${value}`)
  else if (code === 1)
    told.push(`${mode} ${mode === '2004' ? Buffer.from(value, 'base64') : value}`)
})

/** Happens once, in the step in which the tip passes this Y with the arc on. */
let event: { y: number; act(): unknown } | undefined
// The act waits for a microtask, so it runs after the event is cleared and may arm a new one. The
// guard itself never asks for a stop.
arm.motion.guards.push(() => {
  if (event && welder.isBurning && arm.pose[1] >= event.y) {
    queueMicrotask(event.act)
    event = undefined
  }
  return undefined
})

const setOptions = (isPromptOff: boolean, isCyclic = false) =>
  installation.set({ weldRunOptions: { isPromptOff, isCyclic } })

beforeEach(async () => {
  installation.set(factory)
  setOptions(true)
  switches.failArc(false)
  switches.switchWelder(true)
  switches.silenceDevice('Line laser', false)
  switches.moveWeldWorkpiece([0, 0, 0])
  arm.power.unlock()
  await powerUp(box)
  // Emptied in place, because the listeners go on pushing to these same arrays.
  beads.length = told.length = 0
})
afterEach(async () => {
  // Disarmed first, so that a leftover event cannot fire while the program is being stopped.
  event = undefined
  vi.restoreAllMocks()
  program.abort()
  await reaches(box, 'Stopped')
})

const figures = () => sumOfFigures(Object.values(box.settings.now.weldedByDay))
const isAllOff = () => !(['gas_port', 'wire_port', 'arc_port'] as const).some(welder.isOn)
const tips = () => beads.flat().map(({ tip }) => tip)
/** Of each bead, in mm along Y. */
const ends = () => beads.map((bead) => [bead[0], bead.at(-1)!].map(({ tip }) => mm(tip[1])))
/**
 * Adding 0 turns a rounded -0 into 0, which toEqual would otherwise tell apart.
 */
const mm = (metres: number) => Math.round(1000 * metres) + 0

const line = (to: number, weldParam = PLAIN) => [
  at('line', [0.45, 0, 0.2], { weldParam }),
  at('line', [0.45, to, 0.2], { weldParam }),
]
/**
 * Without a craft the default of `line` applies; an explicit null gets through and makes a node
 * without a skill.
 */
const lineJob = (to: number, craft?: EditWeldParam) =>
  jobOf('Common', seamOf('Line', line(to, craft)))

/**
 * The register may be set only after the question is open, since the run waits for the next value
 * written to it.
 */
async function answer(mode: string, value: number) {
  await until(() => reports.question)
  expect(reports.question!.args[2]).toBe(mode)
  box.registers.set('_weld_user_input_value', value)
}

describe('a seam of an air move, a line and an arc', () => {
  const seam = seamOf('焊缝 1', [
    at('avoid', [0.45, -0.2, 0.3]),
    at('line', [0.45, -0.2, 0.2]),
    at('line', [0.45, 0.1, 0.2]),
    at('arc', [0.45, 0.1, 0.2]),
    at('arc', [0.48, 0.13, 0.2]),
    at('arc', [0.51, 0.1, 0.2]),
  ])

  test('is welded on its path, with gas around the arc, and counted', async () => {
    setOptions(false)
    const orders: string[] = []
    for (const name of ['gas', 'strike', 'give', 'putOut'] as const) {
      // Bound before the spy takes its place, so that the mock can still carry out the real order.
      const real = welder[name].bind(welder) as (...args: unknown[]) => void
      vi.spyOn(welder, name).mockImplementation((...args: unknown[]) => {
        // Equal orders in a row count once, as the same values may be given at many steps.
        if (orders.at(-1) !== `${name} ${args}`) orders.push(`${name} ${args}`)
        real(...args)
      })
    }
    const before = figures()
    // The second seam is unchecked. If it ran, its name and bead would show up below.
    const ended = runJob(
      box,
      jobOf('Common', seam, { ...seamOf('Not', line(0.1)), isChecked: false }),
    )
    await answer('1002', 1)
    expect(await ended).toBeUndefined()

    // Gas flows before the arc is struck and until after it is out. The two blanks after putOut
    // come from its empty argument list.
    expect(orders.slice(0, 7).join(' | ')).toBe(
      'gas true | strike 180,21 | give 180,21 | give 160,20 | give 110,17 | putOut  | gas false',
    )
    expect(isAllOff()).toBe(true)
    // Distance from the ideal path: up to y = 0.1 the line x = 0.45, then a half circle of radius
    // 0.03 around (0.48, 0.1). The tip at (0.48, 0.13) gives 0.03 - 0.03 = 0.
    const offPath = tips().map(([x, y, z]) =>
      Math.hypot(y > 0.1 || x > 0.48 ? Math.hypot(x - 0.48, y - 0.1) - 0.03 : x - 0.45, z - 0.2),
    )
    expect(Math.max(...offPath)).toBeLessThan(0.001)
    // One bead for line and arc together. It ends at y = 100 again because the half circle comes
    // back to the height at which it began.
    expect(ends()).toEqual([[-200, 100]])
    // The seam lies at 200, so the torch has drawn back by 20 mm.
    expect(mm(arm.pose[2])).toBe(220)
    // The arc is announced once, by its last node 6; nodes 4 and 5 are not told on their own.
    expect(told.slice(1)).toEqual(['2004 焊缝 1', 'node 1', 'node 2', 'node 3', 'node 6'])

    // 0.3 m of line and about 0.094 m of half circle, roughly 0.394 m. At 0.01 m/s that is some
    // 39.4 s.
    const length = 0.3 + Math.PI * 0.03
    expect(figures().welding_count - before.welding_count).toBe(1)
    expect(figures().flat_welding_length - before.flat_welding_length).toBeCloseTo(length, 3)
    expect(figures().welding_time - before.welding_time).toBeCloseTo(length / 0.01 + 0.7, 0)
  })

  test('burns and counts nothing in a simulation; a fast one needs far fewer steps', async () => {
    setOptions(false)
    const before = figures()
    const steps: number[] = []
    for (const mode of [1, 2]) {
      // The calls of this method serve as a measure of how many steps a run takes.
      const looks = vi.spyOn(arm.motion, 'stopBetween')
      const ended = runJob(box, jobOf('Sim', seam))
      await answer('1001', mode)
      expect(await ended).toBeUndefined()
      steps.push(looks.mock.calls.length)
      looks.mockRestore()
    }
    expect(steps[1]).toBeLessThan(steps[0] / 3)
    expect([beads, figures()]).toEqual([[], before])
  })
})

test.each([
  ['an answer of 0', lineJob(0.1), undefined],
  ['no seam', jobOf('Common'), /incomplete: Welding/],
  [
    'a later seam without a skill',
    jobOf('Common', seamOf('A', line(0.1)), seamOf('B', line(0.1, null!))),
    /"B": node 1: .*skill/,
  ],
  [
    'an arc of two points',
    jobOf('Sim', seamOf('A', [at('arc', [0.45, 0, 0.2]), at('arc', [0.48, 0, 0.2])])),
    /three points/,
  ],
  [
    'a point that nothing finds',
    jobOf(
      'Sim',
      seamOf('A', [at('line', [0.45, 0, 0.2], { useLaserTargetNode: { id: 'p', name: 'P1' } })]),
    ),
    /not found before/,
  ],
  ['a welder that is off', lineJob(0.1), /not ready/],
])('the arm stays where it is after %s', async (_, job, error) => {
  const { joints } = arm
  // Where an error is expected the question is switched off; in the first case it is asked and
  // answered with 0.
  setOptions(!!error)
  // The welder is off in each case with an error. The faults in the nodes are still the ones
  // reported, so they are found before the welder is looked at.
  switches.switchWelder(!error)
  const ended = runJob(box, job)
  if (!error) await answer('1002', 0)
  expect(await ended).toEqual(error && expect.stringMatching(error))
  // The same object as before, so not even a move to an equal place took place.
  expect(arm.joints).toBe(joints)
})

test('only a job with the welder off is repeated', async () => {
  setOptions(true, true)
  expect(await runJob(box, lineJob(0.01))).toBeUndefined()
  // The cyclic option is on, yet with the welder on there is a single bead.
  expect(beads).toHaveLength(1)
  const ended = runJob(box, jobOf('Sim', seamOf('Again', line(0.01))))
  // The seam is announced at the start of each round, so three announcements prove repetition. The
  // job would not end by itself and has to be aborted.
  await until(() => told.filter((one) => one === '2004 Again').length > 2)
  program.abort()
  expect(await ended).toBeUndefined()
})

describe('an interruption', () => {
  test.each([
    ['a pause', () => program.pause()],
    ['a safety stop', () => arm.collide()],
  ])('%s puts the arc out at once; Resume strikes it there again', async (_, interrupt) => {
    let wasOff = false
    // Reads the ports in the same call as the interruption, with no step in between: the arc must
    // be out by then, not some time later.
    event = { y: 0.03, act: () => (interrupt(), (wasOff = isAllOff())) }
    const ended = runJob(box, lineJob(0.1, WEAVING))
    await reaches(box, 'Paused')
    expect(wasOff).toBe(true)
    // Asked again until the arm no longer refuses, as a safety stop may not clear at the first
    // try.
    await until(() => (arm.power.unlock(), !arm.refusal))
    // Moves the arm away by hand, so that Resume has to bring it back to the place of the
    // interruption before striking.
    await arm.moveLine([0.5, 0, 0.3, Math.PI, 0, 0], 5, 1)
    await arm.motion.ended
    expect(program.resume()).toBe(0)

    expect(await ended).toBeUndefined()
    expect(beads).toHaveLength(2)
    expect(apart(beads[0].at(-1)!.tip, beads[1][0].tip)).toBeLessThan(1)
    expect(apart([0.45, 0.1, 0.2], beads[1].at(-1)!.tip)).toBeLessThan(1)
  })

  test('an arc that fails is a script error, and gas and wire go off', async () => {
    event = { y: 0.03, act: () => switches.failArc(true) }
    expect(await runJob(box, lineJob(0.1))).toMatch(/arc has failed/)
    expect(isAllOff()).toBe(true)
    // The arc fails at 30 mm, and the arm must stand within the next 10 mm.
    expect(arm.pose[1]).toBeLessThan(0.04)

    // The arc still fails, so the second run gets no further than the strike at y = 0.
    expect(await runJob(box)).toMatch(/arc has failed/)
    expect([isAllOff(), mm(arm.pose[1])]).toEqual([true, 0])
  })

  test('a pose out of reach is a script error at its node, with all off', async () => {
    // Only the pose is replaced; 3 m is beyond the reach of the arm.
    const far = { ...at('line', [0.45, 0.1, 0.2]), tcpPose: [3, 0, 0.2, Math.PI, 0, 0] }
    const nodes = [...line(0.01), at('avoid', [0.45, 0, 0.3]), at('line', [0.45, 0, 0.2]), far]
    expect(await runJob(box, jobOf('Common', seamOf('Far', nodes)))).toMatch(/node 5: .*range/)
    // The first part is welded in full from 0 to 10 mm. No second bead exists, so the arc was not
    // struck for the line towards node 5.
    expect([ends(), isAllOff()]).toEqual([[[0, 10]], true])
  })

  test('after a stop, a run with retract begins that far before it, in that seam, once', async () => {
    // The values a page sends along. What counts for the retract is the place the box remembered
    // itself.
    const stop = { line_number: 3, previous_line_number: 2, q: arm.joints, tcp_pose: arm.pose }
    const retract = async (rebound: boolean) =>
      (await call('POST', api.sendStopParameters, { ...stop, rebound, rebound_distance: 0.01 }))
        .data
    const job = jobOf('Common', seamOf('First', line(0.01)), seamOf('Second', line(0.1)))
    async function stopInSecond() {
      // The first seam ends at y = 0.01, so passing 0.05 can happen in the second one only.
      event = { y: 0.05, act: () => program.abort() }
      expect(await runJob(box, job)).toBeUndefined()
      expect(isAllOff()).toBe(true)
      // Empties the list as it reads the last tip, so the next run's beads are counted from zero.
      return beads.splice(0).at(-1)!.at(-1)!.tip
    }

    const out = await stopInSecond()
    expect(told.slice(-2)).toEqual([
      expect.stringMatching(/^2003 \{0\.45.*\}\|\{.*\}$/),
      '2002 false',
    ])
    // Switching the retract off and on again both succeed while a stop is remembered.
    expect([await retract(false), await retract(true)]).toEqual([true, true])
    await runJob(box)
    // A single bead: the first seam is skipped, not welded again.
    expect(beads).toHaveLength(1)
    expect(1000 * (out[1] - beads[0][0].tip[1])).toBeCloseTo(10, 0)
    // The run has used up the stop, so a further request for a retract is answered with false.
    expect([told.at(-1), await retract(true)]).toEqual(['2002 true', false])

    await stopInSecond()
    await retract(true)
    // Same name but a shorter line, and therefore another identity: the retract is dropped and the
    // seam is welded from 0.
    await runJob(box, jobOf('Common', seamOf('Second', line(0.08))))
    expect(ends()).toEqual([[0, 80]])
  })
})

describe('a craft', () => {
  // Stitches of 30 mm with gaps of 20 mm on a line of 100 mm. Mode 0 centres two of them: 100 + 20
  // - 2 * 50 leaves 20, half of it in front, so the first starts at 10. Mode 1 starts at 0.
  test.each([
    [
      0,
      [
        [10, 40],
        [60, 90],
      ],
    ],
    [
      1,
      [
        [0, 30],
        [50, 80],
      ],
    ],
  ])('with gaps in mode %i', async (intermittent_mode, expected) => {
    await runJob(
      box,
      lineJob(0.1, { ...STITCHING, motion: { ...STITCHING.motion, intermittent_mode } }),
    )
    expect(ends()).toEqual(expected)
  })

  test('weaves to both sides by its amplitude, and counts in its position', async () => {
    const before = figures().vertical_welding_length
    await runJob(box, lineJob(0.04, WEAVING))
    const across = tips().map(([x]) => x - 0.45)
    // Both sides are reached, and the last value of 0 means that the bead ends on the line itself.
    expect([Math.min(...across), Math.max(...across), across.at(-1)!].map(mm)).toEqual([-3, 3, 0])
    // The length counts along the seam, 40 mm, not along the longer path of the weaving tip.
    expect(figures().vertical_welding_length - before).toBeCloseTo(0.04, 4)
  })

  test('changes at its node without a new arc, and a boxing rounds its corner', async () => {
    // The craft's 250_000 appears as 250 in the samples of a bead.
    const hotter = { ...PLAIN, welder: { ...PLAIN.welder, current: 250_000 } }
    const nodes = [
      at('line', [0.45, 0, 0.2]),
      at('moveP', [0.45, 0.04, 0.2]),
      at('line', [0.49, 0.04, 0.2], { weldParam: hotter }),
    ]
    await runJob(box, jobOf('Common', seamOf('Corner', nodes, { blend_radius: 0.01 })))
    expect(beads).toHaveLength(1)
    // The current of the first sample that lies close to the given place.
    const currentAt = (place: number[]) =>
      beads[0].find(({ tip }) => apart(place, tip) < 1)!.current
    expect(currentAt([0.45, 0.02, 0.2])).toBeCloseTo(160, -1)
    expect(currentAt([0.47, 0.04, 0.2])).toBeCloseTo(250, -1)
    // A path through the taught corner would come down to 0; the rounded one keeps clear of it.
    expect(Math.min(...tips().map((tip) => apart([0.45, 0.04, 0.2], tip)))).toBeGreaterThan(2)
  })
})

test('each enabled pass is welded at its offset, and every second one backwards', async () => {
  const [set] = FACTORY_SETS
  // Pass 1 is switched off, which leaves two beads to expect.
  const passes = set.passes.map((pass) => ({ ...pass, enable: pass.id !== 1 }))
  const marks = {
    mpLayerParam: setRecord({ ...set, passes }, FACTORY_CRAFTS),
    mpProps: { ...FIRST_MP_PROPS, mp_is_auto_mode: true, mp_is_return_mode: true },
  }
  const nodes = [at('mpStart', [0.45, 0, 0.3], marks), ...line(0.03), at('mpEnd', [0.45, 0, 0.3])]
  expect(await runJob(box, jobOf('Common', seamOf('Passes', nodes)))).toBeUndefined()
  // First tips of the beads. The second starts at y = 30, the far end of the line, since it is
  // welded on the way back; x and z show the offsets of each pass.
  expect(beads.map(([{ tip }]) => tip.map(mm))).toEqual([
    [446, 0, 201],
    [449, 30, 204],
  ])
})

describe('the examples', () => {
  test.each(['basic-seams', 'multi-pass'])('%s runs to its end', async (name) => {
    box.openProgram.load(`/welding/${name}.pro`)
    expect(await runJob(box)).toBeUndefined()
  })

  const laserJob = () => {
    box.openProgram.load('/welding/line-laser.pro')
    // The example keeps its seams as JSON text in the config of its last node. They are put into a
    // new job here.
    const { config } = everyNode(box.openProgram.nodes).at(-1)!
    return jobOf('Common', ...Object.values<never>(JSON.parse(Object(config).String_projects)))
  }

  test('seeking, tracking and a corner find the joint of a workpiece that was moved', async () => {
    // Shifts the joint from x = 450 and z = 200 to 454 and 202 mm, while the taught points stay as
    // they are.
    switches.moveWeldWorkpiece([0.004, 0, 0.002])
    expect(await runJob(box, laserJob())).toBeUndefined()
    const [sought, tracked, fromCorner] = beads
    // The first two beads run along Y and the third along X, so each tip is compared at its own
    // place along the seam and only the deviation across it counts.
    const offJoint = [
      ...[...sought, ...tracked].map(({ tip }) => apart([0.454, tip[1], 0.202], tip)),
      ...fromCorner.map(({ tip }) => apart([tip[0], 0.15, 0.202], tip)),
    ]
    expect(Math.max(...offJoint)).toBeLessThan(1)
    expect(apart([0.454, -0.2, 0.202], tracked[0].tip)).toBeLessThan(1)
    expect(apart([0.454, 0.15, 0.202], fromCorner[0].tip)).toBeLessThan(1)
  })

  test('the stored calibration and the global offset decide what is found', async () => {
    const offset = { offset_x: 0, offset_y: 0, offset_z: 5 }
    const good = factory.lineLaser.calibration!
    // `with` returns a copy, so the factory calibration stays intact for the other tests.
    const calibration = { ...good, result: good.result.with(0, good.result[0] + 0.003) }
    installation.set({ lineLaser: { ...factory.lineLaser, offset, calibration } })
    // Every tip lies beyond y = -1, so this aborts at the first step with the arc on; the start of
    // the bead is all that is needed.
    event = { y: -1, act: () => program.abort() }
    await runJob(box, laserJob())
    // The calibration moves x by 3 mm and the offset moves z by 5 mm. Y is left out of the
    // comparison.
    expect(beads[0][0].tip.map(mm)).toMatchObject({ 0: 453, 2: 205 })
  })

  test.each([
    [
      'no seam in view',
      undefined,
      () => switches.moveWeldWorkpiece([0.2, 0, 0]),
      /node 1: .*no seam/,
    ],
    ['a seam lost while tracking', 2, () => switches.moveWeldWorkpiece([0.2, 0, 0]), /no seam/],
    [
      'a sensor lost while tracking',
      2,
      () => switches.silenceDevice('Line laser', true),
      /not answer/,
    ],
  ])('%s is a script error', async (_, bead, spoil, error) => {
    // Arms itself again at each burning step until the bead with this number is under way, and
    // spoils the run there. Without a number the fault is present from the start.
    const inBead = () => (beads.length === bead ? spoil() : (event = { y: -1, act: inBead }))
    if (bead) inBead()
    else spoil()
    expect(await runJob(box, laserJob())).toMatch(error)
    // The count includes the bead that was cut off. When no seam is in view at the start, none was
    // struck.
    expect([beads.length, isAllOff()]).toEqual([bead ?? 0, true])
  })
})
