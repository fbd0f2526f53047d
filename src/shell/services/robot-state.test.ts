/*
 * Runs the robot state service against the real store and a fake robot, and reads its results back
 * from the store. The service is started once for the whole document of tests, so both tests share
 * its watchers, the store and the list of robot calls, and the second begins with what the first
 * left behind. Vue runs watchers after the current tick, which is why each change of mode is
 * followed by `nextTick` before anything is expected.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { robot } from '@test/helpers/fake-robot'
import type { RobotModeType } from '@/shared/robot/constants'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { serveRobotState } from './robot-state'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

serveRobotState()

/** The backend works with this arm. */
const give = (index: number) =>
  dispatch('ipConnect/robotInfoList', [{ index, access: true } as RobotArmEntry])

test('the checksum of the safety settings is read once for as long as the arm has power', async () => {
  robot.answer = { getSafetyParametersCheckSum: 0x1f }
  const checksumIn = async (mode: RobotModeType) => {
    dispatch('data/robotStatusNow', mode)
    await nextTick()
    // The checksum is stored only after an awaited call to the robot, so one tick is not enough to
    // see it.
    await new Promise((done) => setTimeout(done, 10))
    return state.data.checkSum
  }
  dispatch('ipConnect/selectRobotArmIndex', 0)
  give(0)
  expect(await checksumIn('Booting')).toBe('001F')
  for (const mode of ['Idle', 'BrakeReleasing', 'Running'] as const) await checksumIn(mode)
  // The checksum from 'Booting' is still stored during the three later modes, so the service
  // returns before it calls the robot again.
  expect(robot.calls).toHaveLength(1)
  expect(await checksumIn('PowerOffing')).toBe('')
  expect(await checksumIn('PowerOn')).toBe('001F')

  dispatch('ipConnect/selectRobotArmIndex', 1)
  expect(await checksumIn('PowerOn')).toBe('')
  robot.answer = { getSafetyParametersCheckSum: 0x2a }
  give(1)
  expect(await checksumIn('PowerOn')).toBe('002A')
})

test('the notice that the arm cannot move goes once it can', async () => {
  dispatch('data/robotStatusNow', 'Idle')
  await nextTick()
  dispatch('data/cantMoveToast', true)
  dispatch('data/robotStatusNow', 'BrakeReleasing')
  await nextTick()
  expect(state.data.cantMoveToast).toBe(true)
  dispatch('data/robotStatusNow', 'Running')
  await nextTick()
  expect(state.data.cantMoveToast).toBe(false)
})
