import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { robot } from '@test/helpers/fake-robot'
import { dialogs } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { dispatch } from '@/store'
import { putArmBack } from '@/link/connection/before-leaving'
import { noteHeard } from '@/link/sdk/heard'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import { emit } from '@/store/bus'
import { isRunBeginning, play, runCommandByName, serveRuns, stop } from './run-control'

const [run, startPoint] = vi.hoisted(() => [vi.fn(), vi.fn()])
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
vi.mock('@/program/session', () => ({ program: () => ({ run, startPoint }) }))
vi.mock('./may-run', () => ({ mayCommand: () => true, mayGo: async () => true }))
vi.mock('@/program/status', () => ({ reportStatus() {} }))
vi.mock('./drive-to', () => ({}))
vi.mock('@/link/sdk/heard', async (original) => ({
  ...(await original<typeof import('@/link/sdk/heard')>()),
  isJustHeard: () => true,
}))

serveRuns()
dispatch('data/runStatusNow', 'Stopped')
vi.useFakeTimers({ toFake: ['performance'] })
beforeEach(() => void vi.resetAllMocks())

type LetRun = (order: () => Promise<unknown>) => Promise<void>

/** Gives whether the order of a program that was long in preparation still goes out. */
async function prepareRun() {
  let letRun: LetRun | undefined
  let end = () => {}
  run.mockImplementation((given: LetRun) => {
    letRun = given
    return new Promise<void>((done) => (end = done))
  })
  emit('runProgram')
  await vi.waitUntil(() => letRun)
  return async () => {
    const order = vi.fn(async () => {})
    await letRun!(order).finally(end)
    return order.mock.calls.length > 0
  }
}

test('Stop calls off a run that is being prepared', async () => {
  const mayStart = await prepareRun()
  emit('stopProgram')
  expect(await mayStart()).toBe(false)
})

test('Stop calls off a run whose start point is still being looked for', async () => {
  startPoint.mockImplementation(async () => stop())
  await play()
  expect(run).not.toHaveBeenCalled()
})

test('a program that somebody else has started meanwhile is not begun anew', async () => {
  const mayStart = await prepareRun()
  dispatch('data/runStatusNow', 'Running')
  expect(await mayStart()).toBe(false)
  dispatch('data/runStatusNow', 'Stopped')
})

const aborts = () => robot.calls.filter((call) => call === 'getRuntimeMachine().abort()')

test('Stop reaches a run that the controller has not reported yet, also if it overtakes it', async () => {
  const mayStart = await prepareRun()
  expect(await mayStart()).toBe(true)
  emit('stopProgram')
  await expect.poll(aborts).toHaveLength(1)
  dispatch('data/runStatusNow', 'Running')
  await expect.poll(aborts).toHaveLength(2)
  dispatch('data/runStatusNow', 'Stopped')
})

describe('a start that is answered late', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    setInterval(noteHeard, 90)
    robot.calls.length = 0
  })
  const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  afterEach(async () => {
    await after(60_000) // nothing is left of the start
    vi.useFakeTimers({ toFake: ['performance'] })
  })

  /** Gives the answer, and what lets it fail. */
  async function start() {
    let answer = () => {}
    let fail: (why: Error) => void = () => {}
    const order = vi.fn(() => new Promise<void>((done, no) => ([answer, fail] = [done, no])))
    run.mockImplementation((letRun: LetRun) => letRun(order).catch(() => {}))
    emit('runProgram')
    await after(100)
    return { wasGiven: order.mock.calls.length > 0, answer, fail }
  }

  test('does not end the program that runs already', async () => {
    const { answer } = await start()
    dispatch('data/runStatusNow', 'Running')
    await after(10_000)
    expect([aborts(), vi.mocked(toast).mock.calls]).toEqual([[], []])
    answer()
    dispatch('data/runStatusNow', 'Stopped')
  })

  test('is called off; until it is answered no other begins, and the operator knows', async () => {
    const { answer } = await start()
    await after(19_000)
    expect(aborts()).toEqual([])
    await after(1500)
    expect([aborts().length, vi.mocked(toast).mock.calls.length, isRunBeginning()]).toEqual([
      1,
      1,
      false,
    ])
    expect((await start()).wasGiven).toBe(false)
    expect(toast).toHaveBeenCalledTimes(2)
    answer()
    await after(4000)
    const next = await start()
    expect(next.wasGiven).toBe(true)
    next.answer()
  })

  test.each([
    [new Handled('Refused'), true],
    [new Unanswered('Timeout'), false],
  ])(
    'and was stopped keeps the next one back only while it may still come: %s',
    async (why, isOver) => {
      const { fail } = await start()
      stop()
      fail(why)
      await after(4000)
      const next = await start()
      expect(next.wasGiven).toBe(isOver)
      next.answer()
      await after(60_000)
    },
  )

  test.each<[string, before: () => void, stops: number]>([
    ['one that goes on', () => {}, 2],
    ['one that was stopped before', stop, 3],
  ])(
    'is stopped once more when it is answered while the operator leaves: %s',
    async (_, before, stops) => {
      dispatch('ipConnect/controlWsRes', true)
      const { answer } = await start()
      before()
      const isPutBack = putArmBack()
      await after(2000)
      expect([aborts().length, dialogs.value.length]).toEqual([stops - 1, 1])
      answer()
      await after(0)
      expect([aborts().length, await isPutBack, dialogs.value]).toEqual([stops, true, []])
    },
  )

  test.each(['is late', 'got no answer'])(
    'keeps nobody from leaving, who hears that it may still come: it %s',
    async (outcome) => {
      dispatch('ipConnect/controlWsRes', true)
      const { answer, fail } = await start()
      stop()
      if (outcome === 'got no answer') fail(new Unanswered('Timeout'))
      const isPutBack = putArmBack()
      await after(3000)
      expect([await isPutBack, vi.mocked(toast).mock.calls.length]).toEqual([false, 1])
      answer()
    },
  )

  test('is called off when the operator leaves, and stops nothing at the next control box', async () => {
    dispatch('ipConnect/controlWsRes', true)
    dispatch('ipConnect/backendIP', '192.168.1.20')
    const { answer } = await start()
    void putArmBack()
    await after(0)
    expect([aborts().length, isRunBeginning()]).toEqual([1, false])
    dispatch('ipConnect/backendIP', '192.168.1.30')
    dispatch('data/runStatusNow', 'Running')
    await after(100)
    expect(aborts()).toHaveLength(1)
    dispatch('ipConnect/backendIP', '192.168.1.20')
    dispatch('data/runStatusNow', 'Stopped')
    await after(0)
    dispatch('data/runStatusNow', 'Running')
    await after(100)
    expect(aborts()).toHaveLength(2)
    dispatch('data/runStatusNow', 'Stopped')
    answer()
  })
})

test('an order without a name, which may have meant "Pause", lets no program go on that has just paused', async () => {
  dispatch('data/runStatusNow', 'Running')
  await nextTick()
  dispatch('data/runStatusNow', 'Paused')
  await nextTick()
  runCommandByName('')
  expect(isRunBeginning()).toBe(false)
  runCommandByName('Resume')
  expect(isRunBeginning()).toBe(true)
  stop()
})

test.each([
  ['resumeProgram', 'resume'],
  ['runStartUpScript', 'sendScriptStrByWs'],
] as const)('a refusal after %s is told', async (order, call) => {
  dispatch('data/runStatusNow', order === 'resumeProgram' ? 'Paused' : 'Stopped')
  robot.answer = { [call]: 1 }
  emit(order)
  await expect.poll(() => toast).toHaveBeenCalledOnce()
})
