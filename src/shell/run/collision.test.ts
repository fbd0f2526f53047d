/*
 * Plays through what follows a collision: the operator is asked, the arm is unlocked and driven
 * off with its collision detection at 0, then level and mode are put back. The real collision and
 * stop code runs against a fake robot that records its calls, while mode switching, the Move
 * screen and the storage are replaced. The watchers are started once and outlive the single test,
 * so a test acts by changing the store or the Move request and then waits. A release left in the
 * storage would carry over into the next test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { endAction } from '@/link/actions'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { dispatch, state } from '@/store'
import { changeOperationalMode, toManual } from '../mode/switch-mode'

/**
 * Hoisted so that the storage is stubbed before the imports run. The record itself is returned
 * because tests take a release as put back once it is empty.
 */
const stored = vi.hoisted(() => {
  const stored: Record<string, string | undefined> = {}
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => stored[name] ?? null,
    setItem: (name: string, value: string) => (stored[name] = value),
    removeItem: (name: string) => delete stored[name],
  })
  return stored
})
const move = { openRequest: shallowRef<MovePageRequest>() }
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('../navigation/go', () => ({ router: { currentRoute: { value: { name: 'Dashboard' } } } }))
vi.mock('../mode/switch-mode', () => ({
  changeOperationalMode: vi.fn(),
  tellFailure: vi.fn(),
  toManual: vi.fn(async () => {}),
}))
// `teach` resolves as soon as the request is set, so a release stays open until a test clears that
// request. The getter puts off reading `move`, as this mock is registered before that constant
// exists.
vi.mock('../navigation/move', () => ({
  get openRequest() {
    return move.openRequest
  },
  teach: async (_action: unknown, request: MovePageRequest) =>
    void (move.openRequest.value = request),
}))

/**
 * Loaded only here, when `move` has its value; static imports would come earlier.
 */
const { askAboutCollision, endRelease, serveCollisions } = await import('./collision')
const { serveStops } = await import('./may-run')
serveCollisions()
serveStops()

/** The controller's, with an answer to each order. */
let level: number
/**
 * The levels that were ordered, oldest first, failed orders included: a call ending in
 * `setCollisionLevel(3)` gives 3. Reading the level doesn't count.
 */
const levels = () =>
  robot.calls
    .filter((call) => call.includes('setCollisionLevel'))
    .map((call) => Number(/(\d+)\)$/.exec(call)![1]))

/**
 * The dialog is open before `askAboutCollision` first waits, so it can be answered at once. The
 * promise settles when the release has reached the Move screen, was given up or has failed.
 */
async function release(answer = 'manual') {
  const asked = askAboutCollision('[30014] Collision', 'now')
  dialogs.value[0].answer(answer)
  await asked
}
/**
 * Clearing the request wakes the watcher that ends the release. The record is removed last, after
 * level and mode, so waiting for that covers both.
 */
async function leaveMove() {
  move.openRequest.value = undefined
  await expect.poll(() => stored).toEqual({})
}

beforeEach(async () => {
  level = 3
  robot.answer = {
    // Reports the last level ordered, or 3 before any order. A constant 3 would look as if
    // somebody had set a new level, and `endRelease` would then send none.
    get getCollisionLevel() {
      return levels().at(-1) ?? level
    },
    setCollisionLevel: 0,
  }
  dispatch('data/isAuto', false)
  dispatch('data/isLocalMode', false)
  dispatch('data/finishOperaMode', true)
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/controlWsRes', true)
  // Lets the watchers react to the reset first, so that their calls are wiped below and not
  // counted in the test.
  await nextTick()
  vi.clearAllMocks()
  robot.calls = []
})

test('the arm is driven off undisturbed, and stops again when it touches something', async () => {
  await release()
  expect(robot.calls[0]).toContain('setUnlockProtectiveStop')
  expect([levels(), move.openRequest.value?.purpose]).toEqual([[0], 'collision'])
  await leaveMove()
  expect([levels(), vi.mocked(changeOperationalMode).mock.calls]).toEqual([[0, 3], []])
})

test('an arm that may not stop any more, as no answer came, is protected again', async () => {
  // The first order meets the error, later ones get 0 for success. An order without an answer may
  // still have arrived, so level 3 has to be remembered before the 0 is sent.
  const answers = [new Error('no answer')]
  Object.defineProperty(robot.answer, 'setCollisionLevel', { get: () => answers.pop() ?? 0 })
  await expect(release()).rejects.toThrow('no answer')
  expect([levels(), stored]).toEqual([[0, 3], {}])
})

