/*
 * Tests how waypoints, moves and their children react to changes, on small programs written as
 * sketches. `changed` applies changes one after another, each on the result of the last, and the
 * assertions read the nodes that come out. Several tests run the same change on a tree and on a
 * document, as the two sides keep different things.
 */
import { expect, test } from 'vitest'
import { testWorld } from '@test/helpers/kinds'
import { edited, nodesOf } from '@test/helpers/sketch'
import type { Step } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { outlineOf } from '@/program/model/outline'
import { configOf, valuesOf } from '@/program/model/values'
import { textOf, type ExpressionToken } from '@/shared/program/expression'
import { splitTurns } from '../circle/turns'
import { refusalsOf } from '../move/type-change'
import { offeredAt } from '../until/rules'
import { holdsPosition } from '../waypoint/variable'

/**
 * Stands for the tree side; a test that doesn't pass it to `changed` runs in the default world,
 * here a document.
 */
const TREE = testWorld({}, { side: 'tree' })
/**
 * Finds the last node of its type, so in a sketch with two Untils it is the second that is looked
 * at.
 */
const place = ({ nodes }: Pick<Step, 'nodes'>, type: string) =>
  outlineOf(nodes).places.findLast(({ node }) => node.labelName === type)!
const node = (step: Step, type: string) => place(step, type).node

/** Changes the last node of each of these kinds in turn. */
const changed = (sketch: string, changes: [string, Values][], world = testWorld()) =>
  changes.reduce<string | Step>(
    (before, [type, values]) =>
      edited(before, (draft) => draft.set(place(draft, type).id, values), world),
    sketch,
  ) as Step

test('a tree keeps what the other ways of a waypoint hold; a document only the chosen way', () => {
  // The order matters: each way is chosen after the one before has filled its fields, which shows
  // what is left behind.
  const ways: [string, Values][] = [
    ['Waypoint', { type: 'RELATIVE' }],
    ['Waypoint', { relative_last_waypoint: true }],
    ['Waypoint', { type: 'VARIABLE' }],
  ]
  const kept = valuesOf(node(changed('Program(Move(*Waypoint))', ways, TREE), 'Waypoint'))
  expect(kept).toMatchObject({
    waypoint: expect.stringMatching(/_\d/),
    relative_last_waypoint: true,
  })

  const typed = changed('Program(Move(*Waypoint))', ways.slice(0, 1))
  // Turning to an offset drops the taught waypoint from the document.
  expect(typed.delta.removed).toHaveLength(1)
  expect(configOf(node(typed, 'Waypoint'))).toMatchObject({
    String_relative_type: 'INPUT',
    Feature_offset_feature: 'Base',
    Expression_offset_rz: [{ value: '0' }],
  })
  const keys = Object.keys(configOf(node(changed('Program(Move(*Waypoint))', ways), 'Waypoint')))
  // After the last change to VARIABLE, no key of the earlier two ways may remain.
  expect(keys.filter((key) => /offset|waypoint/.test(key))).toEqual([])

  const old = changed(
    'Program(Move(*Waypoint))',
    ways.slice(0, 1),
    testWorld({}, { can: () => false }),
  )
  // Where the world can do none of the optional things, a relative waypoint starts as TEACHING and
  // not as INPUT.
  expect(valuesOf(node(old, 'Waypoint')).relative_type).toBe('TEACHING')
})

test('what stands under the Move of a document follows it; in a tree only the title does', () => {
  const sketch = 'Program(*Move:MOVE_L(Waypoint Direction(Until)))'
  // The Move is changed last, so its feature, speed and type have to replace what its children
  // were given first.
  const changes: [string, Values][] = [
    ['Waypoint', { motionType: 'TOOL' }],
    ['Direction', { directionAxis: 'Z-' }],
    ['Until', { cartesionDeceleration: 2, angularDeceleration: 3 }],
    ['Move', { feature: 'Table', toolSpeed: 0.05, type: 'MOVE_J' }],
  ]
  const seen = (step: Step) => {
    const { feature, toolSpeed, directionExpression } = valuesOf(node(step, 'Direction'))
    return [
      node(step, 'Direction').title,
      feature,
      toolSpeed,
      textOf(directionExpression as ExpressionToken[]),
      valuesOf(node(step, 'Waypoint')).motionType,
      configOf(node(step, 'Until')).Float64_deceleration,
    ]
  }
  const title = 'Direction:TableZ-'
  // The motion type falls back to SHARED, since TOOL doesn't fit a joint move, and the Until's
  // single deceleration is now the angular 3, not the cartesian 2.
  expect(seen(changed(sketch, changes))).toEqual([
    title,
    'Table',
    0.05,
    '{0.0,0.0,-1.0}',
    'SHARED',
    3,
  ])
  // In a tree the title shows the Move's Table while the stored feature stays Base.
  expect(seen(changed(sketch, changes, TREE))).toEqual([title, 'Base', 0.25, '', 'TOOL', undefined])
})

