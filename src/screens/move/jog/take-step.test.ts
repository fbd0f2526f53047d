/*
 * Checks taps end to end, from stepJoint, stepLine and stepsFrom down to the calls that reach a
 * fake robot. A test sets the store and the robot's answers, taps, and looks at the calls or the
 * dialogs that follow. Answers held open as promises play a slow network. Store and dialogs are
 * shared, so beforeEach resets the state, and a test that opens a dialog answers it.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import type { RuntimeState } from '@/shared/robot/constants'
import { dispatch } from '@/store'
import { steps } from '../steps'
import { stepJoint, stepLine } from './step-arm'
import { stepsFrom } from './steps-from'
import { takeStep } from './take-step'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const ABORT = 'getRuntimeMachine().abort()'
/**
 * Questions about the robot's state are left out, so orders alone are compared. The abort keeps
 * its full name, as only the motion control prefix is cut.
 */
const calls = () =>
  robot.calls
    .filter((call) => !call.includes('getRobotState'))
    .map((call) => call.replace('getMotionControl().', ''))

/**
 * Ends with the button released, so what a test sees afterwards comes from the press itself and
 * not from the state it leaves.
 */
function press() {
  dispatch('data/buttonIsPress', true)
  dispatch('data/buttonIsPress', false)
}

beforeEach(() => {
  robot.calls = []
  robot.answer = { getJointPositions: [0, 1, 0, 0, 0, 0], getTcpPose: [0.4, 0, 0.3, 0, 0, 0] }
  steps.joint = 0.5
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('data/buttonIsPress', false)
  dispatch('data/base_to_view_', [0, 0, 0, 0, 0, 0])
})

// Joint 1 stands at 1, so a step of 0.5 backwards aims at 0.5 in all four cases. The stop goes
// before the move. A paused program isn't aborted and gets the resume calls, while a running or
// stepping one is aborted first.
test.each<[RuntimeState, string[]]>([
  ['Stopped', ['stopJoint(20)', 'moveJoint([0,0.5,0,0,0,0],1.5,0.2,0,0)']],
  ['Paused', ['resumeStopJoint(20)', 'resumeMoveJoint([0,0.5,0,0,0,0],1.5,0.2,0)']],
  ['Running', [ABORT, 'stopJoint(20)', 'moveJoint([0,0.5,0,0,0,0],1.5,0.2,0,0)']],
  ['Stepping', [ABORT, 'stopJoint(20)', 'moveJoint([0,0.5,0,0,0,0],1.5,0.2,0,0)']],
])('a joint steps while a program is %s', async (runtime, wanted) => {
  dispatch('data/runStatusNow', runtime)
  await stepJoint(1, -1)
  expect(calls()).toEqual(wanted)
})

// The tool starts at a height of 0.3 m, so 0.001 aims at 0.301. The shorter step must begin more
// gently.
test.each([
  [0.001, 0.08],
  [0.01, 1.2],
])('a step of %s m begins with %s m/s²', async (size, acceleration) => {
  steps.position = size
  await stepLine(2, 1)
  expect(calls()).toEqual([`moveLine([0.4,0,${0.3 + size},0,0,0],${acceleration},0.05,0,0)`])
})

test('nothing steps while a button moves the arm, or before the view is known', async () => {
  dispatch('data/buttonIsPress', true)
  await stepJoint(1, 1)
  dispatch('data/buttonIsPress', false)
  dispatch('data/base_to_view_', [])
  await stepLine(2, 1)
  expect(calls()).toEqual([])
})

test('a tool that can not get there is told of', async () => {
  robot.answer.moveLine = -27
  void stepLine(2, 1)
  await expect.poll(() => dialogs.value.length).toBe(1)
  // Until the dialog is answered, takeStep counts a failure as being told and stays silent about
  // further ones, in later tests too.
  dialogs.value[0].answer()
})

test('a joint that does not move is told of once; one that was overtaken is not', async () => {
  robot.answer.moveJoint = -2
  await stepJoint(1, 1)
  expect(dialogs.value).toHaveLength(0)

  robot.answer.moveJoint = -1
  // The second tap joins the order of the first, so there is one refusal and one dialog.
  const both = [stepJoint(1, 1), stepJoint(1, 1)]
  await expect.poll(() => dialogs.value.length).toBe(1)
  dialogs.value[0].answer()
  await Promise.all(both)
  expect(dialogs.value).toHaveLength(0)
})

