/*
 * Checks which words an order turns into, and by which way they leave. `said` collects what goes
 * to the backend and `robot.calls` what the controller itself is asked, while the version and the
 * run status in the store decide between the ways and the wordings. Both records are emptied
 * before each test, but the store keeps what a test has dispatched, so each test sets the status
 * it depends on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { closeNotices, dialogs } from '@/kit/dialogs/open'
import type { RuntimeState } from '@/shared/robot/constants'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { Handled } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { noteHeard } from '../sdk/heard'
import { moveNow, moveOrder, startMoving, type MoveOrder } from './move-orders'
import { stopMoving } from './stop-moving'

/**
 * Hoisted, because the mock factory below is lifted above ordinary declarations and needs the
 * array.
 */
const said = vi.hoisted(() => [] as unknown[])
vi.mock('../carriers', async () => ({
  ...(await import('@test/helpers/fake-robot')),
  backendCarrier: () => ({
    send: ({ type, data }: { type: number; data: { moveType: unknown; args?: unknown } }) =>
      said.push([type, data.moveType, data.args]),
  }),
}))

const joints = [0, 1, 0, 0, 0, 0]
const pose = [0.4, 0, 0.3, 3, 0, 0]
/**
 * The first three speeds are zero, so `speedLine` takes 0.2 as its second argument and not 1.2.
 */
const turn = [0, 0, 0, 0.05, 0, 0]
const axis = { ...moveOrder('speedExtJoint', 0.2), axis: 'rail' }

beforeEach(() => {
  // Emptied in place: the mocked carrier keeps pushing into this same array.
  said.length = 0
  robot.calls = []
  noteHeard()
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
  dispatch('ipConnect/selectRobotArmIndex', 0)
})

// A paused `moveJoint` loses the argument at index 3, so `[joints, 1.5, 0.2, 0, 0]` becomes
// `[joints, 1.5, 0.2, 0]`. `speedLine` has three arguments and loses none. Commands without
// `whilePaused` keep their name and all arguments.
test.each<[string, RuntimeState, MoveOrder, unknown[]]>([
  [
    '1.42.0.0',
    'Stopped',
    moveOrder('moveJoint', joints),
    [8, 'moveJoint', [joints, 1.5, 0.2, 0, 0]],
  ],
  [
    '1.42.0.0',
    'Paused',
    moveOrder('moveJoint', joints),
    [8, 'resumeMoveJoint', [joints, 1.5, 0.2, 0]],
  ],
  ['1.7.0.0', 'Pausing', moveOrder('speedLine', turn), [5, 'resumeSpeedLine', [turn, 0.2, 100]]],
  ['1.42.0.0', 'Paused', axis, [17, 'speedExtJoint', [0.2, 1.5, 100]]],
  [
    '1.42.0.0',
    'Paused',
    moveOrder('moveLineWithAxisGroup', pose, 'rails', [1]),
    [8, 'moveLineWithAxisGroup', [pose, 1.2, 0.05, 0, 0, 'rails', [1]]],
  ],
])('backend %s, program %s: %j', (version, runState, order, wanted) => {
  dispatch('ipConnect/backendInterfaceVersion', version)
  dispatch('data/runStatusNow', runState)
  startMoving(order)
  expect(said).toEqual([wanted])
  stopMoving(order)
  expect(said).toHaveLength(2)
})

test('for an old backend the controller itself is told to move and to stop', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.2.0.0')
  dispatch('data/runStatusNow', 'Stopped')
  startMoving(moveOrder('moveLine', pose))
  // `startMoving` hands back no promise of the controller's answer, so the call is polled for.
  await expect.poll(() => robot.calls).toHaveLength(1)
  stopMoving(moveOrder('moveLine', pose))
  dispatch('data/runStatusNow', 'Paused')
  stopMoving(moveOrder('moveJoint', joints))
  await expect.poll(() => robot.calls).toHaveLength(3)
  expect(robot.calls).toEqual([
    'getMotionControl().moveLine([0.4,0,0.3,3,0,0],1.2,0.05,0,0)',
    'getMotionControl().stopLine(10,10)',
    'getMotionControl().resumeStopJoint(20)',
  ])
  // The stops go by the backend as well.
  expect(said).toEqual([
    [2, 1, undefined],
    [2, 2, undefined],
  ])
})

// An empty list and a NaN both fail `isWhole`. `startMoving` tells the operator and throws,
// whereas `moveNow` just returns the code.
test('a target that was told in part moves nothing, and is told', async () => {
  for (const target of [[], joints.with(2, NaN)]) {
    const order = moveOrder('moveJoint', target)
    expect(() => startMoving(order)).toThrow(Handled)
    expect(await moveNow(order)).toBe(-5)
  }
  expect([said, robot.calls]).toEqual([[], []])
  expect(dialogs.value).toHaveLength(1)
  // The next test expects no dialog at first.
  closeNotices()
})

test('what an old backend can not tell is told: that a held move was refused', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.2.0.0')
  dispatch('data/runStatusNow', 'Stopped')
  robot.answer.speedJoint = -27
  // Not held comes first, since a dialog from the held case would still be open and spoil the
  // count of 0.
  for (const isHeld of [false, true]) {
    dispatch('data/buttonIsPress', isHeld)
    startMoving(moveOrder('speedJoint', joints))
    await new Promise((done) => setTimeout(done))
    expect(dialogs.value).toHaveLength(Number(isHeld))
  }
})
