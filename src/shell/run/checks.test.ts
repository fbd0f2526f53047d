/*
 * Tabulates three decisions about running a program: why a run is refused, what an order by name
 * turns into, and which run buttons can be used with which icon. The refusal and button tables lay
 * a small change over a baseline, so a row names only the fields that matter to it. The order
 * table needs no more than the state and the name.
 */
import { expect, test } from 'vitest'
import { runButtons } from './buttons'
import { commandFor, runRefusal, type RunChecks } from './checks'

/**
 * With these values and those of `page` no check refuses, as the row with an empty change shows.
 */
const arm = {
  freeDriveMode: false,
  buttonIsPress: false,
  isLinkMode: false,
  isStopPressed: false,
  robotStatusNow: 'Running',
  safetyModeTypeNow: 'Normal',
} as const
const page = {
  cacheConnect: true,
  bothWsRes: true,
  isArmKnown: true,
  hasUnconfirmedEdits: false,
}
const POWER = 'Robot needs to be powered ON to proceed. Press the On button to turn it on.'

// `undefined` lets the run go, `{}` refuses it without a text. Rows with two obstacles fix the
// order of the checks: with neither a connection nor sockets the text about connecting wins, and
// an arm that is Idle and in Fault gets the power text, as safety comes last. A host's `0`
// switches a check off, because the default replaces only `undefined`.
test.each<[object, RunChecks | undefined, unknown]>([
  [{}, undefined, undefined],
  [{ safetyModeTypeNow: 'ReducedMode' }, undefined, undefined],
  [{ cacheConnect: false, bothWsRes: false }, undefined, { text: 'Please connect the robot!' }],
  [{ bothWsRes: false }, undefined, {}],
  [{ freeDriveMode: true }, undefined, {}],
  [{ buttonIsPress: true }, undefined, {}],
  [{ isArmKnown: false }, { isCheckPowerOn: 0 }, {}],
  [{ isLinkMode: true }, { isCheckPowerOn: 0 }, { text: expect.stringContaining('Linkage Mode') }],
  [{ isStopPressed: true }, undefined, { text: expect.stringContaining('Stop button') }],
  [{ hasUnconfirmedEdits: true }, undefined, { text: expect.stringContaining('not confirmed') }],
  [{ robotStatusNow: 'Idle', safetyModeTypeNow: 'Fault' }, undefined, { text: POWER }],
  [{ robotStatusNow: 'Idle' }, { isCheckPowerOn: 0 }, undefined],
  [{ safetyModeTypeNow: 'ProtectiveStop' }, undefined, {}],
  [{ safetyModeTypeNow: 'ProtectiveStop' }, { isCheckRobotSafetyMode: false }, undefined],
  [
    { safetyModeTypeNow: 'SafeguardStop' },
    undefined,
    { text: 'SafeguardStop Triggered!', isStop: true },
  ],
])('%j with %j: %j', (change, checks, refusal) => {
  // The change goes over both halves, so a row need not say whether its field belongs to the arm
  // or to the page.
  expect(runRefusal({ ...arm, ...change }, { ...page, ...change }, checks)).toEqual(refusal)
})

// A known name that the state forbids is dropped, not swapped for another: Pause while Stopped
// gives `undefined`. An unknown one falls back to the usual step, so 'unknown' while Paused gives
// Resume. Objects inherit 'toString', so a lookup that isn't limited to own keys would take it for
// a command.
test.each([
  ['Stopped', 'Play', 'Play'],
  ['Stopped', 'Pause', undefined], // once it started the program
  ['Stopped', 'Resume', undefined],
  ['Stopped', 'toString', 'Play'],
  ['Running', 'Play', undefined], // once it started it anew
  ['Running', 'Resume', undefined],
  ['Running', undefined, 'Pause'],
  ['Paused', 'Pause', undefined],
  ['Paused', 'Play', 'Play'],
  ['Paused', 'unknown', 'Resume'],
  ['Pausing', undefined, undefined],
] as const)('while %s the order "%s" means %s', (state, name, command) => {
  expect(commandFor(state, name)).toBe(command)
})

const paused = { runState: 'Paused', command: 'Resume', canStep: true } as const
const free = { isLinkMode: false, isGuided: false, isWaiting: false }

// `toEqual` treats a missing key like `undefined`, so the Stopping row also accepts a result
// without `stop` and `step`.
test.each([
  [{}, { stop: true, step: true, main: true, icon: 'play' }],
  [{ isWaiting: true }, { stop: true, step: false, main: false, icon: 'play' }],
  [
    { isWaiting: true, runState: 'Running', command: 'Pause' },
    { stop: true, step: false, main: true, icon: 'pause' },
  ],
  [{ canStep: false }, { stop: true, step: false, main: true, icon: 'play' }],
  [{ isLinkMode: true }, { stop: false, step: false, main: false, icon: 'play' }],
  [{ runState: 'Stepping' }, { stop: true, step: false, main: false, icon: 'play' }],
  [
    { runState: 'Stepping', command: 'Play' }, // the page was opened meanwhile
    { stop: true, step: false, main: false, icon: 'play' },
  ],
  [
    { runState: 'Running', command: 'Pause' },
    { stop: true, step: false, main: true, icon: 'pause' },
  ],
  [
    { runState: 'Running', command: 'Pause', isGuided: true },
    { stop: true, step: false, main: false, icon: 'play' },
  ],
  [
    { runState: 'Stopping', command: 'Play' },
    { stop: undefined, step: undefined, main: true, icon: 'play' },
  ],
  [
    { runState: 'Aborting', command: 'Pause' },
    { stop: true, step: false, main: true, icon: 'pause' },
  ],
  [
    { runState: 'Stopped', command: 'Play', isBeginning: true },
    { stop: true, step: false, main: false, icon: 'play' },
  ],
] as const)('buttons for %j', (change, buttons) => {
  expect(runButtons({ ...paused, ...free, ...change })).toEqual(buttons)
})
