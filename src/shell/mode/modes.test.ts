/*
 * Checks the mode table for combinations of the three flags: exactly one mode is active in each
 * row, and the modes open to choice come in table order, local ones first.
 */
import { expect, test } from 'vitest'
import { currentMode, localModes, remoteModes } from './modes'

test.each([
  // automatic, linked, restricted: active, to be chosen
  [false, false, false, 'Manual', ['Auto']],
  [true, false, false, 'Auto', ['Manual', 'Link']],
  [true, true, false, 'Link', ['Auto']],
  [true, false, true, 'Local', ['Link']],
  [true, true, true, 'Link', ['Local']],
])('automatic %s, linked %s, restricted %s', (isAuto, isLinkMode, isLocalMode, active, open) => {
  const now = { isAuto, isLinkMode, isLocalMode }
  const modes = [...localModes, ...remoteModes]
  const commands = (is: (mode: (typeof modes)[number]) => boolean) =>
    modes.filter(is).map(({ command }) => command)
  expect(commands((mode) => mode.isActive(now))).toEqual([active])
  expect(commands((mode) => mode.canChoose(now))).toEqual(open)
  expect(currentMode(now, true).command).toBe(active)
  // While the mode is unknown isAuto has no say: the link flag alone decides between Link and
  // Local.
  expect(currentMode(now, false).command).toBe(isLinkMode ? 'Link' : 'Local')
})
