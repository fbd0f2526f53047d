/*
 * Runs small programs on one started box and checks where the arm ends up and what the variables
 * hold. The tests share that box, so the scene is laid out anew before each; a case may then alter
 * it, run its steps and read the arm or the variables that the run returns.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import {
  assign,
  expr,
  main,
  move,
  node,
  point,
  runProgram,
  type Plan,
} from '@test/helpers/programs'
import { startBox } from '../../box'
import { pallet } from '../../examples/handling'
import { besideMarker, location, toVariable, vision } from '../../examples/vision'

const box = await startBox({ address: await freeAddress(), pace: 100 })
afterAll(() => box.stop())
await powerUp(box)
const { switches } = box

const along = (x: number, turn = 0) => [x, 0, 0, 0, 0, turn]
/**
 * Adding 0 turns -0, which rounding can leave, into 0; `toEqual` tells the two apart.
 */
const mm = (pose: unknown) => (pose as number[]).slice(0, 3).map((at) => Math.round(at * 1000) + 0)
const run = (...steps: Plan[]) => runProgram(box, main(toVariable('vp_shotbase'), ...steps))

/**
 * The half turn about x is that of the poses that `detect` tells, so an offset from here has no
 * rotation.
 */
const TAUGHT = [0.44, 0.41, 0.12, Math.PI, 0, 0]
const OFFSET = { variable_type: 'offset_variable', base_pose: TAUGHT }

beforeEach(() => {
  switches.moveWorkpiece(along(0.03))
  switches.moveMarker(along(0))
  switches.stopLocalization(false)
  switches.silenceDevice('SW-300', false)
})

test('the tool goes to a workpiece that has moved, and a pallet shifts with it', async () => {
  await run(vision('camera-absolute'), toVariable('part'))
  expect(mm(box.arm.pose)).toEqual([470, 410, 120])

  const shifted = pallet(
    { row: 1, column: 1, offset_correction: 'part' },
    assign('at', 'getTcpPose()'),
  )
  // The workpiece lies 30 mm from `TAUGHT` along x, so the offset carries the pallet's place from
  // 450 to 480.
  const { at } = await run(vision('camera-relative', OFFSET), shifted)
  expect(mm(at)).toEqual([480, -100, 150])
  expect(box.named.offsetVariables).toEqual(['part'])
})

const own = (id: string, values = {}) => vision('camera-own', { expression: expr(id), ...values })
const far = () => switches.moveMarker([0.07, 0.1, 0, 0, 0, 0])

// The workpiece is 30 mm from `TAUGHT`, so a limit of 31 mm lets it pass and 29 mm doesn't. The
// marker's id is 7, which `3 + 4` matches once it is worked out.
test.each<[string, Plan, boolean, (() => void)?]>([
  ['taken away', vision('camera-absolute'), false, () => switches.moveWorkpiece(null)],
  ['unplugged', vision('camera-absolute'), false, () => switches.silenceDevice('SW-300', true)],
  [
    'within the limit',
    vision('camera-absolute', { ...OFFSET, max_offset_flag: true, max_offset: 0.031 }),
    true,
  ],
  [
    'beyond it',
    vision('camera-absolute', { ...OFFSET, max_offset_flag: true, max_offset: 0.029 }),
    false,
  ],
  ['its marker', own('3 + 4'), true],
  ['another marker', own('8'), false],
  ['out of view', own('7', { max_search_range_flag: false }), false, far],
  ['within the search range', own('7'), true, far],
])('%s', async (_, look, found, prepare) => {
  prepare?.()
  // `part` holds 1 beforehand, so `isEmpty` shows that a look without success clears the old
  // value.
  const seen = await run(assign('part', '1'), look, assign('isEmpty', '$part == nil'))
  expect(seen).toMatchObject({ found, isEmpty: !found })
})

test.each<[Plan, string]>([
  [vision('camera-absolute', { variable_type: 'offset_variable' }), 'No initial pose'],
  [vision('camera-relative'), 'tells only offsets'],
])('an offset is never taken for a place, nor a place for an offset', async (look, error) => {
  await expect(run(look)).rejects.toThrow(error)
})

test('our own camera is as far off as its calibration', async () => {
  const { part } = await run(own('7'))
  const off = Math.hypot(...mm(Object(part).pose).map((at, i) => at - [520, 520, 0][i]))
  expect([off > 1, off < 15]).toEqual([true, true])
})

test('a waypoint follows a marker that was moved and turned, for that run only', async () => {
  // The waypoint lies 100 mm from the marker, against y. The quarter turn points that along x, so
  // from the marker's new place at 500, 520 it comes to 600, 520.
  switches.moveMarker([-0.02, 0, 0, 0, 0, Math.PI / 2])
  await run(location(), besideMarker)
  expect(mm(box.arm.pose)).toEqual([600, 520, 150])
  await run(besideMarker)
  expect(mm(box.arm.pose)).toEqual([520, 420, 150])
})

// `max_offset` counts in mm here, unlike the Vision node's: a marker moved by 20 exceeds 19.
test.each<[number, Plan[], (() => void)?]>([
  [0, [location()]],
  [1, [location({ max_offset: 19 })], () => switches.moveMarker(along(-0.02))],
  [1, [move(point('Away', 0.45, -0.25, 0.3)), location()]],
  [-1, [location()], () => switches.stopLocalization(true)],
])('within a Visual Pick the status is %i', async (status, steps, prepare) => {
  prepare?.()
  const notes = [assign('status', '$vp_status'), assign('result', '$vp_result')]
  const seen = await run(node('VisualPickNode', {}, ...steps, ...notes))
  expect(seen).toMatchObject({ status, result: status === 0 })
})
