/*
 * Runs the real mode switching against a fake robot and backend, with navigation, the safety
 * review and toasts mocked. The setup gives a plain start: both links up, nothing unsaved, all
 * mode flags off, a password set and a robot that accepts orders. Each test changes a part of
 * that, answers the dialogs that come up, and then compares the robot orders, the store flags and
 * what was recorded.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { dispatch, state } from '@/store'
import { goTo } from '../navigation/go'
import { applySafety } from '../safety/apply'
import { toast } from '@/kit/toast'
import { chooseOperatingMode, toManual } from './switch-mode'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('../navigation/go', () => ({
  goTo: vi.fn(),
  // Pretends that the Move screen is open. A switch to Link has to leave it, while a switch to
  // Auto leaves just Installation and Program.
  isAt: (...screens: string[]) => screens.includes('Move'),
}))
vi.mock('../safety/apply', () => ({ applySafety: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const backend = fakeBackend()
const PASSWORD = 'GET /api/settings/password/findOne'
const SAVE = 'POST /api/program-v2/save'
const RECORD = 'POST /api/settings/preferences/set-operation-model'

/** What the operator reads, and answers. */
async function answer(text: string, button?: unknown) {
  // The dialog opens after several awaits, so its text is polled for. Comparing the serialised
  // props finds the text in whichever of them holds it.
  await expect.poll(() => JSON.stringify(dialogs.value.at(-1)?.props)).toContain(text)
  dialogs.value.at(-1)!.answer(button)
}
/**
 * Keeps the orders that set something and cuts off "getRobotManage().", which is 17 characters
 * long.
 */
const orders = () => robot.calls.filter((call) => /\.set/.test(call)).map((call) => call.slice(17))

beforeEach(() => {
  for (const link of ['backendWsRes', 'controlWsRes'] as const) dispatch(`ipConnect/${link}`, true)
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('newProgramTree/isConsistent', true)
  dispatch('newProgramTree/saveProgramStatus', true)
  dispatch('data/installationSafetyIsChange', false)
  for (const flag of ['isAuto', 'isLinkMode', 'isLocalMode'] as const)
    dispatch(`data/${flag}`, false)
  // Code 0 means accepted, and the reported mode already fits a switch to Auto. A test in which
  // the arm does not follow has to override it.
  robot.answer = { setOperationalMode: 0, setLinkModeEnable: 0, getOperationalMode: 'Automatic' }
  robot.calls = []
  // Saving has no answer here, so it fails until a test provides one.
  backend.answer = { [PASSWORD]: { hasPwd: 1 }, [RECORD]: true }
  backend.asked = []
  vi.clearAllMocks()
})

test.each([
  ['an edited', 'isConsistent'],
  ['a new', 'saveProgramStatus'],
] as const)('%s program is saved before the mode changes, or the mode stays', async (_, flag) => {
  dispatch(`newProgramTree/${flag}`, false)
  let choice = chooseOperatingMode('Auto')
  await answer('not saved', 'no')
  await choice
  choice = chooseOperatingMode('Auto')
  await answer('not saved', 'yes')
  await choice
  // One save request after two tries: "no" asked the backend nothing, "yes" tried to save, and the
  // failure kept the robot from getting any order.
  expect([backend.asked, robot.calls]).toEqual([[SAVE], []]) // it was refused

  backend.answer[SAVE] = { name: 'a', isConsistent: true }
  choice = chooseOperatingMode('Auto')
  await answer('not saved', 'yes')
  await choice
  expect([orders(), state.data.isAuto]).toEqual([['setOperationalMode("Automatic")'], true])
  expect(backend.given[RECORD]).toEqual({ operationalMode: 1, linkMode: false })
})

test('edited safety settings are reviewed first: the mode changes when they are saved', async () => {
  dispatch('data/installationSafetyIsChange', true)
  for (const isApplied of [false, true]) {
    // In the second round this proves that the rejected review of the first one sent nothing to
    // the robot.
    expect(robot.calls).toEqual([])
    vi.mocked(applySafety).mockResolvedValueOnce(isApplied)
    const choice = chooseOperatingMode('Link')
    await answer('not saved', 'yes')
    await choice
  }
  expect(goTo).toHaveBeenCalledWith('Dashboard') // no linked arm is moved here
  expect([orders(), state.data.isLinkMode]).toEqual([['setLinkModeEnable(true)'], true])
})