test.each([
  ['the answer is late', () => vi.advanceTimersByTimeAsync(1600)],
  ['a button moves the arm by then', () => dispatch('data/buttonIsPress', true)],
  ['a button has moved it since', () => void press()],
])('no step is taken if %s', async (_, meanwhile) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let answer!: (joints: number[]) => void
  robot.answer.getJointPositions = new Promise((done) => (answer = done))
  const step = stepJoint(1, 1)
  // Lets the step get as far as its open question before anything interferes.
  await vi.advanceTimersByTimeAsync(10)
  await meanwhile()
  answer([0, 1, 0, 0, 0, 0])
  await step
  expect(calls()).toEqual([])
})

test('quick taps count, however long an answer takes', async () => {
  let tellJoints!: (joints: number[]) => void
  let tellMove!: (code: number) => void
  robot.answer.getJointPositions = new Promise((tell) => (tellJoints = tell))
  robot.answer.moveJoint = new Promise((tell) => (tellMove = tell))
  // From zeros, two taps on joint 1 and one back on joint 2 make a single order to
  // [0,1,-0.5,0,0,0].
  const taps = [stepJoint(1, 1), stepJoint(1, 1), stepJoint(2, -1)]
  tellJoints([0, 0, 0, 0, 0, 0])
  await expect.poll(calls).toHaveLength(2)
  // This one goes on from the first order's target, 1 + 0.5 = 1.5, though the robot hasn't
  // answered that order yet.
  taps.push(stepJoint(1, 1)) // the arm is on its way
  await expect.poll(calls).toHaveLength(4)
  tellMove(0)
  await Promise.all(taps)
  expect(calls().filter((call) => call.startsWith('move'))).toEqual([
    'moveJoint([0,1,-0.5,0,0,0],1.5,0.2,0,0)',
    'moveJoint([0,1.5,-0.5,0,0,0],1.5,0.2,0,0)',
  ])
})

test.each<[string, () => unknown]>([
  ['a button has moved the arm', press],
  ['another arm was chosen', () => dispatch('ipConnect/selectRobotArmIndex', 1)],
  ['the tool was moved', () => stepLine(2, 1)],
])('a step begins where the arm stands if %s since the last order', async (_, meanwhile) => {
  const arms = [0, 1].map((index) => ({ index, access: true }))
  dispatch('ipConnect/robotInfoList', arms as never)
  let tellMove!: (code: number) => void
  robot.answer.moveJoint = new Promise((tell) => (tellMove = tell))
  const first = stepJoint(1, 1)
  await expect.poll(calls).toHaveLength(2)
  await meanwhile()
  // From the old target of 1.5 the next step would lead to 2. Read anew, it is -1 + 0.5 = -0.5.
  robot.answer.getJointPositions = [0, -1, 0, 0, 0, 0]
  const second = stepJoint(1, 1)
  await expect.poll(() => calls().at(-1)).toBe('moveJoint([0,-0.5,0,0,0,0],1.5,0.2,0,0)')
  tellMove(0)
  await Promise.all([first, second])
})

test('what is only reported counts once the last step shows in it', async () => {
  let reported = [0]
  const stepAxis = stepsFrom(
    async () => reported,
    takeStep,
    ([target]) => reported[0] === target,
  )
  const targets: number[] = []
  const tap = () =>
    stepAxis(
      ([axis]) => [axis + 1],
      (target) => (targets.push(...target), { command: 'moveJoint', args: target }),
    )
  robot.answer.moveJoint = -3
  // The refusal drops the target 1, so the next tap starts from 0 again.
  await tap() // it was not taken
  robot.answer.moveJoint = 0
  const taps = [tap()]
  await expect.poll(() => targets).toEqual([1, 1])
  // The report still says 0, but the order before leads to 1, so this one aims at 2.
  taps.push(tap())
  await expect.poll(() => targets).toEqual([1, 1, 2])
  reported = [2]
  await Promise.all(taps)
})
