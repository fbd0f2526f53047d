/*
 * Tests the rules of the I/O screen without drawing it: which outputs are locked in which
 * situation, what a channel is labelled, how pins are matched with safety settings and special
 * functions, and when a label shrinks or wraps. The `channel` helper supplies a plain digital pin,
 * so a case states only the fields that matter to it.
 */
import { expect, test } from 'vitest'
import { fitOf } from '@/kit/fit-text'
import { isChannelLocked } from '@/link/fieldbus/output-lock'
import { IoType } from '@/shared/robot/constants'
import { builtInActions } from '@/shared/robot/io-actions'
import type { IoChannel, IoKind } from '@/shared/wire/io'
import { dispatch } from '@/store'
import { KINDS } from './kinds'
import { withSafetyFunction } from './legacy/lists'
import { specialInputs } from './special-inputs'

const channel = (own: Partial<IoChannel>): IoChannel => ({
  name: 'Pin',
  defaultName: 'CO01',
  index: 1,
  type: IoType.DIGITAL,
  interfaceType: 0,
  enableStatus: 0,
  ...own,
})

const MANUAL = { notManualMode: false, outputDisabled: false }
/**
 * The order counts: the three flags that end each row of the next table are compared with these by
 * position.
 */
const SITUATIONS = [MANUAL, { ...MANUAL, notManualMode: true }, { ...MANUAL, outputDisabled: true }]

test.each<[IoKind, Partial<IoChannel>, manual: boolean, automatic: boolean, running: boolean]>([
  ['digitalOutput', {}, false, false, true],
  ['digitalOutput', { action: 3 }, false, false, true],
  ['analogOutput', { enableStatus: 1 }, false, true, true],
  ['toolDigitalOutput', { enableStatus: 2 }, true, true, true],
  ['safetyOutput', { enableStatus: 1 }, false, true, true],
  ['safetyOutput', { action: 3 }, true, true, true],
  ['safetyOutput', { safety_action: 7 }, true, true, true],
])('the lock of %s with %o', (kind, own, ...locked) => {
  // For an analog output with `enableStatus` 1 the result must be [false, true, true]: free in
  // manual mode, locked outside it and while outputs are disabled.
  expect(SITUATIONS.map((now) => isChannelLocked(kind, channel(own), now))).toEqual(locked)
})

test.each<[IoKind, Partial<IoChannel>, string]>([
  ['digitalInput', { action: 0 }, 'None'],
  ['linkInput', { action: 1005 }, 'Load Program'],
  ['analogOutput', { action: 1 }, 'Prog-Stop-Min'],
  ['safetyInput', { action: 0 }, '- -'],
  ['safetyInput', { action: 0, customAction: 2 }, 'Auto run program'],
  ['safetyInput', { action: 3 }, 'Start program'],
  ['safetyInput', { action: 3, safety_action: 2 }, 'Safeguard Stop'],
  ['safetyOutput', { action: 1, type: IoType.INTEGER }, 'Prog-Stop-0'],
  ['safetyOutput', { action: 1, safety_action: 3 }, 'Robot Moving'],
])('%s with %o is labelled "%s"', (kind, own, label) => {
  // The labels look up standard actions in the store, so both lists must be there before `label`
  // runs.
  dispatch('data/StandardInputAction', builtInActions.inputActions)
  dispatch('data/StandardOutputAction', builtInActions.outputActions)
  expect(KINDS[kind].label(channel(own))).toBe(label)
})

test('an old box: any safety setting that names the very pin, and has a function, locks it', () => {
  const isLocked = (...settings: [string, number][]) => {
    const all = settings.map(([ioName, actionEnum], ioNum) => ({
      ioNum,
      ioName,
      actionEnum,
      actionName: '',
      actionList: [],
    }))
    return isChannelLocked('safetyOutput', withSafetyFunction(channel({}), all), MANUAL)
  }
  // The first setting names CO01 but has function 0, so it is passed over. The second has function
  // 4 and locks the pin.
  expect(isLocked(['CO01,CO11', 0], ['CO00,CO01', 4])).toBe(true)
  // 'CO010' begins with CO01 but is another pin, so names must be compared whole after the split
  // at commas.
  expect(isLocked(['CO01,CO11', 0], ['CO010,CO02', 4])).toBe(false)
})

test('special link inputs are found in either spelling, the first of each, and half a pair too', () => {
  // SI01 stands before SI1 in this list, so it is the one taken for that input. EI00 alone still
  // yields its function, and LI00 belongs to none.
  const list = ['EI00', 'SI0', 'SI01', 'SI1', 'LI00'].map((defaultName) => channel({ defaultName }))
  const found = specialInputs(list).map(({ action, channels }) => [
    action,
    ...channels.map(({ defaultName }) => defaultName),
  ])
  expect(found).toEqual([
    ['Safeguard Stop', 'SI01', 'SI0'],
    ['Ext-E-Stop', 'EI00'],
  ])
})

test('a label shrinks when it is too wide, and wraps when that is not enough', () => {
  // 126 × 0.8 is 100.8, which must still count as fitting into 100, while 127 × 0.8 is 101.6 and
  // must wrap.
  const fits = [100, 101, 126, 127].map((full) => fitOf(full, 100, 0.8))
  expect(fits).toEqual(['plain', 'smaller', 'smaller', 'wrapped'])
})
