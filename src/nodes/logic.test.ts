import { expect, test } from 'vitest'
import { testWorld } from '@test/helpers/kinds'
import { edited, nodesOf } from '@test/helpers/sketch'
import { isExpression } from '@box/script/expression'
import { Draft } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { judged } from '@/program/model/judge'
import type { Sort } from '@/program/model/named'
import { childrenOf, everyNode } from '@/program/model/outline'
import { keysUsedBy, renamed } from '@/program/model/references'
import { valuesOf } from '@/program/model/values'
import { nameToken, textOf, tokensOf } from '@/shared/program/expression'
import ifKind from './if/kind'

const world = testWorld({
  isValid: (expression) => isExpression(expression, () => [nameToken('Io', 'Door open')]),
})

function made(type: string, values: Values) {
  const draft = new Draft([], '', world)
  return draft.make(type, values, [draft.make('Halt')])
}
const isComplete = (type: string, values: Values) =>
  judged([made(type, values)], world.known, 'tree')[0].hasDefined

test.each<[string, string, Values]>([
  ['Loop', 'expression', { type: 'EXPRESSION' }],
  ['Wait', 'expression', { type: 'EXPRESSION_INPUT' }],
  ['Set', 'expression', { type: 'EXPRESSION_OUTPUT', io: 'DO00' }],
  ['Set', 'increment_expression', { type: 'INCREMENT_VARIABLE', variable: 'n' }],
  ['Assignment', 'expression', { variable: 'n' }],
  ['InitVariables', 'n', {}],
  ['Direction', 'directionExpression', { directionType: 'EXPRESSION', useSharedFeature: true }],
  ['Until', 'expression', { type: 'EXPRESSION' }],
  ['Until', 'expressionDistance', { type: 'DISTANCE', useExpression: true }],
  [
    'Waypoint',
    'offset_rz',
    { type: 'RELATIVE', relative_type: 'INPUT', relative_last_waypoint: true },
  ],
])('a %s is incomplete while its %s is malformed', (type, field, values) => {
  const having = (text: string) => isComplete(type, { ...values, [field]: tokensOf(text) })
  expect([having('1 + 2'), having('1 +'), having('1) halt(')]).toEqual([true, false, false])
})

test('an expression of another way of the node is not judged', () => {
  const wrong = tokensOf('1 +')
  expect(isComplete('Until', { type: 'TOOL_CONTACT', expression: wrong })).toBe(true)
  const offset = { type: 'RELATIVE', relative_last_waypoint: true, offset_x: wrong }
  const byVariable = { offset_type: 'VARIABLE', offset_variable: 'n' }
  expect(isComplete('Waypoint', { ...offset, relative_type: 'INPUT', ...byVariable })).toBe(true)
})

test('the text of an Event is judged, keeps what it names, and follows a new name', () => {
  const having = (expressionValue: string) => isComplete('Event', { expressionValue })
  expect(['Door open and n > 1', 'n >', ''].map(having)).toEqual([true, false, false])

  const event = made('Event', { expressionValue: 'n > nn and t == "n"' })
  expect(keysUsedBy([event])).toContain('variable nn')
  const [next] = renamed([event], { sort: 'variable', from: 'n', to: 'count' })
  expect(valuesOf(next).expressionValue).toBe('count > nn and t == "n"')
})

test('a typed name follows the variable, or else a signal of that name', () => {
  const nodes = [
    made('Assignment', { variable: 'n' }),
    made('If', { expression: tokensOf('n > nn and p.n == "n" or Door') }),
    made('If', { expression: tokensOf('Door open and Door-1') }),
  ]
  const after = (sort: Sort, from: string, place = 1) =>
    textOf(valuesOf(renamed(nodes, { sort, from, to: 'new' })[place], ifKind).expression)
  expect(after('variable', 'n')).toBe('new > nn and p.n == "n" or Door')
  expect(after('signal', 'Door')).toBe('n > nn and p.n == "n" or new')
  expect(after('signal', 'n')).toBe('n > nn and p.n == "n" or Door')
  expect(after('signal', 'Door-1', 2)).toBe('Door open and new')
  expect(after('signal', 'Door', 2)).toBe('Door open and new-1')
  expect(after('signal', 'Door open', 2)).toBe('new and Door-1')
})

test.each([
  ['If(Halt) ElseIf(Halt) Else(Halt)', ''],
  ['If(Halt) Comment Else(Halt)', ''], // the Comment is suppressed
  ['If(Halt) Halt ElseIf(Halt) Else(Halt)', 'ElseIf'],
  ['Else(Halt) If(Halt)', 'Else'],
  ['If(Halt) Else(Halt) ElseIf(Halt)', 'ElseIf'],
])('of %s the branch "%s" is parted from its If', (sketch, parted) => {
  const [folder] = nodesOf(`Folder(${sketch})`)
  const children = childrenOf(folder).map((node) => ({
    ...node,
    disabled: node.labelName === 'Comment',
    config: { Expression_expression: tokensOf('true') },
  }))
  const nodes = everyNode(judged([{ ...folder, children }], world.known, 'document'))
  const incomplete = nodes.filter(({ hasDefined }) => !hasDefined).map(({ labelName }) => labelName)
  expect(incomplete).toEqual(parted ? ['Folder', parted] : [])
})

test('in a document another action of a Set begins afresh, but another output does not', () => {
  const after = (side: 'tree' | 'document', ...changes: Values[]) => {
    const world = testWorld({}, { side })
    const step = changes.reduce<Parameters<typeof edited>[0]>(
      (before, values) => edited(before, (draft) => draft.set(draft.selected, values), world),
      'Program(*Set)',
    ) as ReturnType<typeof edited>
    return valuesOf(childrenOf(step.nodes[0])[0])
  }
  const analog = { type: 'ANALOG_OUTPUT_CURRENT', io: 'AO02', aoValue: 7 }
  const voltage = { type: 'ANALOG_OUTPUT_VOLTAGE', io: 'AO00' }
  expect(after('document', analog, voltage)).toMatchObject({ ...voltage, aoValue: 7 })
  expect(after('document', analog, { type: 'NO_ACTION' })).toMatchObject({ io: '', aoValue: 4 })
  expect(after('tree', analog, { type: 'NO_ACTION' }).aoValue).toBe(7)
})
