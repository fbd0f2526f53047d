/*
 * Tests the kinds of the mobile base without any screen: which of them a backend offers, how
 * values are stored and read, what titles say, what a node still needs and how edits change a
 * route. Nodes come from `made`, which uses a fresh empty draft each time. Tests that need the
 * steering edition spread the shared `world` into a new object and leave the original as it is.
 */
import { expect, test } from 'vitest'
import { Draft } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { missingIn } from '@/program/model/judge'
import { kindsWithTiles } from '@/program/model/kinds'
import { titleOf } from '@/program/model/looks'
import { valuesOf } from '@/program/model/values'
import { gates } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import { testWorld } from '@test/helpers/kinds'
import lineFollowing from './line-following/kind'
import * as route from './line-following/route'

const world = testWorld()
const made = (type: string, values?: Values) => new Draft([], '', world).make(type, values)

// The counts don't grow with the version: 1.15.17 offers nine kinds, but the higher 1.30.0 only
// four. A gate is therefore more than one lowest version.
test.each([
  ['1.9.0', 0],
  ['1.15.11', 2],
  ['1.30.0', 4],
  ['1.35.0', 5],
  ['1.15.17', 9],
  ['1.42.0', 9],
])('a backend %s offers %i kinds, and none without the switch', (version, count) => {
  const offered = (enableAgv: boolean) =>
    kindsWithTiles('document', (gate) => checkVersion(version, ...gates[gate]), {
      enableAgv,
    }).filter(({ tile }) => tile!.tab === 'vuroCaps')
  expect([offered(true).length, offered(false).length]).toEqual([count, 0])
})

test('new nodes have the forms of value that a backend expects, and old ones read soundly', () => {
  // An untouched speed is stored as the text `0.8`, an edited one as the number 1.2. Both use the
  // key `String_speed`.
  expect(made('Vuroagv').config).toMatchObject({ String_speed: '0.8', String_wspeed: '0.7854' })
  // `path` is a late field, so a new node has no entry for it.
  expect(made('Vuroagv').config).not.toHaveProperty('String_path')
  expect(made('Vuroagv', { speed: 1.2 }).config).toMatchObject({ String_speed: 1.2 })
  // Zero is a real speed and is stored as such, whereas a number that was never set is stored as
  // an empty text.
  expect(made('VuroOpenLoop', { linear_speed: 0 }).config).toMatchObject({
    Float64_linear_speed: 0,
    Float64_vision_distance: '',
  })
  expect(made('VuroAlignRailway').config).toEqual({})

  // A stored `max_speed` of 0 reads as the default 0.8, through `alsoNone`. The charge limit that
  // the record lacks gets its default too.
  const old = { ...made('VuroRecharge'), config: { Float32_max_speed: 0 } }
  expect(valuesOf(old)).toMatchObject({ max_speed: 0.8, auto_charge_min: 0.3 })
})

/**
 * The text `[]` isn't empty, which is enough for the long title to show `C->C`.
 */
const toC = { advanced_point: 'C', move_to_command: true, route_planning_stations: '[]' }

// The three titles are for the standard edition, then for the steering edition inside a folder and
// directly in the program. Of path `A->B` only A is shown, as the place where the route starts.
test.each<[string, Values, standard: string, nested: string, inMain: string]>([
  [
    'Vuroagv',
    {},
    'AMR Line Following',
    'AMR Line Following:Not Planned',
    'AMR Line Following:Not Planned',
  ],
  [
    'Vuroagv',
    { ...toC, path: 'A->B', direction: 'backward' },
    'AMR Line Following:target station point C ,backward',
    'AMR Line Following: A->C ,backward',
    'AMR Line Following:A->C,backward',
  ],
  [
    'Vuroagv',
    toC,
    'AMR Line Following:target station point C ,forward',
    'AMR Line Following: C->C ,forward',
    'AMR Line Following:Not Planned',
  ],
  [
    'VuroRecharge',
    { auto_dock_station: 'C1' },
    'Low battery recharge',
    'Low battery recharge:C1',
    'Low battery recharge:C1',
  ],
  ['VuroRelocation', {}, 'Relocalization', 'Relocalization:Not Set', 'Relocalization:Not Set'],
  [
    'VuroBasketUnload',
    { unload_station: 'U' },
    'Bin Unloading:U',
    'Bin Unloading:U',
    'Bin Unloading',
  ],
])('the titles of %s %j', (type, values, ...titles) => {
  const [node, steering] = [made(type, values), { ...world, isSteering: true }]
  expect([
    titleOf(node, world, 'document', made('Program')),
    titleOf(node, steering, 'document', made('Folder')),
    titleOf(node, steering, 'document', made('Program')),
  ]).toEqual(titles)
})