test('the single deceleration of an old Until is that for the type which its Move had', () => {
  // Writes the config directly, to get an Until with the single deceleration alone.
  const old = edited('Program(*Move:MOVE_L(Waypoint(Until)))', (draft) =>
    draft.patch(place(draft, 'Until').id, { config: { Float64_deceleration: 2 } }),
  )
  const step = edited(old, (draft) => draft.set(place(draft, 'Move').id, { type: 'MOVE_J' }))
  const { cartesionDeceleration, angularDeceleration } = valuesOf(node(step, 'Until'))
  // The old 2 was meant for MOVE_L and so stays cartesian; the angular one starts from the Move's
  // joint acceleration.
  expect([cartesionDeceleration, angularDeceleration]).toEqual([
    2,
    valuesOf(node(step, 'Move')).jointAcceleration,
  ])
})

test.each<[Values, boolean]>([
  [{ jointSpeed: 3 }, false],
  [{ toolSpeed: 3, blendRadius: 0.0005 }, true],
  [{ type: 'MOVE_L', toolSpeed: 3 }, false],
  [{ type: 'MOVE_L', blendRadius: 0.0005 }, false],
  [{ type: 'MOVE_L', blendRadius: 0.001, jointSpeed: 3 }, true],
  [{ type: 'MOVE_P', toolSpeed: 3 }, true],
])('a Move with %j is complete: %s', (values, isComplete) => {
  // With a limit of 2, a speed of 3 makes the Move incomplete only if its type uses that speed,
  // and a blend radius of 0.0005 counts for MOVE_L but not for the default type.
  const step = changed(
    'Program(*Move(Waypoint))',
    [['Move', values]],
    testWorld({ limitOf: () => 2 }),
  )
  expect(node(step, 'Move').hasDefined).toBe(isComplete)
})

test('a type is refused once a reason in a tree, and once a child in a document', () => {
  // The two Directions show whether one reason is given twice.
  const children = ['Waypoint', 'Direction', 'Direction'].map((type) => ({
    type,
    hasChildren: true,
  }))
  const firstWords = (side: 'tree' | 'document', to: string) =>
    refusalsOf(side, 'MOVE_L', to, children).map((text) => text.split(' ')[0])
  expect(firstWords('tree', 'MOVE_J')).toEqual(['Direction'])
  expect(firstWords('tree', 'MOVE_S')).toEqual(['Direction', 'Only'])
  // Both Directions and both reasons count in a document: two texts for each reason, where the
  // tree gives one.
  expect(firstWords('document', 'MOVE_S')).toEqual(['Direction', 'Direction', 'Only', 'Only'])
})

test.each([
  ['Direction(Until)', 'DISTANCE'],
  ['Waypoint(Until:REACHED_WAYPOINT)', 'REACHED_WAYPOINT'],
  ['Waypoint(Until:REACHED_WAYPOINT Until)', 'TOOL_CONTACT'],
])('the last Until of %s is offered up to %s', (sketch, last) => {
  // Only the last entry is checked, as it shows how far the list of types reaches for that place.
  const { actionList } = offeredAt(place({ nodes: nodesOf(`Program(Move(${sketch}))`) }, 'Until'))
  expect(actionList.at(-1)).toBe(last)
})

// Six plain numbers or a record with a pose will do; three numbers or an empty value won't.
test.each([
  ['{0.4, 0, 0.3, 3.1, 0, 0}', true],
  ['{pose={0.4,0,0.3,3.1,0,0},joint={0,0,1,0,1,0},tcpOffset={0,0,0,0,0,0}}', true],
  ['{0.4, 0, 0.3}', false],
  ['', false],
])('a variable with the value "%s" can be a position: %s', (value, isOne) => {
  expect(holdsPosition({ name: 'p', type: 1, value }, 6)).toBe(isOne)
})

test('turns are split exactly', () => {
  // Plain subtraction would leave 0.2999999999999998, which toEqual doesn't accept as 0.3.
  expect(splitTurns(2.3)).toEqual({ number_of_turns: 2, decimal_of_turns: 0.3 })
})
