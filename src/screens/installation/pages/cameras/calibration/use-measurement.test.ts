/*
 * Checks that an automatic measurement, which moves the arm, is stopped whenever the operator
 * loses sight or control of it, and that a stop that fails stays visible. A small component holds
 * the measurement inside KeepAlive, as the real screen does with its pages. Requests end in a fake
 * `fetch` that logs each path and answers from a table, while fake timers drive the status
 * polling. Tests change the table between steps and compare the log.
 */
import { h, KeepAlive, nextTick, shallowRef, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { passing } from '@/kit/toasts/passing'
import { putArmBack } from '@/link/connection/before-leaving'
import { cameraApi as api } from '@/shared/paths'
import { CalibrationStatus as Status, Mounting } from '@/shared/robot/cameras'
import { dispatch } from '@/store'
import { createApp } from '@test/helpers/no-page'
import { useMeasurement } from './use-measurement'

// The link counts as open and just heard, so only what a test does itself can end a run.
vi.mock('@/link/sdk/sdk', () => ({ isSdkClosed: () => false }))
vi.mock('@/link/sdk/heard', () => ({
  isJustHeard: () => true,
  heardAt: () => 0,
  whileHeard: (answer: unknown) => answer,
  noteHeard() {},
}))

/**
 * Used as `document`, so that a test can send it a visibility event.
 */
const tab = new EventTarget()
const isShown = shallowRef(true)
let app: App
let measurement: ReturnType<typeof useMeasurement>
let asked: string[]
/** By path. A promise keeps the page waiting, and an error is a broken connection. */
let answers: Record<string, unknown>

vi.stubGlobal('fetch', async (url: string) => {
  const path = new URL(url).pathname
  asked.push(path)
  // The table is read at the moment of the request: a later change to it affects only later
  // requests, and a held promise keeps just that one waiting.
  const data = await answers[path]
  if (data instanceof Error) throw data
  return { ok: true, json: async () => ({ code: 200, data }) }
})

const Wizard = {
  setup() {
    measurement = useMeasurement(() => {})
    return () => null
  },
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', tab)
  passing.clear()
  isShown.value = true
  asked = []
  answers = {
    [api.startAutoCalib]: true,
    [api.queryCalibStatus]: Status.measuring,
    [api.stopCalib]: true,
  }
  // Both links are up and one accessible arm is selected before the wizard is mounted.
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  // KeepAlive makes hiding a deactivation and not an unmount, so the same measurement is there on
  // return.
  app = createApp(() => h(KeepAlive, () => isShown.value && h(Wizard)))
  app.mount({})
})
afterEach(async () => {
  // Lets a stop sent on unmounting succeed, and the pass of no time lets it finish before the real
  // timers return.
  answers[api.stopCalib] = true
  app.unmount()
  await pass(0)
  vi.useRealTimers()
})

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const isWarned = () => [...passing.values()].some(({ text }) => text.includes('still be moving'))
const show = (isSo: boolean) => ((isShown.value = isSo), nextTick())

async function begin() {
  // Not awaited, so that the test can act during the run. The rejection is swallowed because one
  // case breaks the start on purpose.
  measurement.start(Mounting.onFlange).catch(() => {})
  await pass(0)
}

/** Gives the way to answer. */
function hold(path: string) {
  // The promise runs its function at once, so the resolver is set before it is returned.
  let answer!: (data: unknown) => void
  answers[path] = new Promise((resolve) => (answer = resolve))
  return answer
}

test.each<[string, () => unknown]>([
  ['its button', () => measurement.stop()],
  ['a hidden screen', () => show(false)],
  ['a hidden tab', () => tab.dispatchEvent(new Event('visibilitychange'))],
  ['a lost link', () => dispatch('ipConnect/backendWsRes', false)],
  ['the way to another arm or device', putArmBack],
])('%s stops the run, and nothing is asked afterwards', async (_, act) => {
  await begin()
  await act()
  await pass(5000)
  // The exact list proves two things: one stop was sent, and no status was asked in the five
  // seconds after it.
  expect(asked).toEqual([api.startAutoCalib, api.queryCalibStatus, api.stopCalib])
  expect(measurement.isRunning).toBe(false)
})

test('a run whose start has no answer yet can be stopped, and is stopped again after it', async () => {
  const answerStart = hold(api.startAutoCalib)
  await begin()
  expect(measurement.isRunning).toBe(true)
  void measurement.stop()
  await pass(0)
  expect(asked).toEqual([api.startAutoCalib, api.stopCalib])
  // The first stop was confirmed, but the start is still open and may yet set the arm moving, so
  // the run isn't over.
  expect(measurement.isRunning).toBe(true)

  answerStart(true)
  await pass(0)
  // The late answer says that the run began, so a second stop follows it.
  expect(asked).toEqual([api.startAutoCalib, api.stopCalib, api.stopCalib])
  expect(measurement.isRunning).toBe(false)
})

// A refusal is an answer: nothing began, so nothing is stopped. With a lost answer the run may
// have begun, so a stop is sent to be sure.
test.each([
  ['is refused', false, []],
  ['loses its answer', new Error('broken'), [api.stopCalib]],
])('a start that %s leaves no run', async (_, answer, then) => {
  answers[api.startAutoCalib] = answer
  await begin()
  expect(asked).toEqual([api.startAutoCalib, ...then])
  expect(measurement.isRunning).toBe(false)
})

test('a stop without an answer is told soon, until it is confirmed', async () => {
  await begin()
  const answerStop = hold(api.stopCalib)
  void measurement.stop()
  // The stop is still unanswered here; the warning doesn't wait for it to fail.
  await pass(2500)
  expect(isWarned()).toBe(true)
  answerStop(true)
  await pass(0)
  expect([isWarned(), measurement.isRunning]).toEqual([false, false])
})

test('a run that ends by itself after a failed stop is no longer said to move', async () => {
  await begin()
  answers[api.stopCalib] = false
  // Answered with false, so the run goes on and its status is still polled.
  await measurement.stop()
  expect(isWarned()).toBe(true)
  answers[api.queryCalibStatus] = Status.interrupted
  // Long enough for another look at the status, which now reports the end and clears the warning.
  await pass(1000)
  expect(isWarned()).toBe(false)
})

test('a run that could not be stopped keeps its arm and its button, and is stopped on return', async () => {
  await begin()
  answers[api.stopCalib] = false
  // False tells the caller that the arm couldn't be put back.
  expect(await putArmBack()).toBe(false)
  await show(false)
  await pass(5000)
  expect([isWarned(), measurement.isRunning]).toEqual([true, true])

  // Showing the screen again is enough to repeat the stop; no button is pressed.
  answers[api.stopCalib] = true
  await show(true)
  await pass(0)
  expect(measurement.isRunning).toBe(false)
})