test('a release that fails half-way is told, and the mode that was left for it comes back', async () => {
  dispatch('data/isAuto', true)
  vi.mocked(toManual).mockResolvedValueOnce({ isAuto: true, isLinkMode: false, isLocalMode: false })
  // As no level could be read, only the mode is on record, and putting back sends no level.
  robot.answer = { getCollisionLevel: new Error('no answer') }
  await expect(release()).rejects.toThrow('no answer')
  expect(vi.mocked(changeOperationalMode).mock.calls).toEqual([['Auto']])
  expect([vi.mocked(toast).mock.calls.length, levels(), stored]).toEqual([1, [], {}])
})

test('without the password nothing is released, neither then nor with the next change of mode', async () => {
  dispatch('data/isAuto', true)
  await release()
  dispatch('data/isAuto', false)
  await nextTick()
  expect(toManual).toHaveBeenCalledOnce()
  expect(robot.calls).toEqual([])
})

test('a release that was called off while the mode changed unlocks nothing, and the mode comes back', async () => {
  dispatch('data/isAuto', true)
  // The action ends while the mode changes. The mode has been left by then and is recorded before
  // the signal is checked, which is how 'Auto' comes back although nothing was unlocked.
  vi.mocked(toManual).mockImplementationOnce(async () => {
    endAction()
    return { isAuto: true, isLinkMode: false, isLocalMode: false }
  })
  await expect(release()).rejects.toThrow('called off')
  expect(vi.mocked(changeOperationalMode).mock.calls).toEqual([['Auto']])
  expect(robot.calls).toEqual([])
})

test('an arm that has no modes to choose from needs no password', async () => {
  dispatch('data/isAuto', true)
  dispatch('data/isLocalMode', true)
  await release()
  expect(toManual).not.toHaveBeenCalled()
  expect(levels()).toEqual([0])
  await leaveMove()
})

test('after a reload or a lost link all is put back, the mode too', async () => {
  dispatch('data/isAuto', true)
  // With both flags set Link wins over Auto, so 'Link' is the mode to return to.
  vi.mocked(toManual).mockResolvedValue({ isAuto: true, isLinkMode: true, isLocalMode: false })
  await release()
  dispatch('ipConnect/controlWsRes', false)
  await nextTick()
  robot.answer.setCollisionLevel = new Error('no link')
  move.openRequest.value = undefined // the page is new
  await nextTick()
  expect(await endRelease()).toBe(false)

  robot.answer.setCollisionLevel = 0
  // The failed order of 3 was recorded too, and the fake would report it as the present level.
  // Keeping only the order of 0 leaves a controller whose detection is still off.
  robot.calls = [robot.calls.find((call) => call.includes('setCollisionLevel(0)'))!]
  dispatch('ipConnect/controlWsRes', true)
  await expect.poll(() => stored).toEqual({})
  expect([levels(), vi.mocked(changeOperationalMode).mock.calls]).toEqual([[0, 3], [['Link']]])
})

test('no program runs while the arm would not stop', async () => {
  await release()
  // The Move request is still open here. Leaving it afterwards finds no record, so 3 isn't sent a
  // second time.
  expect([await endRelease(), levels()]).toEqual([true, [0, 3]])
  await leaveMove()
  expect(levels()).toEqual([0, 3])
})

test('the question goes with the stop: it may come before the stop, and outlasts a lost link', async () => {
  dispatch('data/safetyModeTypeNow', 'Normal')
  const asked = askAboutCollision('[30014] Collision', 'now')
  // The stop watcher skips 'Undefined', so the same stop before and after it counts as one. It
  // runs synchronously and therefore sees all three values.
  for (const mode of ['ProtectiveStop', 'Undefined', 'ProtectiveStop'] as const)
    dispatch('data/safetyModeTypeNow', mode)
  expect(dialogs.value).toHaveLength(1)
  dispatch('data/safetyModeTypeNow', 'Normal')
  await asked
  expect([dialogs.value, levels()]).toEqual([[], []])
})

test.each([
  ['ProtectiveStop', 1],
  ['Normal', 0],
] as const)('a page that was loaded anew asks again only in that stop: %s', async (mode, asked) => {
  // The watcher needs a change to act on: without this step and its tick, 'Normal' after 'Normal'
  // would wake nothing, and the stored collision would stay.
  dispatch('data/safetyModeTypeNow', 'Undefined')
  await nextTick()
  const address = state.ipConnect.backendIP
  dispatch('data/collision', { address, text: '[30014] Collision', time: 'now' })
  dispatch('data/safetyModeTypeNow', mode)
  await nextTick()
  expect(dialogs.value).toHaveLength(asked)
  dialogs.value[0]?.answer('later')
  await expect.poll(() => state.data.collision).toBeNull()
})
