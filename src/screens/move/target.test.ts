/*
 * Runs the typed targets of the move screen against a fake robot: what counts as reached, when a
 * target is dropped, and which values a newly typed one starts from. The robot's answers and the
 * store are set separately, so a test can let them disagree. `ownTarget` is shared by the whole
 * module, which is why it is cleared before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { robot } from '@test/helpers/fake-robot'
import { near } from '@test/helpers/near'
import { DEGREE } from '@/shared/formats/numbers'
import { dispatch } from '@/store'
import { heldMoves } from './held-moves'
import { ownTarget, shownTarget, targetInFrame, typeJoint, typePose } from './target'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
// Without a `value` no request is open, so `isAtTarget` skips its branch for external axes.
vi.mock('@/shell/navigation/move', () => ({ openRequest: {} }))
vi.mock('./may-go-to', () => ({ mayGoTo: () => true }))

const auto = heldMoves.find(({ text }) => text === 'Auto')!
const stand = async (...degrees: number[]) => {
  const joints = degrees.map((angle) => angle * DEGREE)
  robot.answer.getJointPositions = joints
  dispatch('data/CURRENT_JOINT_POSITIONS', joints)
  // The watcher that clears a reached `ownTarget` has to run before a test looks at the result.
  await nextTick()
}

beforeEach(async () => {
  robot.answer = { inverseKinematics: [[], 1], isSteady: true }
  dispatch('data/base_to_view_', [0, 0, 0, 0, 0, 0])
  const pose = [0.4, 0.1, 0.3, Math.PI, 0, 0]
  robot.answer.getTcpPose = pose
  dispatch('data/CURRENT_TCP_POSE', pose)
  ownTarget.value = undefined
  await stand(0, 89.96)
})

test('a typed angle can be driven to as closely as it is shown, and is over once the arm was there', async () => {
  await typeJoint(1, 90 * DEGREE)
  expect(auto.isDone()).toBe(false)
  await stand(0, 89.997)
  expect(auto.isDone()).toBe(true)
  // The arm is off the target again here, so `shownTarget` stays undefined only because
  // `ownTarget` was cleared on arrival.
  await stand(20, 89.997) // moved away by hand
  expect(shownTarget.value).toBe(undefined)
})

test('after Auto a target is over also if the arm has stopped a little beside it, be that told late', async () => {
  await typeJoint(1, 95 * DEGREE)
  const press = new AbortController()
  void auto.prepare(press.signal)
  press.abort()
  await stand(0, 93)
  expect(shownTarget.value?.joints[1]).toBeCloseTo(95 * DEGREE)
  await stand(0, 94.96)
  await stand(20, 94.96)
  expect(shownTarget.value).toBe(undefined)
})

test('the turns of a pose stay as they are typed, one by one', async () => {
  // Not awaited, so the second value is typed while this call is under way; it must build on this
  // turn and not lose it.
  void typePose(4, 2) // beyond a right angle, where other numbers say the same
  await typePose(5, 0.5)
  expect(targetInFrame.value).toEqual(near([0.4, 0.1, 0.3, Math.PI, 2, 0.5]))
})

test('what is not typed stays where the arm stands, also while a gap holds that back', async () => {
  // Nothing is dispatched, so the store still holds the old joints; the 0.5 expected below can
  // only come from asking the robot.
  robot.answer.getJointPositions = [0.5, 1]
  await typeJoint(1, 2)
  expect(ownTarget.value?.joints).toEqual([0.5, 2])
  ownTarget.value = undefined
  robot.answer.getTcpPose = [0.5, 0.1, 0.3, Math.PI, 0, 0]
  await typePose(2, 0.2)
  expect(shownTarget.value?.pose).toEqual(near([0.5, 0.1, 0.2, Math.PI, 0, 0]))
})