// The target is set here, so only `move_to_command` can be left to ask for.
test('a target needs "Move To", but not in the steering edition', () => {
  const node = made('Vuroagv', { advanced_point: 'C' })
  const missing = (isSteering: boolean) => missingIn(node, { ...world.known, isSteering })
  expect([missing(false), missing(true)]).toEqual([['move_to_command'], []])
})

// Corners 1 and 2 span the rows, 1 and 4 the columns. A single row therefore drops 2 and 3, a
// single column drops 3 and 4, and one place needs just corner 1.
test.each([
  ['3', '4', '1234'],
  ['1', '4', '14'],
  ['3', '1', '12'],
  ['1', '1', '1'],
])('a bin of %s by %s needs the corners %s and its bottom', (rows, cols, corners) => {
  expect(missingIn(made('VuroVisionPick', { rows, cols }), world.known)).toEqual([
    ...[...corners].map((corner) => `corner_pose_${corner}`),
    'center_bottom_pose',
  ])
})

test('a route is its path and target; the stored records only follow', () => {
  // `isFresh` tells a record of the map from a stored one. The map doesn't know `gone`.
  const onMap = (name: string) => (name === 'gone' ? undefined : { name, isFresh: true })
  // Text that can't be parsed has to count as no stored records, not stop the edit.
  let v = { ...valuesOf(made('Vuroagv'), lineFollowing), route_planning_stations: 'no JSON' }
  const apply = (changes: object) => (v = { ...v, ...changes })

  // The second A is refused because it repeats the last station. The final A is accepted, since
  // `gone` lies between.
  for (const name of ['A', 'A', 'gone', 'A']) apply(route.withMiddleAdded(v, name, onMap))
  apply(route.withTarget(v, 'C', onMap))
  expect(v).toMatchObject({ path: 'A->gone->A', path_setting_command: true })
  expect(v.expression[0].value).toBe('agv.hasConnected()==false')
  // `gone` stays in the path but has no record, as neither the map nor the store knows it.
  expect(JSON.parse(v.route_planning_stations)).toEqual(['A', 'A', 'C'].map(onMap))

  // The nameless record is skipped, so B is the target and `gone` the only middle station.
  apply(route.withRoute(v, [{ name: 'gone' }, { name: '' }, { name: 'B' }]))
  expect(v).toMatchObject({ path: 'gone', advanced_point: 'B', move_to_command: true })
  // Now `gone` comes from the stored records, while B is taken from the map, which goes first.
  expect(route.recordsOf(v, onMap)).toEqual([{ name: 'gone' }, onMap('B')])

  apply(route.withMiddleRemoved(v, onMap))
  expect(v).toMatchObject({ path: '', path_setting_command: false, advanced_point: 'B' })
})

test('a document has the path of a route of one station too', () => {
  const node = made('Vuroagv')
  const draft = new Draft([node], node.id, world)
  // Setting the target runs `afterChange`, which stores both path fields even though one station
  // leaves them empty and false.
  draft.set(node.id, route.withRoute(valuesOf(node, lineFollowing), [{ name: 'C' }]))
  const { config } = draft.at().node
  expect(config).toMatchObject({ String_path: '', Bool_path_setting_command: false })
})
