/*
 * Checks the playback of a track against a fake robot, which notes its calls as text and answers
 * from `robot.answer`. Fake timers run through the waits for upload, planning and polling. The
 * playback is module state that the tests share, so a test has to bring its own to an end, often
 * by answering getExecId with -1.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { createApp } from '@test/helpers/no-page'
import { takeOverFromProgram } from '@/link/motion/may-move'
import { resendStops } from '@/link/motion/until-confirmed'
import type { Track } from '@/shared/program/track'
import { dispatch } from '@/store'
import { endUploadWithPage, playback, playedSample, playTrack, stopTrack } from './playback'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.stubGlobal('sessionStorage', { getItem: () => null, setItem() {}, removeItem() {} })

/**
 * An angle equals its sample's index, so the first number in an append call tells which sample its
 * slice begins with.
 */
const points = Array.from({ length: 25 }, (_, sample) => ({ angles: [sample] }))
const track = { count: points.length, points } as Track
const play = (from = 1) => void playTrack('a.rec', track, from)
const sent = (name: string) => robot.calls.filter((call) => call.includes(`.${name}(`))
const pass = vi.advanceTimersByTimeAsync

beforeEach(() => {
  vi.useFakeTimers()
  robot.calls = []
  // A valid buffer counts as planned, and any id but -1 as a motion that goes on.
  robot.answer = { pathBufferValid: true, getExecId: 1 }
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/robotStatusNow', 'Running')
  dispatch('data/runStatusNow', 'Stopped')
})
afterEach(() => {
  // A playback left over would make the next playTrack return at once.
  expect(playback.value).toBe(undefined)
  vi.useRealTimers()
})

test('the samples from the chosen one on are sent in tens, and played until the controller has none left', async () => {
  play(6)
  await pass(5000)
  expect(sent('pathBufferAlloc')[0]).toContain('("a.rec",2,20)')
  // Sample 6 has index 5, so 20 points go out as 5 to 14 and 15 to 24, then an empty slice without
  // a number to match.
  expect(sent('pathBufferAppend').map((call) => call.match(/\d+/g)?.[0])).toEqual([
    '5',
    '15',
    undefined,
  ])
  expect(playback.value?.isMoving).toBe(true)
  robot.answer.getExecId = -1
  await pass(500)
  expect(sent('stopJoint')).toHaveLength(1)
  // The playback still waits up to 500 ms for this: floor(1 * (25 - 6)) + 6 gives sample 25.
  dispatch('data/recPlayProgress', 1) // it comes after the end
  await pass(500)
  expect(playedSample.value).toBe(25)
})

// At 100 ms the first planning pause of 300 ms still runs, so there is no motion to stop. At 2000
// ms the arm moves and gets one stop.
test.each([
  ['its upload', 100, 0],
  ['its motion', 2000, 1],
])('when a step is taken during %s nothing more of it reaches the arm', async (_, ms, orders) => {
  play()
  await pass(ms)
  await takeOverFromProgram('Moved by a step')
  expect(sent('stopJoint')).toHaveLength(orders)
  robot.answer.getExecId = -1
  await pass(5000)
  expect([sent('movePathBuffer').length, sent('stopJoint').length]).toEqual([orders, orders])
})

test('a Stop without an answer goes out again with the next link', async () => {
  play()
  await pass(2000)
  // This promise stays unsettled, which is the silence that the stop meets.
  robot.answer.stopJoint = new Promise(() => {})
  const isStopped = stopTrack()
  await pass(5000)
  expect(playback.value?.isMoving).toBe(true)
  robot.answer.stopJoint = 0
  resendStops()
  await pass(100)
  expect(await isStopped).toBe(true)
})

test.each([
  ['an upload ends', 100, false],
  ['a motion goes on', 2000, true],
])('%s when its page is closed', async (_, ms, goesOn) => {
  const page = createApp({ setup: () => (endUploadWithPage(), () => null) })
  page.mount({})
  play()
  await pass(ms)
  page.unmount()
  await pass(2500)
  expect([sent('movePathBuffer').length, !!playback.value]).toEqual([Number(goesOn), goesOn])
  // The motion case still plays here and must end before the check in afterEach.
  robot.answer.getExecId = -1
  await pass(1500)
})

test('a track is not played in automatic mode, which may have come after Play was pressed', async () => {
  dispatch('data/isAuto', true)
  play()
  await pass(2500)
  dispatch('data/isAuto', false)
  expect(sent('movePathBuffer')).toEqual([])
})

test('a path that is not planned in time is told, and not played', async () => {
  robot.answer.pathBufferValid = false
  play()
  // With a look every 300 ms and a limit of 2000 ms, planning is given up at about 2100 ms.
  await pass(2500)
  expect(sent('popup')[0]).toContain('Data planning timeout.')
  expect(sent('movePathBuffer')).toEqual([])
})

test('a track whose upload meets a silence does not move the arm after it', async () => {
  // The answer is 0, a success, but it takes 3000 ms.
  robot.answer.pathBufferAppend = new Promise((tell) => setTimeout(tell, 3000, 0))
  play()
  await pass(6000)
  expect(sent('movePathBuffer')).toEqual([])
})
