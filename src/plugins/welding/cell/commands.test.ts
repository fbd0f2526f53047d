/*
 * Drives commandTaker with button presses and checks the order of its effects and its answers to
 * the cell. The mocks push a word to done for each effect, after() moves the fake clock and
 * returns the new words, and answered() reads the code last sent to the box. The queue, the expiry
 * of presses and the calling off of starts are the real code. Before each test the state, the
 * mocks and the taker are set up again, so no queued turn or waiting start passes from one test to
 * the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import type { RobotArmEntry } from '@/shared/robot/machine'
import type { WeldingIoCommand } from '@/shared/wire/welding-cell'
import { isComplete } from '@/shell/run/may-run'
import { isRunBeginning, stop } from '@/shell/run/run-control'
import { dispatch } from '@/store'
import { on } from '@/store/bus'
import { programming } from '../job/current'
import { addNode } from '../job/nodes'
import { confirmSeam } from '../job/programming'
import type { SeamNodeKind } from '../seams/kinds'
import { commandTaker } from './commands'

// When each command is carried out, and what the cell is told. The job itself is left out.

const done = vi.hoisted((): string[] => [])
/**
 * Hoisted because the mock factories run before ordinary constants exist. push returns the new
 * length, so the double negation makes each such effect resolve to true, which callers read as
 * success.
 */
const does = vi.hoisted(() => (what: string) => async () => !!done.push(what))

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/shell/navigation/go', () => ({ isAt: () => true }))
vi.mock('@/shell/run/run-control', async (real) => ({
  ...(await real<object>()),
  isRunBeginning: vi.fn(),
}))
// Only isComplete is replaced; mayCommand stays real and must agree before a start is let through.
vi.mock('@/shell/run/may-run', async (real) => ({
  ...(await real<object>()),
  isComplete: vi.fn(),
}))
vi.mock('@/kit/ask', () => ({ tell: does('told') }))
vi.mock('@/shell/navigation/move', () => ({}))
vi.mock('@/program/document/held', () => ({ holdDocument: async () => {} }))
vi.mock('../job/current', () => ({ programming: shallowRef(), clearSeams: does('clear') }))
vi.mock('../job/job', () => ({ openedJob: {}, isWelderOn: {}, switchWelder: does('switch') }))
vi.mock('../job/nodes', async (real) => ({
  ...(await real<object>()),
  addNode: vi.fn(),
  // Beginning a job takes 100 ms here, long enough for further presses to arrive and have to wait
  // their turn.
  async beginJobWith(kind: SeamNodeKind, at: object) {
    await new Promise((named) => setTimeout(named, 100))
    programming.value = { seam: { nodes: [{}] } } as never
    done.push('new')
    return (await addNode(kind, at as never)) === 'added'
  },
}))
vi.mock('../job/programming', () => ({
  cancelProgramming: () => (programming.value = undefined),
  confirmSeam: vi.fn(),
}))

const ANSWER = 'POST /api/welding/reference-point/set-error-code'
const backend = fakeBackend()
for (const link of ['cacheConnect', 'backendWsRes', 'controlWsRes'] as const)
  dispatch(`ipConnect/${link}`, true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/finishOperaMode', true)
dispatch('data/robotStatusNow', 'Running')
on('runProgram', () => done.push('run'))
// Logs the word and also calls the real stop, so a press at the cell calls off a waiting start
// just as the screen does. Calling stop directly leaves no word.
on('stopProgram', () => {
  done.push('stop')
  stop()
})

let link: AbortController
let take: ReturnType<typeof commandTaker>
const press = (...types: WeldingIoCommand['type'][]) =>
  types.forEach((type) => take({ type, uuid: 'u', timestamp: 1 }))
/**
 * splice empties the log, so each call returns just what has happened since the one before.
 */
const after = async (ms: number) => {
  await vi.advanceTimersByTimeAsync(ms)
  return done.splice(0).join(' ')
}
/**
 * Object() turns a missing answer into an empty object, so this is undefined as long as nothing
 * was sent.
 */
const answered = () => Object(backend.given[ANSWER]).error_code

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  dispatch('ipConnect/backendIP', '127.0.19.9')
  dispatch('data/runStatusNow', 'Stopped')
  dispatch('data/isLinkMode', false)
  dispatch('data/isAuto', false)
  vi.mocked(isRunBeginning).mockReturnValue(false)
  vi.mocked(isComplete).mockResolvedValue(true)
  Object.assign(backend, { answer: { [ANSWER]: true }, given: {} })
  vi.mocked(addNode).mockImplementation(async (kind) => (done.push(kind), 'added'))
  vi.mocked(confirmSeam).mockImplementation(does('confirm'))
  programming.value = undefined
  link = new AbortController()
  take = commandTaker(link.signal)
})
afterEach(() => void vi.useRealTimers())

