/*
 * Checks how the operating mode of a control box is settled after connecting, and what follows
 * when it changes. The tests set flags in the store, let the watchers of the service run against a
 * fake robot and a fake backend, and compare the resulting flags with the orders sent. The service
 * is started once, so its watchers live through all the tests; the state in the store is therefore
 * reset before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { untilEndOf } from '@/kit/owner'
import { beginConnection } from '@/link/connection/connection'
import { OperationalMode } from '@/shared/robot/constants'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { leaveScreens } from '../mode/switch-mode'
import { hasSpeedInAutomatic } from '../run/speed'
import { serveOperatingMode } from './operating-mode'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
// Mode switches are recorded in the same list as the robot's calls, so that the order between both
// can be compared.
vi.mock('../mode/switch-mode', () => ({
  leaveScreens: vi.fn(),
  setLinkMode: async (isOn: boolean) => void robot.calls.push(`link ${isOn}`),
  setMode: async (mode: string) => robot.calls.push(`verified ${mode}`),
}))

const backend = fakeBackend()
serveOperatingMode()

const { Automatic, Manual } = OperationalMode
/**
 * Drops plain reads, such as a call ending in ".getOperationalMode()", and cuts the path before
 * the last dot from the rest. "link true" has no dot and stays whole.
 */
const orders = () =>
  robot.calls
    .filter((call) => !/\.(get|is)\w+\(\)$/.test(call))
    .map((call) => call.replace(/.*\./, ''))

beforeEach(async () => {
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  for (const key of ['isAuto', 'isLinkMode', 'isLocalMode', 'finishOperaMode'] as const)
    dispatch(`data/${key}`, false)
  // No input holds the mode; -1 stands for none here, while the tests use inputs from 2 up.
  dispatch('data/ioOperationalMode', { value: false, ioNum: -1 })
  // The watchers must react to the reset before the records are emptied, or their calls would
  // count for the next test.
  await nextTick()
  vi.clearAllMocks()
  robot.calls = []
})

/**
 * What the box reports before the mode is settled: whether it has a password, the mode it stored,
 * whether an input holds the mode, and what the robot says of itself.
 */
interface Situation {
  hasPwd: 0 | 1
  stored?: { operationalMode: OperationalMode; linkMode: 0 | 1 }
  isHeld?: boolean
  mode: 'Manual' | 'Automatic' | 'Disabled'
  isLinked?: boolean
}

// The fake robot gives the same answers after an order as before it, and the flags follow those
// answers. So in the second case Manual is ordered, yet isAuto ends true because the robot still
// reports Automatic. In the fourth, link mode holds already and no order may go out at all.
test.each<[Situation, string[], [isAuto: boolean, isLink: boolean, isLocal: boolean]]>([
  [{ hasPwd: 0, mode: 'Disabled' }, ['setOperationalMode("Disabled")'], [true, false, true]],
  [
    { hasPwd: 1, stored: { operationalMode: Manual, linkMode: 0 }, mode: 'Automatic' },
    ['setOperationalMode("Manual")'],
    [true, false, false],
  ],
  [
    { hasPwd: 1, stored: { operationalMode: Automatic, linkMode: 1 }, mode: 'Manual' },
    ['setOperationalMode("Automatic")', 'link true'],
    [false, false, false],
  ],
  // An order without an answer is called off, and would end what holds already.
  [
    {
      hasPwd: 1,
      stored: { operationalMode: Manual, linkMode: 1 },
      mode: 'Automatic',
      isLinked: true,
    },
    [],
    [true, true, false],
  ],
  [{ hasPwd: 1, isHeld: true, mode: 'Automatic' }, [], [true, false, false]],
  [{ hasPwd: 1, isHeld: true, mode: 'Disabled' }, ['verified Manual'], [false, false, false]],
])('%j', async ({ hasPwd, stored, isHeld = false, mode, isLinked = false }, wanted, flags) => {
  robot.answer = { getOperationalMode: mode, isLinkModeEnabled: isLinked, setOperationalMode: 0 }
  backend.answer = {
    'GET /api/settings/password/findOne': { hasPwd },
    'GET /api/settings/preferences/get-operation-model': stored,
    'POST /api/settings/preferences/set-operation-model': true,
    'GET /api/settings/preferences/run-screen': true,
  }
  // Writing this object, even with the value false, is what sets the settling going.
  dispatch('data/ioOperationalMode', { value: isHeld, ioNum: 2 })
  // The flags are compared once this one is true, since before that they may still be those of the
  // reset.
  await expect.poll(() => state.data.finishOperaMode).toBe(true)
  const { isAuto, isLinkMode, isLocalMode } = state.data
  expect([isAuto, isLinkMode, isLocalMode]).toEqual(flags)
  expect(orders()).toEqual(wanted)
})

