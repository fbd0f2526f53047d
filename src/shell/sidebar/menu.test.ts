/*
 * Checks which menu entries are closed for a given connection, arm and link mode, by filtering the
 * real entries with `isDisabled`. The store is shared between tests: `beforeEach` restores the
 * connection and the arm, but not the link mode or the list of disabled entries.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { RobotArmEntry } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import { menuEntries, isDisabled } from './menu'

// The menu needs only `pluginName` from this module, so the rest of housekeeping is not loaded.
vi.mock('../services/housekeeping', () => ({ pluginName: { value: '' } }))

const closed = () => menuEntries.filter(isDisabled).map(({ screen }) => screen)
const ALL_BUT_HOME = ['Program', 'Installation', 'Move', 'I/O']

beforeEach(() => {
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as RobotArmEntry])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('data/robotStatusNow', 'PowerOff')
})

test('screens are closed as long as they are of no use', () => {
  expect(closed()).toEqual([])
  dispatch('ipConnect/selectRobotArmIndex', 1) // the backend still works with the other arm
  expect(closed()).toEqual(ALL_BUT_HOME)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/controlWsRes', false)
  expect(closed()).toEqual(ALL_BUT_HOME)
})

test('a linked arm is moved by another machine, and what the Move screen is asked for comes first', () => {
  dispatch('data/isLinkMode', true)
  expect(closed()).toEqual(['Program', 'Installation', 'Move'])
  dispatch('data/isLinkMode', false)
  dispatch('data/disabledMenu', ['Dashboard', 'I/O'])
  // 'Dashboard' is closed here too, because the disabled list is looked at before the exception
  // for the home screen.
  expect(closed()).toEqual(['Dashboard', 'I/O'])
})
