/*
 * Checks that a failed question about torque sensors is repeated when a kept-alive panel is shown
 * again, and that the new answer reaches the store.
 */
import { h, KeepAlive, nextTick, shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { createApp } from '@test/helpers/no-page'
import { dispatch, state } from '@/store'
import { followTorqueSensors } from './torque-sensors'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

test('an arm that could not tell of its sensors is asked again at the next visit', async () => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  robot.answer.hasJointTorqueSensor = new Error('not now')
  const isShown = shallowRef(true)
  const Panel = { setup: () => (followTorqueSensors(), () => null) }
  // `KeepAlive` only deactivates the hidden panel, so the second question comes from its return
  // and not from a new setup.
  createApp(() => h(KeepAlive, () => isShown.value && h(Panel))).mount({})
  await expect.poll(() => robot.calls.length).toBe(1)
  robot.answer.hasJointTorqueSensor = true
  isShown.value = false
  // Lets the hiding take effect; otherwise both changes would fall into one render and the panel
  // would never leave.
  await nextTick()
  isShown.value = true
  await expect.poll(() => state.data.hasJointTorqueSensor).toBe(true)
})