test('presses that come faster than a seam is begun teach one seam where each was made, and that runs a second after Confirm', async () => {
  const places = [1, 2].map((angle) => Array<number>(6).fill(angle))
  // The arm stands elsewhere at each press. Were the place read when the turn comes, both nodes
  // would get the empty joints set after the loop.
  for (const [at, type] of (['AirLine', 'Line'] as const).entries()) {
    robot.answer.getJointPositions = places[at]
    press(type)
    await Promise.resolve() // it has left
  }
  robot.answer.getJointPositions = []
  press('StartProgram')
  expect(await after(100)).toBe('new avoid line confirm')
  const taught = vi.mocked(addNode).mock.calls.map(([, at]) => at)
  expect(taught).toMatchObject(places.map((joints) => ({ joints })))
  press('Line') // too late: it would clear the job
  // The seam is confirmed at 100 ms and the run is due 1000 ms later: nothing after 999, then the
  // run with the last one.
  expect(await after(999)).toBe('')
  expect(await after(1)).toBe('run')
  expect(answered()).toBe(-1)
})

test.each([
  ['Stop at the cell', () => press('StopProgram'), 'stop'],
  ['Stop on the screen', stop, ''],
  ['Reset', () => press('ResetProgram'), 'clear'],
  ['a lost link', () => link.abort(), ''],
])('%s calls that start off', async (_what, interrupt, follows) => {
  // The job has begun after 100 ms and the run is due at 1100, so the interruption at 600 falls
  // into the pause.
  press('Line', 'StartProgram')
  await after(600)
  interrupt()
  expect(await after(5000)).toBe(follows)
})

// Teaching ends after 100 + 5000 ms, past the 5000 for which a press is expected. The start is
// then answered with -1, and the switch is dropped without an answer.
test('what a slow box has held up for too long is not done any more', async () => {
  const slowly = () => new Promise<void>((done) => setTimeout(done, 5000))
  vi.mocked(addNode).mockImplementation(() => slowly().then(() => 'added'))
  press('Line', 'StartProgram', 'ArcSwitch')
  expect(await after(9000)).toBe('new')
  expect(answered()).toBe(-1)
})

test.each(['Running', 'Pausing', 'Paused'] as const)(
  'while the program is %s nothing is taught or started, and an edit first ends it',
  async (status) => {
    dispatch('data/runStatusNow', status)
    // The -1 comes from Line, as a start during a run ends without an answer. ArcSwitch asks for
    // the stop and then waits for the status to change before it switches.
    press('Line', 'StartProgram', 'ArcSwitch')
    expect(await after(500)).toBe('stop')
    expect(answered()).toBe(-1)
    dispatch('data/runStatusNow', 'Stopped')
    expect(await after(500)).toBe('switch')
  },
)

// The status still says Stopped, so isRunBeginning alone protects the job. Reset has no running
// program to wait for and clears right after its stop.
test('a run that is not reported yet keeps its job, and Reset stops it', async () => {
  vi.mocked(isRunBeginning).mockReturnValue(true)
  press('Line', 'StartProgram', 'ResetProgram')
  expect(await after(500)).toBe('stop clear')
  expect(answered()).toBe(-1)
})

test('automatic mode lets the cell start but not teach, and link mode not even start', async () => {
  press('Line')
  await after(100)
  dispatch('data/isAuto', true)
  press('Line')
  expect([await after(100), answered()]).toEqual(['told', -1])
  // Without an open seam the start needs no confirmation and no pause, so the run comes within the
  // 100 ms.
  programming.value = undefined
  press('StartProgram')
  expect(await after(100)).toBe('run')
  dispatch('data/isLinkMode', true)
  press('StartProgram', 'StopProgram')
  expect(await after(100)).toBe('stop')
  press('StartProgram')
  expect([await after(100), answered()]).toEqual(['', -1]) // no notice for each press
})

test('what Play refuses as incomplete is not started by the cell either', async () => {
  vi.mocked(isComplete).mockResolvedValue(false)
  press('StartProgram')
  expect([await after(100), answered()]).toEqual(['', -1])
})

test('a node that could not be taught and a seam that fails its check are answered with -1', async () => {
  vi.mocked(addNode).mockResolvedValue('failed')
  // The mocked job exists although its node failed, so the later start finds a seam with a node
  // and gets as far as confirmSeam.
  press('Arc')
  await after(100)
  expect(backend.given[ANSWER]).toEqual({ type: 'Arc', uuid: 'u', timestamp: 1, error_code: -1 })

  vi.mocked(confirmSeam).mockResolvedValue(false)
  press('StartProgram')
  expect(await after(5000)).toBe('')
  expect(backend.given[ANSWER]).toMatchObject({ type: 'StartProgram', error_code: -1 })
})
