/*
 * Checks which settings panels are offered, with the backend's version set in the store or the
 * teaching methods passed in.
 */
import { expect, test } from 'vitest'
import { dispatch } from '@/store'
import { panels } from './panels'

/**
 * A panel without `isOffered` counts as offered.
 */
const offered = (methods?: string[]) =>
  panels.filter(({ isOffered }) => isOffered?.(methods) ?? true).map(({ value }) => value)

// Plugin does not simply come with a version and stay: 1.15.5 and 1.20.3 have it, 1.16.11 does
// not.
test.each([
  ['1.0.0', ['Basics', 'Controller', 'TeachPendant'], ['Date', 'Robot', 'Reset', 'Wifi']],
  ['1.15.5', ['Plugin', 'Reset'], ['Keyboard', 'AccessControl']],
  ['1.16.11', ['AccessControl'], ['Plugin', 'Keyboard']],
  ['1.20.3', ['Plugin'], ['AccessControl']],
  ['1.28.0', ['AccessControl', 'Keyboard'], []],
])('a backend of %s has %j and lacks %j', (version, listed, missing) => {
  dispatch('ipConnect/backendInterfaceVersion', version)
  // One comparison covers both lists: a panel of `missing` that is offered after all makes the
  // result longer than `listed`.
  expect([...listed, ...missing].filter((panel) => offered().includes(panel))).toEqual(listed)
})

test('the teaching method is offered only where there is a choice', () => {
  // 'vistrel' alone leaves no choice, and two methods without it do not count either.
  const choices = [['vistrel'], ['korvane', 'other'], ['korvane', 'vistrel']]
  expect(choices.map((methods) => offered(methods).includes('TeachPendant'))).toEqual([
    false,
    false,
    true,
  ])
})
