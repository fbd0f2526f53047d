/*
 * Drives the retract through the store and the bus against a fake backend. Before each test a stop
 * within a seam is played through, which leaves the retract unlocked and switched on at 0.005 m.
 * The tests then check what the box is sent and which events reset it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { fakeBackend } from '@test/helpers/fake-backend'
import { settled } from '@/program/turns'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { retract, retractBy, serveRetract, switchRetract } from './retract'

// "Root" appears only inside a pass and "Fillet" only on a node, so both places where a craft can
// be used are covered.
vi.mock('../job/job', () => {
  const passes = { name: 'Thick', channel_parameter: [{ craft_param: { name: 'Root' } }] }
  const nodes = [
    { craft_param: { name: 'Fillet' } },
    { multi_channel: { layers_parameter: passes } },
  ]
  return { seams: { value: [{ nodes }] } }
})

const SEND = 'POST /api/welding/reference-point/send-stop-parameters'
const backend = fakeBackend()
dispatch('ipConnect/backendIP', '127.0.19.9')
effectScope().run(serveRetract)

beforeEach(async () => {
  backend.answer = { [SEND]: true }
  // Leaves 2 as the line and 1 as the one before, since -1 changes neither. Without the tick the
  // watcher would see only the last value.
  for (const line of [1, 2, -1]) {
    dispatch('data/runLineNumberNow', line)
    await nextTick()
  }
  emit('welding_updatePose', ['', '{1,2,3,4,5,6}|{7,8,9,10,11,12}'])
  // This unlocks the retract, and must come first because `retractBy` does nothing while it is
  // locked.
  emit('welding_updateRebound', ['', 'false'])
  retractBy(0.005)
  await settled()
})

test('the box is sent the stop as it told it, and the switch shows what it has taken', async () => {
  expect(backend.given[SEND]).toEqual({
    rebound: true,
    rebound_distance: 0.005,
    tcp_pose: [1, 2, 3, 4, 5, 6],
    q: [7, 8, 9, 10, 11, 12],
    line_number: 2,
    previous_line_number: 1,
  })
  // Without a reply that confirms it, switching off changes nothing. No seam uses "Unused", so
  // that edit doesn't lock either.
  backend.answer = {}
  switchRetract(false)
  emit('welding_editWeldParam', 'Unused')
  await settled()
  expect(retract).toEqual({ isLocked: false, isOn: true, distance: 0.005 })
})

async function runOnce() {
  emit('welding_runningSeam', [])
  for (const now of ['Running', 'Stopped'] as const) {
    dispatch('data/runStatusNow', now)
    await nextTick()
  }
}

test.each([
  ['the controller', () => emit('welding_updateRebound', ['', 'true'])],
  ['an edit of the seams', () => emit('welding_disableRollback')],
  ['an edit of a craft in use', () => emit('welding_editWeldParam', 'Fillet')],
  ['an edit of the craft of a pass', () => emit('welding_editWeldParam', 'Root')],
  ['an edit of a set in use', () => emit('welding_editMpParam', 'Thick')],
  ['the end of the run that used it', runOnce],
  ['another program', () => dispatch('data/refreshTree', !state.data.refreshTree)],
])('%s resets and locks it', async (_cause, happen) => {
  await happen()
  // The lock makes this call a no-op, so the last request must still be the reset.
  retractBy(0.01)
  await settled()
  expect(retract).toEqual({ isLocked: true, isOn: false, distance: 0.0001 })
  expect(backend.given[SEND]).toMatchObject({ rebound: false, rebound_distance: 0.0001 })
})
