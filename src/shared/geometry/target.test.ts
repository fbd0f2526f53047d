/*
 * Checks where a taught waypoint ends up once its feature or tool has changed. `frameOf` picks the
 * frame from `installed`, `target` hands it to `targetOf`, and the joints that come back are
 * compared directly or through forward kinematics.
 */
import { expect, test } from 'vitest'
import { forwardKinematics, inverseKinematics, NO_OFFSET } from './kinematics'
import { moveFrameOf, targetOf, type FrameChoice } from './target'

const GRIPPER = [0, 0, 0.12, 0, 0, 0]
const TABLE = [0.45, -0.2, 0, 0, 0, 1]
const position = [0.3, -0.2, 1.7, 0.4, 1.5, 0.1]
/**
 * The pose is computed from the joints, so both describe one stance and any difference later comes
 * from the frame.
 */
const taught = { position, tcpOffset: GRIPPER, pose: forwardKinematics(position, GRIPPER) }

const installed = {
  tcps: [
    { name: 'TCP', offset: NO_OFFSET, isDefault: true },
    { name: 'Gripper', offset: GRIPPER },
  ],
  features: [
    { name: 'Table', pose: TABLE, hasDefined: true },
    { name: 'Raised', pose: TABLE.with(2, 0.05), hasDefined: true },
    { name: 'Far', pose: TABLE.with(0, 5), hasDefined: true },
    { name: 'Untaught', pose: NO_OFFSET, hasDefined: false },
  ],
}
const frameOf = (choice: FrameChoice) =>
  moveFrameOf({ useActiveTCP: false, tcp: 'Gripper', ...choice }, installed)
/**
 * `then` is where the feature was at teaching; the frame holds where it is now.
 */
const target = (choice: FrameChoice, then: number[]) =>
  targetOf(taught, then, frameOf(choice)!, (near, flange) => inverseKinematics(near, flange)[0])

// An empty list counts as zeros. In the last row the feature and the tool both differ, yet MOVE_J
// with `useJoints` returns the joints before either matters.
test.each<[FrameChoice, number[]]>([
  [{ feature: 'Table' }, TABLE],
  [{ feature: '基座' }, NO_OFFSET],
  [{ feature: 'Инструмент' }, []],
  [{ feature: 'Far', type: 'MOVE_J', useJoints: true, useActiveTCP: true }, TABLE],
])('under %j the joints are the taught ones exactly', (choice, then) => {
  expect(target(choice, then).joints).toEqual(position)
})

// `TABLE` is turned only about z, so raising it by 0.05 lifts the tip straight up. MOVE_L ignores
// `useJoints`. In the last row the bare flange goes where the gripper's tip was.
test.each<[FrameChoice, tool: number[], rise: number]>([
  [{ feature: 'Raised' }, GRIPPER, 0.05],
  [{ feature: 'Raised', type: 'MOVE_L', useJoints: true }, GRIPPER, 0.05],
  [{ feature: 'Table', useActiveTCP: true }, NO_OFFSET, 0],
])('under %j the tip of the chosen tool follows the feature', (choice, tool, rise) => {
  const wanted = taught.pose.with(2, taught.pose[2] + rise).map((one) => expect.closeTo(one, 6))
  expect(forwardKinematics(target(choice, TABLE).joints, tool)).toEqual(wanted)
})

test('there is no target out of reach, and no frame with a lost name', () => {
  // 5 m along x is beyond the arm, and the solver's empty list is passed on as it is.
  expect(target({ feature: 'Far' }, TABLE).joints).toEqual([])
  for (const lost of [{ tcp: 'Gone' }, { feature: 'Gone' }, { feature: 'Untaught' }])
    expect(frameOf(lost)).toBeUndefined()
})
