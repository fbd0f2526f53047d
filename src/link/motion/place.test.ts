/*
 * Asks for the arm's place with a fake robot and fake time, once with reports of the external axes
 * arriving in a burst, and once with an answer that never comes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { incoming } from '@/host/bridge'
import { passing } from '@/kit/toasts/passing'
import { listen } from '../sdk/topics'
import { askPlace } from './place'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const report = (position: number) =>
  incoming.topic({ topic: 'axis_actual_positions', params: [position] })

beforeEach(() => {
  vi.useFakeTimers()
  robot.answer = { getJointPositions: [1], getTcpPose: [2], isSteady: true }
})
afterEach(() => void vi.useRealTimers())

test('external axes stand where they are reported at their pace, not where a gap has held them back', async () => {
  const stop = listen('axis_actual_positions', () => {})
  const atPace = async (position: number, deliveries: number) => {
    for (; deliveries; deliveries--) {
      await vi.advanceTimersByTimeAsync(100)
      report(position)
    }
  }
  await atPace(0, 5)
  await vi.advanceTimersByTimeAsync(2000)
  const asked = askPlace({ withAxes: true })
  await vi.advanceTimersByTimeAsync(50)
  // Twenty reports from 0 to 0.19 arrive without any time passing, as after a gap. None of them
  // may become the answer; the 0.2 that follows every 100 ms does.
  for (let late = 0; late < 20; late++) report(late / 100)
  await atPace(0.2, 5)
  expect(await asked).toEqual({ joints: [1], pose: [2], isSteady: true, axes: [0.2] })
  stop()
})

test('without an answer for a second nobody gets a place, and the operator reads that', async () => {
  // One open call is enough to hold up the `Promise.all`, although joints and steadiness are
  // answered.
  robot.answer.getTcpPose = new Promise(() => {})
  // Caught at once, since the rejection comes while the timers advance, before anything awaits it.
  const outcome = askPlace().catch(String)
  await vi.advanceTimersByTimeAsync(1200)
  expect(await outcome).toContain('No answer')
  expect([...passing.values()].map(({ text }) => text)).toEqual([
    expect.stringContaining('Please tap again'),
  ])
})