test.each([
  ['Auto', { hasPwd: 0 }, {}, 'No passwd for operational mode switch'],
  ['Auto', { hasPwd: 1 }, { setOperationalMode: -1 }, 'the operational mode safety input'],
  ['Auto', { hasPwd: 1 }, { setOperationalMode: -2 }, 'the 3-position switch safety input'],
  ['Auto', { hasPwd: 1 }, {}, 'Failed to switch operational mode'],
  ['Link', { hasPwd: 1 }, { setLinkModeEnable: -1 }, 'MODE MANUAL/LINKAGE button'],
] as const)('%s with %j and %j stays as it is: %s', async (command, password, answers, reason) => {
  backend.answer[PASSWORD] = password
  // The arm reports Manual throughout, so the Auto rows fail whatever code came back. The code
  // only picks the text: -1 and -2 name what holds the mode, and 0 gives the general failure.
  Object.assign(robot.answer, { getOperationalMode: 'Manual' }, answers)
  const choice = chooseOperatingMode(command)
  await answer(reason)
  await choice
  expect([state.data.isAuto, state.data.isLinkMode]).toEqual([false, false])
  expect(backend.asked).not.toContain(RECORD)
})

test('a mode that an input holds is no obstacle if it is the wanted one', async () => {
  dispatch('data/isAuto', true)
  dispatch('data/isLinkMode', true)
  // The order is refused, yet the arm reports Automatic. setMode looks at the reported mode before
  // the code, so the switch succeeds and is recorded.
  robot.answer.setOperationalMode = -1
  await chooseOperatingMode('Auto')
  expect([state.data.isLinkMode, state.data.isAuto]).toEqual([false, true])
  expect(backend.given[RECORD]).toEqual({ operationalMode: 1, linkMode: false })
})

test.each([
  [-1, 'MODE MANUAL/LINKAGE button'],
  [4, 'Failed to switch operational mode'], // it ran out of time
])('an arm that stays linked is not shown as manual: code %i', async (code, reason) => {
  dispatch('data/isAuto', true)
  dispatch('data/isLinkMode', true)
  // The arm says that it is still linked, which contradicts the wanted state. toManual then gives
  // up before it orders Manual, and both flags stay as they were.
  Object.assign(robot.answer, { setLinkModeEnable: code, isLinkModeEnabled: true })
  const change = toManual()
  await answer('Change Operational Mode', true)
  await answer(reason)
  expect([await change, state.data.isLinkMode, state.data.isAuto]).toEqual([undefined, true, true])
})

test('where no password is set, a linked arm is handed over without one', async () => {
  for (const flag of ['isAuto', 'isLinkMode', 'isLocalMode'] as const)
    dispatch(`data/${flag}`, true)
  // The result describes the mode that was left, so isLinkMode is true here although the store
  // says false afterwards.
  expect(await toManual()).toMatchObject({ isLinkMode: true, isLocalMode: true })
  expect([orders(), state.data.isLinkMode]).toEqual([['setLinkModeEnable(false)'], false])
})

test('a controller that does not answer is told', async () => {
  robot.answer.setOperationalMode = new Error('no answer')
  await chooseOperatingMode('Auto')
  expect(toast).toHaveBeenCalledOnce()
})

test('only the password leads back to manual mode', async () => {
  dispatch('data/isAuto', true)
  robot.answer.getOperationalMode = 'Manual'
  let change = toManual()
  // No value is passed, so the password question ends without success and no robot call may
  // follow.
  await answer('Change Operational Mode')
  expect([await change, robot.calls, state.data.isAuto]).toEqual([undefined, [], true])

  change = toManual()
  await answer('Change Operational Mode', true)
  expect(await change).toEqual({ isAuto: true, isLinkMode: false, isLocalMode: false })
  // The link is switched off first, even though this arm was not linked.
  expect(orders()).toEqual(['setLinkModeEnable(false)', 'setOperationalMode("Manual")'])
  expect([state.data.isAuto, backend.given[RECORD]]).toEqual([false, { operationalMode: 2 }])
})
