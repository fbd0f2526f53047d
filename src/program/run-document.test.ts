/*
 * Tests where a document's run begins, and when it gives or withholds the order to start, against
 * a fake backend and a fake robot. A test opens a small document, sets the replies in
 * `backend.answer` by route, and then reads `backend.asked` for the requests and `robot.calls` for
 * what the controller was given. These fakes are shared, so `beforeEach` sets them back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import '@test/helpers/kinds'
import { toast } from '@/kit/toast'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { Handled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { documentRun } from './run-document'
import { documentSession } from './session-document'
import { settled } from './turns'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

// Vitest lifts this above the imports. `reached` is read only when `reachAt` is called, so its
// later declaration does no harm, and a test can change it.
vi.mock('./reach', () => ({ reachAt: async () => ({ joints: reached }) }))

let reached: number[]
const backend = fakeBackend()
const GENERATE = 'POST /api/program/generate'
const SAVE = 'POST /api/file/save'
const FIRST = 'POST /api/program/first-waypoint'
const READY = 'GET /api/program/waypoint/Ready'

const node = (labelName: string, id: string, config: object, children: object[] = []) =>
  ({ title: labelName, labelName, id, hasDefined: true, config, children }) as ProgramNode
const waypoint = (name: string) =>
  node('Waypoint', name, { String_type: 'POSITION', Waypoint_waypoint: name })
/**
 * Lines are counted through the whole outline: Program is 1, Ready 2, SubProgram 3 and Halt 4.
 */
const open = (String_startWaypoint: string) =>
  dispatch('data/cacheNodes', [
    node('Program', 'main', { String_startWaypoint }, [waypoint('Ready')]),
    node('SubProgram', 'sub', {}, [node('Halt', 'halt', {})]),
  ])

/**
 * The run doesn't wait for its save. Without `settled` that could still be under way when a test
 * looks at the store, or when the next one starts.
 */
async function run(mayStart = async () => true) {
  await documentRun.run(async (order) => void ((await mayStart()) && (await order())))
  await settled() // the save
}

beforeEach(() => {
  reached = [1, 2]
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.30.0.0')
  dispatch('data/isPlayFromSelection', false)
  robot.answer = { forwardKinematics: [[0.1, 0.2, 0.3, 0, 0, 0], 0] }
  robot.calls = []
  backend.asked = []
  backend.answer = { [READY]: { pose: [1], position: [1, 2], moveType: 2 }, [FIRST]: null }
})

test.each([
  ['#IGNORE', undefined, []],
  ['2:Ready', [1, 2], [READY]],
  ['7:Ready', [1, 2], [READY]],
  ['8:Gone', undefined, [FIRST]],
  ['Auto', undefined, [FIRST]],
])('from "%s" the program starts at %j', async (start, joints, asked) => {
  open(start)
  const point = await documentRun.startPoint()
  expect(point?.targetJointPositions).toEqual(joints)
  expect(backend.asked).toEqual(asked)
})

// The backend would answer for Ready, so following the wish in spite of `disabled` would give the
// joints [1, 2].
test('the arm is not sent to a start that is suppressed', async () => {
  const left = { ...waypoint('Ready'), disabled: true }
  dispatch('data/cacheNodes', [
    node('Program', 'main', { String_startWaypoint: '2:Ready' }, [left]),
  ])
  expect(await documentRun.startPoint()).toBeUndefined()
})

// The permission turns false once the script has been requested, so this fails if `letRun` is
// asked before that.
test('what is forbidden once the script has come is not started', async () => {
  open('#IGNORE')
  backend.answer = { [GENERATE]: 'sleep(1)' }
  await run(async () => !backend.asked.includes(GENERATE))
  expect(robot.calls).toEqual([])
})

// The first two cases end in `refuse`, the third in `pointAt`. The id "Ready" matters: by it the
// backend's node is found in the outline, and so goes through `reachAt`.
test.each([
  ['is out of reach', () => (reached = [])],
  ['the box lacks', () => (backend.answer[READY] = null)],
  ['has no pose now', () => (robot.answer.forwardKinematics = new Error('no answer'))],
])('a start that %s keeps the program from running, and the operator knows', async (_, lose) => {
  open('Auto')
  backend.answer[FIRST] = { ...waypoint('Ready'), id: 'Ready' }
  lose()
  vi.mocked(toast).mockClear()
  await expect(documentRun.startPoint()).rejects.toThrow(Handled)
  expect(toast).toHaveBeenCalledOnce()
})

// The first request changes the identity of the nodes while it is answered, so the run generates a
// second time. "sleep(1)" twice is the same program and starts; "sleep(2)" differs and calls the
// run off.
test.each([
  ['a picture', 'sleep(1)', ['sendScriptStrByWs("sleep(1)")']],
  ['an edit', 'sleep(2)', []],
])('%s that comes while the run is prepared', async (_, next, calls) => {
  open('#IGNORE')
  const scripts = ['sleep(1)', next]
  Object.defineProperty(backend.answer, GENERATE, {
    get() {
      if (scripts.length > 1) dispatch('data/cacheNodes', [...state.data.cacheNodes])
      return scripts.shift()
    },
  })
  await run()
  expect(robot.calls).toEqual(calls)
})

// The edit is made inside `letRun`, after the loop that compares scripts, so only the check within
// the order can notice it.
test('an edit that comes with the last word still calls the run off', async () => {
  open('#IGNORE')
  backend.answer = { [GENERATE]: 'sleep(1)' }
  await run(async () => (open('Auto'), true))
  expect(robot.calls).toEqual([])
})

// The first run has no answer for the save, which therefore fails, though the script has been
// started.
test('a program that runs is saved, and stays unsaved when that fails; a new one is still without a name', async () => {
  open('#IGNORE')
  dispatch('data/isTempProgram', true)
  backend.answer = { [GENERATE]: 'sleep(1)' }
  await run()
  expect(robot.calls).toEqual(['sendScriptStrByWs("sleep(1)")'])
  expect(state.data.isTempProgram).toBe(true)

  backend.answer[SAVE] = { relativePathFileName: 'a.pro' }
  await run()
  expect([state.data.isTempProgram, documentSession.hasFile]).toEqual([false, false])
})

test.each([
  ['halt', '4'],
  ['sub', undefined],
])('from the selected node "%s" it runs from line %s on', async (id, lineNo) => {
  open('#IGNORE')
  backend.answer = { [GENERATE]: '' }
  dispatch('data/isPlayFromSelection', true)
  dispatch('data/cacheCurrentNode', { id })
  await run()
  expect((backend.given[GENERATE] as { lineNo?: string }).lineNo).toBe(lineNo)
})
