/*
 * Checks, with robot, toast and tool replaced by fakes, that a photo point outlasts a link that
 * drops and returns, but is gone once the installation's name changes.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import { useCalibration } from './use-calibration'
import type { Laser } from './use-laser'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
// The tool stays the same throughout, so hasPhotoPoint can only turn false because the point was
// cleared.
vi.mock('@/link/installation/active-tool', () => ({
  isToolTaken: { value: true },
  wantedTool: { value: [0, 0, 0.1, 0, 0, 0] },
}))

test('a capture point goes with its installation, not with a link that is lost for a moment', async () => {
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/backendWsRes', true)
  // It must be recognised, or setPhotoPoint stores nothing.
  const reading = { isRecognised: true, point: [0, 0, 0.2] }
  const calibration = useCalibration({ nextReading: async () => reading } as Laser)
  await nextTick()
  await calibration.setPhotoPoint()

  for (const isLinked of [false, true]) {
    dispatch('ipConnect/backendWsRes', isLinked)
    await nextTick()
  }
  expect(calibration.hasPhotoPoint).toBe(true)
  dispatch('data/cacheinstallationName', 'other')
  await nextTick()
  expect(calibration.hasPhotoPoint).toBe(false)
})