test('the mode is settled anew only for another input, or while it is unknown', async () => {
  const tell = async (ioNum: number) => {
    // Emptied before the dispatch, so that a single call, even a read, shows that the mode was
    // settled anew.
    robot.calls = []
    dispatch('data/ioOperationalMode', { value: true, ioNum })
    await new Promise((done) => setTimeout(done, 20))
    return robot.calls.length > 0
  }
  robot.answer = { getOperationalMode: 'Manual', isLinkModeEnabled: false }
  // Input 2 told a second time asks nothing of the robot; input 3 does.
  expect([await tell(2), await tell(2), await tell(3)]).toEqual([true, false, true])
  dispatch('data/finishOperaMode', false) // the controller was lost
  expect(await tell(3)).toBe(true)
  robot.answer.getOperationalMode = null // not told, which isn't Manual
  await tell(4)
  // Without an answer from the robot the mode must stay unknown, rather than pass for Manual.
  expect(state.data.finishOperaMode).toBe(false)
})

test('an input that changes the mode saves the document; the first mode of a box is no change', async () => {
  const SAVE = 'POST /api/file/save'
  // A new connection makes the next mode the first one of its box, which must not count as a
  // change.
  beginConnection({ ip: '127.0.19.9' } as ControllerInfo, 0)
  dispatch('ipConnect/backendInterfaceVersion', '1.10.0.0')
  dispatch('data/isTempProgram', true) // of the box before
  robot.answer = { getOperationalMode: 'Automatic', isLinkModeEnabled: false }
  backend.answer = { 'GET /api/settings/preferences/run-screen': true }
  dispatch('data/ioOperationalMode', { value: true, ioNum: 2 })
  await expect.poll(() => state.data.isAuto).toBe(true)
  // Leaves time for a save that should not come; checking at once would pass even if one were on
  // its way.
  await new Promise((done) => setTimeout(done, 50))
  expect(backend.asked).not.toContain(SAVE)

  // The mode of this box is known by now, so the same kind of change has to save.
  dispatch('data/isAuto', false)
  await expect.poll(() => backend.asked).toContain(SAVE)
  // The store is shared, and the reset before each test does not cover this flag.
  dispatch('data/isTempProgram', false)
})

test('screens that a mode forbids are left, and at the home screen files can no longer be changed', async () => {
  const editing = untilEndOf('editing')
  dispatch('data/isAuto', true)
  await nextTick()
  expect(leaveScreens).toHaveBeenLastCalledWith('Installation', 'Program')
  // Automatic mode alone leaves the screens but keeps the editing going; link mode on top of it
  // ends that too.
  expect(editing.aborted).toBe(false)
  dispatch('data/isLinkMode', true)
  await nextTick()
  expect(leaveScreens).toHaveBeenLastCalledWith('Installation', 'Program', 'Move')
  expect(editing.aborted).toBe(true)
})

test('each control box says whether automatic mode locks the speed', async () => {
  for (const isFree of [false, true]) {
    // The flag has to fall and rise again within each round, so that the watcher sees the new box
    // as settled.
    dispatch('data/finishOperaMode', false)
    await nextTick()
    beginConnection({ ip: '127.0.19.9' } as ControllerInfo, 0)
    backend.answer = { 'GET /api/settings/preferences/run-screen': isFree }
    dispatch('data/isAuto', true)
    dispatch('data/finishOperaMode', true)
    await expect.poll(() => hasSpeedInAutomatic.value).toBe(isFree)
  }
})

test('an answer of a box that was left changes nothing', async () => {
  const { endConnection } = await import('@/link/connection/connection')
  // Starts settling the mode, and the connection ends before an answer can arrive.
  emit('updateOperationalPolicy')
  endConnection()
  await new Promise((done) => setTimeout(done, 50))
  // Reads may have gone out, as the filter hides them; what counts is that no order followed and
  // the mode stayed unsettled.
  expect([state.data.finishOperaMode, orders()]).toEqual([false, []])
})
