/*
 * Runs a real box and checks conveyor calibration over the HTTP routes and conveyor tracking
 * through whole programs. One box with one belt serves the file, so the reset before each test is
 * what keeps the tests apart. The calibration tests send wizard steps and compare the stored
 * record. The node tests start a program, move the belt by hand, wait until the arm stands on the
 * workpiece, and then count the titles of the steps that ran.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeEach, describe, expect, test } from 'vitest'
import { conveyorTrackApi as api } from '@/shared/paths'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import {
  answerProgram,
  main,
  move,
  openProgram,
  point,
  reaches,
  runProgram,
  setOutput,
  startProgram,
  times,
  until,
  waitFor,
} from '@test/helpers/programs'
import { startBox } from '../../box'
import { conveyor, folder } from '../../examples/conveyor'
import { ACTIONS } from '../io-actions/actions'
import { changeConveyor, conveyorOf } from './records'

const box = await startBox({ address: await freeAddress(), pace: 20 })
const { arm, program, switches, workpieceQueues: queues } = box
afterAll(box.stop)
await powerUp(box)
const { call } = clientOf(box)

// The belt stands, and is moved by hand: nothing here depends on time.
switches.setBeltSpeed(0)
// The program has to be stopped before the installation is replaced and the belt cleared, or it
// would still be tracking while its conveyor changes. DI00 goes low because the programs below
// hold on to a workpiece until that input rises.
beforeEach(async () => {
  program.abort()
  await reaches(box, 'Stopped')
  box.installation.create(true)
  switches.clearBelt()
  switches.setInput('DI00', false)
})

describe('a calibration', () => {
  const id = 1
  const post = (path: string, body = {}) => call('POST', path, { id, ...body })
  const toolAt = (y: number) => [0.4, y, 0.2, Math.PI, 0, 0]

  // Goes through the wizard up to the calculation, with nothing saved on the way. The place of a
  // point in the list is its position type: 0 and 1 bound the start window, 0 and 2 the workspace.
  async function begin(points: [y: number, count: number][], silentEncoderCount = 1000) {
    await post(api.startCalib)
    await post(api.setEncoder, { type: 0, io: 0, needSave: false })
    await post(api.setSensor, {
      type: 0,
      oldIo: '',
      newIo: 'DI15',
      triggerType: 0,
      needSave: false,
    })
    // Counts become lengths through the measured scale: at 5000 counts per metre, 1000 silent
    // counts are 0.2 m and 250 workpiece counts are 0.05 m.
    await post(api.setSilentEncoderCount, { silentEncoderCount, workpieceEncoderCount: 250 })
    for (const [positionType, [y, encoderNum]] of points.entries())
      await post(api.setPosition, { positionType, tcpPose: toolAt(y), encoderNum })
  }

  // The points lie 0.1 m and 0.4 m from the first, and 2000 counts over 0.4 m make 5000 per metre.
  // With a sense of -1 the silent count is negative too, yet the lengths and the scale come out
  // positive and only `countsDown` differs.
  test.each([1, -1])(
    'comes from what was sent, also counting by %i, and only Apply stores it',
    async (sense) => {
      await begin(
        [
          [0, 0],
          [-0.1, sense * 500],
          [-0.4, sense * 2000],
        ],
        sense * 1000,
      )
      await post(api.calculaCalib)
      // The calculation fills the draft only, so the stored record still has neither the sensor
      // nor the lengths.
      expect(conveyorOf(box, id)).toMatchObject({ hasDefined: false, detectionIo: '' })
      await post(api.applyCalib)
      expect(conveyorOf(box, id)).toMatchObject({
        hasDefined: true,
        detectionIo: 'DI15',
        countsDown: sense < 0,
        tickPerMeter: 5000,
        silentLength: 0.2,
        workpieceLength: 0.05,
        startupLength: 0.1,
        workingLength: 0.4,
      })
    },
  )

  // Each list breaks one condition: two points instead of three, no distance between the first
  // two, the same count at both ends of the workspace, and a start window of 0.5 m in a workspace
  // of 0.4 m.
  test.each<[string, [number, number][]]>([
    [
      'a missing point',
      [
        [0, 0],
        [0.1, 500],
      ],
    ],
    [
      'points that coincide',
      [
        [0, 0],
        [0, 500],
        [0.4, 2000],
      ],
    ],
    [
      'a count that stands',
      [
        [0, 0],
        [0.1, 500],
        [0.4, 0],
      ],
    ],
    [
      'a window beyond the workspace',
      [
        [0, 0],
        [0.5, 2500],
        [0.4, 2000],
      ],
    ],
  ])('with %s is refused, and nothing can be applied', async (_, points) => {
    await begin(points)
    // The order matters: the refused calculation leaves nothing measured in the draft, and that is
    // why Apply is refused as well.
    expect([(await post(api.calculaCalib)).code, (await post(api.applyCalib)).code]).toEqual([
      400, 400,
    ])
  })

  // Without points the stored scale of 1000 counts per metre holds, so 250 counts make a workpiece
  // of 0.25 m. The silent length stays as it was, although a count was sent for it.
  test('a short wizard changes only what it measures', async () => {
    const before = { ...conveyorOf(box, id), encoderIo: 0, detectionIo: 'DI15' }
    await begin([])
    await post(api.calculaCalib)
    await post(api.applyCalib)
    expect(conveyorOf(box, id)).toEqual({ ...before, workpieceLength: 0.25 })

    // Applying has dropped the draft, so the encoder wizard needs a new one. It sends no wiring
    // and therefore relies on the encoder and sensor stored by the first round.
    await post(api.startCalib)
    const ends = {
      startPose: toolAt(0),
      startEncoderNum: 900,
      endPose: toolAt(0.25),
      endEncoderNum: 0,
    }
    await post(api.calculaEncoder, ends)
    await post(api.applyCalib)
    // 900 counts over 0.25 m make 3600 per metre. The count falls here, but the scale is positive
    // and `countsDown` stays as it was.
    expect(conveyorOf(box, id)).toEqual({ ...before, workpieceLength: 0.25, tickPerMeter: 3600 })
  })
})

describe('the node', () => {
  // Less than the 0.1 m to the sensor plus the silent length of 0.2 m, because the count is taken
  // at the leading edge, which reaches the sensor before the middle does.
  const TO_WORKSPACE = 0.26 // m from where a workpiece is laid
  const onIt = move(point('On_it', 0.45, -0.24, 0.2), { type: 'MOVE_L' })
  const marked = (title: string, output: string) => folder(title, setOutput(output, true))
  // Tracks until DI00 rises, so a test decides how long the tool stays on the workpiece. The two
  // marked folders make it visible in the titles whether the stop or the resume action ran.
  const holding = (values = {}) =>
    conveyor(
      values,
      [onIt, waitFor('DI00')],
      marked('Stop Action', 'DO01'),
      marked('Resume Action', 'DO02'),
    )
  const count = (titles: string[], part: string) =>
    titles.filter((one) => one.includes(part)).length

  // Leaves the new workpiece `into` metres past the start of the workspace, or short of it if
  // negative. Those already on the belt are carried 0.26 m + `into` further as well.
  function bring(into: number) {
    switches.layWorkpiece()
    switches.moveBelt(TO_WORKSPACE + into)
  }
  // Compares with the workpiece laid last, to within half a millimetre, so one has to be on the
  // belt.
  const isOnWorkpiece = () =>
    switches.getWorkpiecePlace()!.every((value, i) => Math.abs(value - arm.pose[i]) < 0.0005)

  test('lets one go that has left the window, follows the next, and ends with the workspace', async () => {
    const { titles, ended } = startProgram(box, main(holding()))
    // At 0.2 m the first workpiece is past the start window of 0.15 m and is given up. The second
    // stops at 0.05 m and is the one to follow.
    bring(0.2)
    bring(0.05)
    await until(isOnWorkpiece)
    // Takes it to 0.35 m, still inside the workspace of 0.5 m, so the stop action must not have
    // run. The next move takes it to 0.85 m and ends the tracking.
    switches.moveBelt(0.3)
    await until(isOnWorkpiece)
    expect(count(titles, 'Stop Action')).toBe(0)
    switches.moveBelt(0.5)
    await ended
    expect([count(titles, 'Stop Action'), count(titles, 'Resume Action')]).toEqual([1, 0])
    // The workspace ends at y = 0.26, and the offset is held to the working length even though the
    // workpiece is far beyond it.
    expect(arm.pose[1]).toBeLessThan(0.261)
  })

  test('rests in a pause, and catches up after it', async () => {
    const { titles } = startProgram(box, main(holding()))
    bring(0.05)
    // The wait step must have begun too, so that the pause falls into the holding and not into the
    // move onto the workpiece.
    await until(() => count(titles, 'Wait') && isOnWorkpiece())
    program.pause()
    await reaches(box, 'Paused')
    switches.moveBelt(0.2)
    await wait(100) // nothing tells that it doesn't move
    // The workspace starts at y = -0.24 and the workpiece was 0.05 m into it, which gives -0.19.
    // Had the tool gone along with the belt, it would be near 0.01.
    expect(arm.pose[1]).toBeCloseTo(-0.19, 2)
    program.resume()
    await until(isOnWorkpiece)
  })

  test('on a belt that turns back the tool stays in the workspace, and a workpiece is queued once', async () => {
    const { ended } = startProgram(box, main(holding()))
    bring(0.1)
    await until(isOnWorkpiece)
    switches.moveBelt(-0.5) // back behind the sensor
    await ended
    // The workpiece is now 0.4 m before the workspace, which ends the tracking, while the offset
    // never falls below 0 and so keeps the tool at y = -0.24 or beyond.
    expect(arm.pose[1]).toBeGreaterThan(-0.241)
    // Brings it past the sensor a second time, to 0.1 m before the workspace. A look drops waiting
    // entries whose count the belt isn't past, so one entry remains.
    switches.moveBelt(0.3)
    expect(queues.of(0).waiting).toHaveLength(1)
  })

  test('follows a belt that was calibrated running backwards', async () => {
    // The workspace runs from y = -0.4 to -0.6, so the direction of travel taken from the two
    // poses is negative as well.
    changeConveyor(box, 0, {
      countsDown: true,
      silentLength: 0.04,
      startupStartPose: [0.45, -0.4, 0.2, Math.PI, 0, 0],
      workingEndPose: [0.45, -0.6, 0.2, Math.PI, 0, 0],
    })
    switches.setBeltSpeed(-1e-9) // so that it is laid on the other side
    switches.layWorkpiece()
    switches.setBeltSpeed(0)
    const onIt = move(point('On_it', 0.45, -0.4, 0.2), { type: 'MOVE_L' })
    startProgram(box, main(conveyor({}, [onIt, waitFor('DI00')])))
    switches.moveBelt(-0.15)
    await until(isOnWorkpiece)
    // The belt has gone 0.15 m backwards, which puts the workpiece 0.05 m into the workspace: -0.4
    // - 0.05 = -0.45.
    expect(arm.pose[1]).toBeCloseTo(-0.45, 2)
  })

  // The first question is whether to keep the queue, the second whether to resume. Answering no to
  // the first forgets the taken workpiece, so there is nothing left to resume and the second is
  // not asked.
  test.each([
    [{ start_action_queue_type: 'RESERVE_QUEUE', start_action_type: 'CONTINUE_TRACKING' }, [], 1],
    [{ start_action_queue_type: 'ASK' }, [true, true], 1],
    [{ start_action_queue_type: 'ASK' }, [false], 0],
    [{ start_action_queue_type: 'RESERVE_QUEUE', start_action_type: 'ABANDON_TRACKING' }, [], 0],
    [{ start_action_queue_type: 'CLEAR_QUEUE' }, [], 0],
  ])(
    'after a stop, with %o and the answers %j, resumes %i times',
    async (values, answers, resumed) => {
      const first = startProgram(box, main(holding()))
      bring(0.05)
      await until(() => count(first.titles, 'Wait'))
      // An abort during the holding leaves the tracking marked as unfinished, which is what the
      // second run finds at its start.
      program.abort()
      await first.ended

      const { titles, ended } = startProgram(box, main(holding(values)))
      for (const answer of answers) await answerProgram(box, answer)
      await until(() => count(titles, 'Standby'))
      // A taken workpiece is no longer in the queue, so without a resumption the node has nothing
      // to follow until a new one comes.
      if (!resumed) bring(0.05)
      await until(isOnWorkpiece)
      switches.setInput('DI00', true)
      await ended
      expect(count(titles, 'Resume Action')).toBe(resumed)
    },
  )

  test.each([
    ['CLEAR_QUEUE', 0],
    ['RESERVE_QUEUE', 1],
  ])('%s leaves %i of what came before the run', async (start_action_queue_type, left) => {
    // Past the sensor but 0.05 m short of the workspace: it is queued with the number of an
    // earlier run, and the node can't take it yet.
    bring(-0.05)
    const { titles } = startProgram(box, main(holding({ start_action_queue_type })))
    await until(() => count(titles, 'Standby'))
    expect(queues.of(0).waiting).toHaveLength(left)
  })

  test('skips standby and stop while the next one waits, and takes the previous one again', async () => {
    switches.layWorkpiece()
    switches.moveBelt(0.1)
    // The first workpiece ends up 0.11 m into the workspace and this one 0.01 m, both within the
    // start window of 0.15 m.
    bring(0.01)
    const hurried = {
      start_action_queue_type: 'RESERVE_QUEUE',
      standby_point_ignore_flag: true,
      stop_action_ignore_flag: true,
    }
    const again = conveyor({ conveyor_tracking_target: 'PREVIOUS_WORKPIECE' }, [onIt])
    // With DI00 high from the start, no pass has to hold on to its workpiece.
    switches.setInput('DI00', true)
    const { titles, ended } = startProgram(box, main(times(2, holding(hurried)), again))
    await ended
    // Two passes of the loop and the node that takes the last workpiece again make three tracking
    // motions. After the first pass the second workpiece is waiting, so that stop action is
    // skipped.
    expect(
      ['Tracking Motion', 'Stop Action', 'Standby'].map((part) => count(titles, part)),
    ).toEqual([3, 1, 1])
    expect(isOnWorkpiece()).toBe(true)
  })

  test('needs a conveyor that is enabled and calibrated, and a workpiece to take again', async () => {
    const again = conveyor({ conveyor_tracking_target: 'PREVIOUS_WORKPIECE' }, [onIt])
    await expect(runProgram(box, main(again))).rejects.toThrow('no previous workpiece')
    // In turn: not calibrated, disabled, and not there at all. These are refused before the
    // program starts, whereas a conveyor disabled during the run makes the running program fail.
    for (const conveyor_id of [1, 2, 7]) {
      openProgram(box, main(holding({ conveyor_id })))
      expect(() => startProgram(box)).toThrow('incomplete')
    }
    const { titles, ended } = startProgram(box, main(holding()))
    await until(() => count(titles, 'Standby'))
    switches.enableConveyor(0, false)
    await expect(ended).rejects.toThrow('disabled')
  })

  // The first action detects at a high level and the second at a low one, so the second queues its
  // workpiece when the input falls. Its low level at the beginning counts for nothing, as no
  // earlier look had seen the input uncovered.
  test.each([
    ['ConveyorTrack', [0, 1, 1]],
    ['xConveyorTrack', [0, 0, 1]],
  ])('an input bound to %s queues a workpiece at its edge', (action, lengths) => {
    box.signals.configure('DI00', { inputAction: ACTIONS.input[action] as number })
    const queued = [false, true, false].map((level) => {
      switches.setInput('DI00', level)
      return queues.of(0).waiting.length
    })
    expect(queued).toEqual(lengths)
  })

  test('a Modbus input queues a workpiece', async () => {
    changeConveyor(box, 0, { detectionIo: 'Part_present' })
    // Sees the new input uncovered once. Without that, its rise would be the first thing known of
    // it and would make no edge.
    queues.look()
    switches.setInput('Part_present', true)
    await until(() => queues.of(0).waiting.length === 1)
  })

  test('the example stamps three of what the feeder lays', async () => {
    box.openProgram.load('/conveyor/stamp.pro')
    const { ended } = startProgram(box)
    switches.setBeltSpeed(0.1)
    // The belt is stopped even if the program fails, since the tests share it.
    expect(await ended.finally(() => switches.setBeltSpeed(0))).toMatchObject({ Loop_1: 3 })
  })
})
