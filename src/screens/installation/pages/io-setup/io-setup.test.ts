/*
 * Checks which input and output actions are offered per controller version, how rows word their
 * action and when they warn, and whether the catalogue and help texts can be translated. The
 * choice tests turn a version into gates with gatesOf and compare the offered action numbers. The
 * row test builds entries from one plain digital signal and runs them through inputRow and
 * outputRow. The last test gathers the texts themselves and looks them up among the keys of the
 * text files.
 */
import { expect, test } from 'vitest'
import { IoType } from '@/shared/robot/constants'
import { actionTable, builtInActions, listActions } from '@/shared/robot/io-actions'
import {
  standardInputActionInfo,
  standardOutputActionInfo,
  variantOf,
} from '@/shared/robot/io-actions/catalog'
import { inputTexts } from '@/shared/robot/io-actions/inputs'
import { outputTexts } from '@/shared/robot/io-actions/outputs'
import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { IoViewEntry } from '@/shared/wire/pickers'
import { inputChoices, outputChoices } from './choices'
import { TRIGGERS, WIRING } from './help'
import { inputRow, outputRow } from './rows'

const { inputActions } = builtInActions
/**
 * Action 17 is added to the built-in outputs because both the 1.7.0 case and the waypoint rows
 * below use it.
 */
const outputActions = actionTable([
  ...listActions(builtInActions.outputActions),
  { actionNum: 17, actionName: 'WaypointArrived' },
])
/**
 * Spreads the stored version of each gate into checkVersion, giving one boolean per gate for the
 * version under test.
 */
const gatesOf = (version: string) =>
  Object.fromEntries(
    Object.entries(gates).map(([name, from]) => [name, checkVersion(version, ...from)]),
  ) as Record<Gate, boolean>

// Reads as steps: 1.0.5 adds 15 and 16 to what 1.0.4 has, and 1.6.3 has neither these nor 10 and
// 11. Without the capabilities only 1000 is left.
test.each([
  ['1.0.4', true, [10, 11, 12, 13]],
  ['1.0.5', true, [10, 11, 12, 13, 15, 16]],
  ['1.6.3', true, [12, 13]],
  ['1.16.0', true, [12, 13, 15, 16]],
  ['1.15.6', false, [1000]],
])('on %s, with the capabilities %s, the special input actions are %j', (version, can, special) => {
  const abilities = { ioActionSlowDown: can, ioActionSafeGuard: can }
  const offered = inputChoices(inputActions, gatesOf(version), abilities).map(
    ({ action }) => action,
  )
  // Actions below 10, and 17, are outside this comparison, so a change to them doesn't fail here.
  expect(offered.filter((action) => action >= 10 && action !== 17)).toEqual(special)
})

test.each([
  ['1.7.0', IoType.DIGITAL, [13, 14, 17]],
  ['1.7.1', IoType.ANALOG, [10, 11, 12, 13, 14]],
])('on %s an output of type %s has the later actions %j', (version, type, later) => {
  const offered = outputChoices(outputActions, gatesOf(version), type).map(({ action }) => action)
  expect(offered.filter((action) => action >= 10)).toEqual(later)
})

test('a row says its action, and warns of what that lacks', () => {
  const entry = (own: Partial<IoViewEntry>): IoViewEntry => ({
    name: 'A',
    defaultName: 'A',
    type: IoType.DIGITAL,
    interfaceType: 0,
    enableStatus: 0,
    workingModeCurrent: true,
    ...own,
  })
  // The entry itself isn't in the list of others. With no others, action 3 finds no input that
  // stops the program and warns; an other with action 4 ends the warning.
  const input = (own: Partial<IoViewEntry>, ...others: IoViewEntry[]) =>
    inputRow(entry(own), inputActions, others)
  const output = (own: Partial<IoViewEntry>) => outputRow(entry(own), outputActions, ['park'])
  const rows = [
    input({}),
    input({ action: 3 }),
    input({ action: 3 }, entry({ action: 4 })),
    input({ action: 1000 }),
    input({ action: 1005 }),
    output({ action: 17 }),
    output({
      action: 17,
      interfaceType: 5,
      type: IoType.INTEGER,
      objectVariable: { name: 'park' },
    }),
    output({ action: 17, objectVariable: { name: 'deleted' } }),
  ]
  // Action 1000 still lacks a program, so its ID stays blank, while 1005 gives ID=5. A waypoint
  // warns when it isn't set, and also when its name isn't among the known ones, here just park.
  expect(rows.map(({ actionText, warning }) => [actionText, warning])).toEqual([
    ['None', false],
    ['Start program', true],
    ['Start program', false],
    ['Load Program ID=', true],
    ['Load Program ID=5', false],
    ['Waypt-Reached-HI', true],
    ['Waypt-Reached-1-park', false],
    ['Waypt-Reached-HI-deleted', true],
  ])
  expect(
    [input({ workingModeCurrent: false }), output({ interfaceType: 4 }), output({})].map(
      (row) => row.isActionFixed,
    ),
  ).toEqual([true, true, false])
})

// These texts are shown by `tr`, so the compiler doesn't miss a row.
test('every text of the catalogue and the help has a row', () => {
  const files = import.meta.glob<object>('/src/**/texts.ts', { eager: true, import: 'default' })
  const keys = new Set(Object.values(files).flatMap((rows) => Object.keys(rows ?? {})))
  // Outputs are taken once per signal type, since variantOf may pick other texts for each.
  const infos = [
    ...Object.keys(inputTexts).map((sdkValue) => standardInputActionInfo({ sdkValue })),
    ...Object.keys(outputTexts).flatMap((sdkValue) =>
      Object.values(IoType).map((type) => variantOf(standardOutputActionInfo({ sdkValue }), type)),
    ),
  ]
  // Object.entries brings in the section titles too, and the deep flattening reaches the words
  // inside each help line.
  const texts = [
    infos.map(({ showName, tableName, descMain, descSub }) => [
      showName,
      tableName,
      descMain,
      descSub,
    ]),
    Object.values(TRIGGERS),
    Object.values(WIRING).map((sections) => Object.entries(sections)),
  ].flat(6) as string[]
  // Comparing with an empty list makes a failure print the texts that have no row.
  expect(texts.filter((text) => !keys.has(text) && text !== '0' && text !== '1')).toEqual([])
})
