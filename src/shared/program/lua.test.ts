/*
 * Checks that a waypoint survives the trip to Lua text and back, and that text which doesn't fit
 * gives zeros or an empty record.
 */
import { expect, test } from 'vitest'
import { parseScriptTable, toScriptLiteral, toScriptTable } from './lua'

test('a waypoint becomes a Lua table, poses first, and is read back', () => {
  const waypoint = {
    featureId: 'the "base" \\ a={1}',
    joint: [0, 1e-7, -1.57],
    pose: [0.1, 0.2, 0.3, 0, 0, 0],
    empty: [],
  }
  // `count` is neither list nor text, and `feature` is written only when it is a list, so both
  // drop out like the null.
  const text = toScriptTable({ ...waypoint, count: 3, feature: 'left out', tcpOffset: null })
  expect(text).toBe(
    String.raw`{pose={0.1,0.2,0.3,0,0,0},joint={0,1e-7,-1.57},featureId="the \"base\" \\ a={1}",empty={}}`,
  )
  expect(parseScriptTable(text)).toEqual(waypoint)
})

test.each([
  ['{ pose={1, x ,3}, speed=2, on=true }', { pose: [1, 0, 3] }],
  ['{}', {}],
  ['pose={1}', {}],
  ['', {}],
])('reads %s', (text, expected) => {
  expect(parseScriptTable(text)).toEqual(expected)
})

test('any value as Lua', () => {
  expect(toScriptLiteral([1, true, 'a', null, { k: [2] }])).toBe('{1,true,"a",nil,{k={2}}}')
})
