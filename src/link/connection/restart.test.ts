/*
 * Plays a controller's running time and its clock against this device's clock, and checks when
 * noteRestart announces a restart. Fake timers move the steady clock and the date together,
 * whereas setSystemTime moves the date alone, which is how a clock being set is told from time
 * passing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { robot } from '@test/helpers/fake-robot'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { beginConnection } from './connection'
import { noteRestart } from './restart'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
// The expected start time is written without a zone, so the zone is fixed.
vi.stubEnv('TZ', 'UTC')

const MINUTE = 60_000
const backend = fakeBackend()
const notices: string[] = []
// A restart emits other tasks on this event too, such as clearEleMsgBox, hence the filter by name.
on('callBootstrapFun', (task) => {
  if (task.name === 'ctrlRestartDialogOpen') notices.push(task.startTime)
})

/** The link is open again, on a box that has run for so long and shows this time. */
function look(minutes: number, dateTime: string) {
  // The controller counts in nanoseconds; readStart divides by 1e6 to get milliseconds.
  robot.answer.getControlSystemTime = minutes * MINUTE * 1e6
  backend.answer['GET /api/settings/preferences/dateTime'] = { dateTime }
  return noteRestart(beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0))
}

beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2025-03-01T12:00:00Z') }))
afterEach(() => void vi.useRealTimers())

dispatch('ipConnect/backendIP', '127.0.0.1')

test('a controller that was started anew is told from a clock that was set', async () => {
  // 0 means no start is known yet, so the first look only stores one and announces nothing.
  dispatch('data/controlStartupStamp', 0)
  dispatch('data/installationDataIsChange', true)
  await look(600, '2025-03-01T12:00:00Z')
  expect(notices).toEqual([])

  vi.advanceTimersByTime(5 * MINUTE)
  await look(605, '2025-03-01T15:05:00Z') // the controller's clock was set
  expect(state.data.controlBoxTimeDiffer).toBe(-180 * MINUTE)
  vi.setSystemTime(Date.parse('2025-03-02T12:05:00Z')) // and this device's
  await look(605, '2025-03-01T15:05:00Z')
  expect([notices, state.data.installationDataIsChange]).toEqual([[], true])

  vi.advanceTimersByTime(10 * MINUTE)
  // Running for 2 minutes puts the start 613 minutes after the stored one, far beyond the
  // tolerance. The device's date is 21 hours ahead of the box, so its 12:13 on March 2 is shown as
  // 15:13 on March 1, the box's own time.
  await look(2, '2025-03-01T15:15:00Z')
  expect([notices, state.data.installationDataIsChange]).toEqual([['2025-03-01 15:13:00'], false])
})

test('a slow network is no restart', async () => {
  dispatch('data/controlStartupStamp', 0)
  await look(600, '2025-03-01T12:00:00Z')
  notices.length = 0
  // Each read of the date takes 5 seconds. Such a delay can make the computed start 5000 ms later,
  // which is within the tolerance of 18000.
  Object.defineProperty(backend.answer, 'GET /api/settings/preferences/dateTime', {
    get() {
      vi.advanceTimersByTime(5000)
      return { dateTime: new Date().toISOString() }
    },
  })
  // `look` can't be used here: it assigns the date's answer, and assigning to a property that has
  // only a getter throws in a module.
  await noteRestart(beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0))
  expect(notices).toEqual([])
})
