/*
 * Checks how a failure report of a Lua script becomes a message with a row, how the rows around
 * that row are cut out, and how a row leads to the node whose label stands above it. All of it
 * works on plain strings, so nothing is mocked.
 */
import { expect, test } from 'vitest'
import { excerpt, labelAbove, labelOfLine, readFailure } from './script-error'

const CHUNK = '[string "user_program"]'

// When only the trace names our script, its first place counts: row 7, not 9. The message then
// loses its own "mod.lua:3:" and ends at the line break.
test.each([
  ['quoted', `"${CHUNK}:12: attempt to call a nil value"`, '', 'attempt to call a nil value', 12],
  ['a plain text', 'no such thing', '', 'no such thing', undefined],
  ['a trace without our script', 'lost', 'stack: [C]', 'stack: [C]', undefined],
  [
    'the place only in the trace',
    'mod.lua:3: broken\nmore',
    `stack\n ${CHUNK}:7: in main\n ${CHUNK}:9: x`,
    'broken',
    7,
  ],
  ['a message without a place', 'broken', `${CHUNK}:7: in main`, 'broken', 7],
  ['a marker without a row', `${CHUNK} broken`, '', `${CHUNK} broken`, undefined],
])('reads %s', (_, data, traceback, message, row) => {
  expect(readFailure({ data, traceback })).toEqual(row ? { message, row } : { message })
})

const script = [...Array(30).keys()].map((index) => `row ${index + 1}`).join('\n') + '\n'

// Four rows are shown on each side, and "..." takes the next number: row 20 gives 16 to 24 between
// markers 15 and 25.
test.each([
  [20, 15, 25, true, true],
  [2, 1, 7, false, true],
  [30, 25, 30, true, false],
])('shows the rows around row %i', (row, first, last, isCutBefore, isCutAfter) => {
  const rows = excerpt(script, row)
  expect([rows[0].number, rows.at(-1)!.number]).toEqual([first, last])
  expect([rows[0].text === '...', rows.at(-1)!.text === '...']).toEqual([isCutBefore, isCutAfter])
  expect(rows.find(({ number }) => number === row)!.text).toBe(`row ${row}`)
})

const nested = `setLabel(2, "Program")
setLabel( 3, "Script: a")
--subscript context start
setLabel(1, "not ours")
--subscript context start
setLabel(8, "deeper")
--subscript context end
fails()
--subscript context end
fails()
setLabel(4, "Wait") sleep(nil)`

test.each([
  [1, 2],
  [4, 1], // the label itself is at fault
  [8, 3],
  [10, 3],
  [11, 4],
])('row %i belongs to the node of line %i', (row, line) => {
  expect(labelAbove(nested, row)?.line).toBe(line)
})

test('a node is found by its line, and what has no label by nothing', () => {
  expect(labelOfLine(nested, 4)).toEqual({ line: 4, title: 'Wait', row: 11 })
  expect(labelOfLine(nested, 40)).toBeUndefined()
  expect(labelAbove(script, 9)).toBeUndefined()
})
