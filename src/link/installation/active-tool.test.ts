/*
 * Drives `followActiveTool` against a faked robot that keeps the last offset it took and a faked
 * backend that lists the TCPs. The follower is started once, so the tests share its state: before
 * each one the program is stopped, the link restored, the default chosen and its zero offset
 * awaited. A test that guards a tool must release it again, since `activateTcp` does nothing while
 * a guard is set.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import type { RuntimeState } from '@/shared/robot/constants'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Pose } from '@/shared/wire/robot'
import { dispatch } from '@/store'
import {
  activateTcp,
  followActiveTool,
  guardTool,
  isToolTaken,
  toolOfProgram,
  toolRefusal,
} from './active-tool'
import { tcps } from './lists'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const long = (z: number): Pose => [0, 0, z, 0, 0, 0]
const flange = { id: '1', name: 'TCP', offset: NO_OFFSET, isDefault: true }
const gripper = { id: '2', name: 'Gripper', offset: long(0.1), isDefault: false }

const LIST = 'GET /api/installation/general/tcp/all'
const backend = fakeBackend()
backend.answer = { [LIST]: [flange, gripper] }

/** The controller takes what it is given, unless it refuses with a code. */
let code = 0
robot.answer = {
  // The getter runs when the answer is looked up, so the call must be recorded by then. From
  // setTcpOffset([0,0,0.1,0,0,0]) it takes the part in parentheses, which `getTcpOffset` answers
  // from then on.
  get setTcpOffset() {
    const [, given] = /setTcpOffset\((.*)\)/.exec(robot.calls.at(-1)!)!
    if (!code) robot.answer.getTcpOffset = JSON.parse(given)
    return code
  },
  getTcpOffset: long(0.5),
}
const orders = () => robot.calls.filter((call) => call.includes('setTcpOffset')).length
const isInForce = (tool: Pose) =>
  vi.waitFor(() => expect(robot.answer.getTcpOffset).toEqual(tool), { timeout: 3000 })
const run = (now: RuntimeState) => dispatch('data/runStatusNow', now)

dispatch('ipConnect/backendIP', '127.0.0.1')
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('ipConnect/backendWsRes', true)
followActiveTool()

beforeEach(async () => {
  run('Stopped')
  dispatch('ipConnect/controlWsRes', true)
  activateTcp()
  await isInForce(NO_OFFSET)
})

test('the active tool is in force, and a deleted one makes way for the default', async () => {
  activateTcp(gripper)
  await isInForce(long(0.1))
  // The id stays '2', so the renamed entry is still the chosen one and its new offset is handed
  // over.
  backend.answer[LIST] = [flange, { ...gripper, name: 'Claw', offset: long(0.2) }]
  void tcps.reload()
  await isInForce(long(0.2))
  backend.answer[LIST] = [flange]
  void tcps.reload()
  await isInForce(NO_OFFSET)
  backend.answer[LIST] = [flange, gripper]
  await tcps.reload()
})

test('a new connection begins with the default tool', async () => {
  activateTcp(gripper)
  await isInForce(long(0.1))
  dispatch('ipConnect/backendWsRes', false)
  dispatch('ipConnect/backendIP', '')
  // Lets the watcher see the empty address. Without this tick the same address would be back
  // before it ran, and nothing would count as a new connection.
  await nextTick()
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/backendWsRes', true)
  await isInForce(NO_OFFSET)
})

test.each<RuntimeState>(['Running', 'Paused'])(
  'a program that is %s keeps its tool until it has ended',
  async (state) => {
    const before = orders()
    run(state)
    robot.answer.getTcpOffset = long(0.3)
    const release = guardTool(() => long(0.1))
    // Longer than the 1000 ms between two looks, so a repeated look is covered as well.
    await new Promise((done) => setTimeout(done, 1200))
    expect([orders(), isToolTaken.value]).toEqual([before, false])
    expect(toolOfProgram()).toEqual(long(0.3))
    run('Stopped')
    await isInForce(long(0.1))
    expect(toolOfProgram()).toBe(undefined)
    release()
    await isInForce(NO_OFFSET)
  },
)

test('a program that an input starts over and over meets no order between two runs', async () => {
  run('Running')
  robot.answer.getTcpOffset = long(0.3)
  await nextTick()
  const before = orders()
  run('Stopped')
  // Shorter than the 500 ms that the follower waits after a run, so the next run cancels the
  // handover. The 600 ms below then reach past the moment at which it would have come.
  await new Promise((done) => setTimeout(done, 200))
  run('Running')
  await new Promise((done) => setTimeout(done, 600))
  expect(orders()).toBe(before)
})

test('a tool that was changed unseen, or while the link was lost, is put right', async () => {
  dispatch('ipConnect/controlWsRes', false)
  robot.answer.getTcpOffset = long(0.3)
  dispatch('ipConnect/controlWsRes', true)
  await isInForce(NO_OFFSET)

  // A guard without a tool of its own leaves the default wanted, and `activateTcp` is ignored
  // meanwhile. It also keeps the looks going after the tool is taken, which is how the change to
  // 0.3 gets noticed.
  const release = guardTool(() => undefined)
  activateTcp(gripper) // after an answer that came late
  await vi.waitFor(() => expect(isToolTaken.value).toBe(true))
  robot.answer.getTcpOffset = long(0.3) // by a program that had ended before anybody heard of it
  await isInForce(NO_OFFSET)
  release()
})

test('a refusal is told, and the tool offered again', async () => {
  code = -1
  const release = guardTool(() => long(0.1))
  await vi.waitFor(() => expect(toolRefusal()).not.toBe(''))
  expect(isToolTaken.value).toBe(false)
  code = 0
  await isInForce(long(0.1))
  // The robot has the offset before the follower says so: that waits another 200 ms after the
  // order.
  await vi.waitFor(() => expect([isToolTaken.value, toolRefusal()]).toEqual([true, '']))
  release()
})
