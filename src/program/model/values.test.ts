/*
 * Pins down how a node's stored keys become values by field name, and what an edit writes back.
 * Nodes come either bare from stored, with just the keys a test gives, or from made, where a draft
 * fills in what a new node has. Values are read with valuesOf, changed with withValues or through
 * a draft, and checked in configOf. The later tests follow the same data into renaming, judging,
 * titles and comparison.
 */
import { expect, test } from 'vitest'
import { english, testWorld } from '@test/helpers/kinds'
import { edited, nodesOf } from '@test/helpers/sketch'
import set from '@/nodes/set/kind'
import { nameToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { robotDefault } from '@/shared/robot/robot-default'
import { Draft } from './draft'
import { judged } from './judge'
import { titleOf, withViewFields } from './looks'
import { nodeDataOf, treeFieldsOf, valuesIn } from './parameters'
import { renamed } from './references'
import { areSameNodes } from './same-nodes'
import { configOf, valuesOf, withValues } from './values'

/**
 * The id is 'a' for every node made here, so a test with several nodes has to override it, or a
 * draft couldn't tell them apart.
 */
const stored = (labelName: string, config: object) =>
  ({ labelName, config, id: 'a' }) as ProgramNode
/**
 * The empty draft only serves as the maker; pass another world to change what a new node takes
 * from the arm.
 */
const made = (type: string, world = testWorld()) => new Draft([], '', world).make(type)

// Each row gives the label, the stored keys and the values expected from them. The string '1' is
// read as the number 1, the placeholder for an input as '', and a missing key as the field's
// start, such as 0.02 for the distance. In the last row the names themselves come from the keys.
test.each([
  ['Break', { Int32_keywordType: '1' }, { keywordType: 1 }],
  ['Wait', { Io_digitalInput: '<Input>' }, { digitalInput: '', timeout: 0 }],
  ['Script', { Expression_expression: '', Bool_useFile: true }, { expression: [], use_file: true }],
  ['Move', {}, { feature: 'Base' }],
  ['Until', { String_type: '' }, { type: 'NONE', distance: 0.02 }],
  ['Waypoint', { Waypoint_waypoint_from: 'A' }, { waypointFrom: 'A' }],
  ['Force', { VectorDouble_wrench: ['5.00', 0, 0, 0, 0, 0] }, { wrench: [5, 0, 0, 0, 0, 0] }],
  [
    'InitVariables',
    { Expression_Expression_1: '', Bool_keep_x: true },
    { Expression_1: [], _keep_x: true },
  ],
])('a stored %s with %j has %j', (type, config, values) => {
  expect(valuesOf(stored(type, config))).toMatchObject(values)
})

test('a document has its own keys and words for "nothing"', () => {
  // Nothing chosen is stored differently by field: a placeholder for the signal, but '' for the
  // variable.
  expect(configOf(made('Set'))).toMatchObject({ Io_io: '<Output>', Variable_variable: '' })
  expect([configOf(made('Until')), configOf(made('Script')).Expression_expression]).toEqual([
    {},
    '',
  ])
  // Clearing the tool removes its key instead of storing '', because withValues deletes a dropped
  // field that is back at its start.
  const withTcp = withValues(made('Move'), { tcp: 'Gripper' })
  expect(configOf(withTcp).TCP_tcp).toBe('Gripper')
  expect(configOf(withValues(withTcp, { tcp: '' }))).not.toHaveProperty('TCP_tcp')
})

test('an update of a tree has the parameters that came, in the words of the tree', () => {
  const { programNode, nodeId } = treeFieldsOf(
    withValues(made('Set'), { type: 'INCREMENT_VARIABLE' }),
    english,
    testWorld().known,
  )
  // The tree's word for no variable is '0'. It goes out with hasDefined false, and valuesIn turns
  // it back into ''.
  expect([nodeId, programNode.variable]).toEqual(['SetNode', { value: '0', hasDefined: false }])
  expect(valuesIn(set, programNode)).toMatchObject({ variable: '', io: '' })

  const older = {
    variable: { value: 'n', hasDefined: true },
    strange: { value: 5, hasDefined: true },
  }
  // The tree decides which parameters return: '' goes back as '0', strange passes with its 5
  // although no value was given for it, and output_io_type is left out since the older tree lacks
  // it.
  expect(nodeDataOf(set, older, { variable: '', output_io_type: 'EIP' })).toEqual({
    variable: '0',
    strange: 5,
  })
})

test('a new Move has the usual speeds where the arm tells none', () => {
  // A default of 0 counts as not told, so both speeds fall back to the usual ones, while the
  // acceleration of 2 is taken from the arm.
  const robot = {
    ...robotDefault,
    Joint: { ...robotDefault.Joint, v_joint_default: 0, a_joint_default: 2 },
    Tool: { ...robotDefault.Tool, v_tool_default: 0 },
  }
  expect(valuesOf(made('Move', testWorld({}, { robot })))).toMatchObject({
    jointSpeed: Math.PI / 3,
    jointAcceleration: 2,
    toolSpeed: 0.25,
  })
})

test('keys that are made of a name follow it', () => {
  // The name n sits in two keys and in a token under a third. All three must change together,
  // while the key for m stays. The empty list comes back as '', the document's form of an empty
  // expression.
  const start = stored('InitVariables', {
    Expression_n: [],
    Bool_keep_n: true,
    Expression_m: [nameToken('Variable', 'n')],
  })
  expect(renamed([start], { sort: 'variable', from: 'n', to: 'k' })[0].config).toEqual({
    Expression_k: '',
    Bool_keep_k: true,
    Expression_m: [nameToken('Variable', 'k')],
  })
  // The taught data lies under the waypoint's own name, so the reference, the key and the name
  // inside have to move together.
  const point = stored('Waypoint', { Waypoint_waypoint: 'A', A: { name: 'A' } })
  expect(renamed([point], { sort: 'waypoint', from: 'A', to: 'B' })[0].config).toEqual({
    Waypoint_waypoint: 'B',
    B: { name: 'B' },
  })
})

test('what is not known yet leaves the stored verdict', () => {
  const [move] = nodesOf('Move(Waypoint)')
  const onTable = withValues(move, { feature: 'Table' })
  // Leaving out the answer makes has return undefined, which keeps the stored verdict; true or
  // false replaces it.
  const verdict = (hasDefined: boolean, answer?: boolean) =>
    judged([{ ...onTable, hasDefined }], testWorld({ has: () => answer }).known, 'document')[0]
      .hasDefined
  expect([verdict(true), verdict(false), verdict(true, false), verdict(false, true)]).toEqual([
    true,
    false,
    false,
    true,
  ])
  // This name for the base feature is accepted even though has denies everything it is asked.
  expect(
    judged(
      [withValues(move, { feature: '基座' })],
      testWorld({ has: () => false }).known,
      'document',
    )[0].hasDefined,
  ).toBe(true)
})

test('in a document another choice of a Wait begins afresh; a tree keeps the rest', () => {
  const after = (side: 'tree' | 'document') =>
    edited(
      '*Wait',
      (draft) => {
        // The order matters: the input and timeout must be set before the type changes again, or
        // there would be nothing to keep or clear.
        for (const values of [
          { type: 'DIGITAL_INPUT' },
          { digitalInput: 'DI00', timeout: 3 },
          { type: 'TIME' },
        ])
          draft.set(draft.selected, values)
      },
      testWorld({}, { side }),
    ).nodes[0]
  expect(valuesOf(after('tree'))).toMatchObject({ digitalInput: 'DI00', timeout: 3 })
  expect(valuesOf(after('document')).digitalInput).toBe('')
  // The key itself must go; a timeout reset to its start would still be stored.
  expect(configOf(after('document'))).not.toHaveProperty('Float64_timeout')
})

test.each([
  // Shown, and stored with the first edit.
  [
    'Vuroagv',
    { Float32_max_angle: 0.5 },
    { enable: true },
    {
      Bool_enable: true,
      Bool_forward_flag: true,
      Float32_max_distance: 0.3,
      Float32_max_angle: 0.5,
    },
  ],
  ['VuroRecharge', { Float32_max_speed: 0 }, { auto_charge_min: 0.2 }, { Float32_max_speed: 0.8 }],
  [
    'Script',
    { Bool_useFile: true, String_filePath: 'a.lua' },
    { file_path: 'b.lua' },
    { Bool_use_file: true, String_file_path: 'b.lua' },
  ],
  [
    'RecordTrack',
    { String_filePath: 'a.rec' },
    { interval: 200 },
    { Bool_condition: true, Bool_istitle: false },
  ],
  // What a new one has on, an older one never had.
  [
    'Assignment',
    { Variable_variable: 'n' },
    { expression: [nameToken('Variable', 'm')] },
    { Bool_syncProgramPointer: false },
  ],
  [
    'Assignment',
    { Variable_variable: 'n', String_type: 'OPERATOR' },
    { operatorMessage: 'Hi' },
    { Bool_syncProgramPointer: true },
  ],
  ['Move', { TCP_tcp: 'Gripper' }, { jointSpeed: 0.5 }, { Bool_useActiveTCP: false }],
])('an older %s with %j that gets %j has %j', (type, config, values, expected) => {
  // One edit of a single field is enough to bring the expected keys, including ones the edit
  // didn't name: setting the lowest charge also turns a stored speed of 0 into 0.8.
  const draft = new Draft([stored(type, config)], 'a', testWorld())
  draft.set('a', values)
  const now = configOf(draft.at().node)
  expect(now).toMatchObject(expected)
  // Only the Script row starts with this old key, so that row proves that its value moves to the
  // new key rather than being kept twice.
  expect(now).not.toHaveProperty('Bool_useFile')
})

test('an edit adds nothing to an older node that would change what it means', () => {
  const nodes = [
    stored('Program', {}),
    { ...stored('BeforeStart', {}), id: 'b' },
    { ...stored('Waypoint', {}), id: 'c' },
  ]
  // The three ids differ, so each edit reaches its own node. The absent keys carry meaning:
  // without baseToFeature, for instance, a waypoint stays where it is in the base, and adding it
  // would tie the point to a feature.
  const draft = new Draft(nodes, 'a', testWorld())
  draft.set('a', { loopForever: true })
  draft.set('c', { blendRadius: 0.1 })
  expect(draft.nodes).toHaveLength(3)
  expect(configOf(draft.at('a').node)).not.toHaveProperty('Bool_addBeforeStartSequence')
  expect(configOf(draft.at('c').node)).not.toHaveProperty('VectorDouble_baseToFeature')
})

// The Until row relies on the start distance of 0.02 m, shown as 20.00 mm. The Comment row has a
// line break, which the title shows as a backslash and an n.
test.each([
  ['Comment', { content: 'a\n&lt;"b"' }, `'a\\n&lt;"b"'`],
  ['Loop', { type: 'COUNTER', loopCount: 3, variable: 'Loop_1' }, 'Loop_1 3 times'],
  ['Set', { type: 'DIGITAL_OUTPUT', collisionLevel: 2 }, 'Set <Output>=Off, Collision Level: 2'],
  ['Set', { type: 'ANALOG_OUTPUT_CURRENT', io: 'VO01' }, 'Set VO01=4V'],
  ['Until', { type: 'DISTANCE' }, 'Until Fixed Distance: 20.00 mm'],
  ['Case', { caseNumber: 2 }, 'Case 2'],
])('a %s with %j is titled %s', (type, values, title) => {
  const node = withValues(made(type), values)
  expect(titleOf(node, english)).toBe(title)
  // Whoever else reads the file takes it as markup.
  const [saved] = withViewFields([node], english)
  // Angle brackets are escaped only in the saved title. The Comment row already contains an
  // escaped one, which must not be escaped a second time.
  expect(saved.title).toBe(title.replace('<Output>', '&lt;Output&gt;'))
})

test('a program that a box has written with its keys in another order is the same one', () => {
  const pointAs = (data: object) => stored('Waypoint', { Waypoint_waypoint: 'A', A: data })
  const [name, pose] = ['A', [0.1, 0.2]]
  // Both hold the same name and pose and differ only in key order. The last check adds a third
  // number to the pose, which does count as a difference.
  const [own, written] = [pointAs({ name, pose }), pointAs({ pose, name })]
  expect(areSameNodes([own], [written])).toBe(true)
  expect(areSameNodes([own], [pointAs({ name, pose: [0.1, 0.2, 0] })])).toBe(false)
})
