/*
 * Checks the editing functions on entries that are drawn as strings. `parse` turns the drawn start
 * into an entry, the row's change is applied to it, and `draw` turns the result back, so one
 * comparison covers the text and both of its places.
 */
import { expect, test } from 'vitest'
import { erase, insert, moveLeft, moveRight, type Entry } from './edit'

// "[" and "]" stand around the selection, "|" is a caret.
test.each([
  ['types at the caret', '1|2', (entry: Entry) => insert(entry, '.5'), '1.5|2'],
  ['types over the selection', '1[23]4', (entry: Entry) => insert(entry, '0'), '10|4'],
  ['erases the character before the caret', '12|3', erase, '1|3'],
  ['erases the selection and nothing before it', '1[23]4', erase, '1|4'],
  ['erases nothing at the start', '|12', erase, '|12'],
  ['erases a rare character whole', '𠮷𠮷|', erase, '𠮷|'],
  ['goes left', '12|3', moveLeft, '1|23'],
  ['goes left past a rare character', '𠮷|1', moveLeft, '|𠮷1'],
  ['stays at the start', '|12', moveLeft, '|12'],
  ['goes left from where the selection begins', '12[34]', moveLeft, '1|234'],
  ['goes right', '1|23', moveRight, '12|3'],
  ['goes right past a rare character', '1|𠮷', moveRight, '1𠮷|'],
  ['stays at the end', '12|', moveRight, '12|'],
  ['goes right from where the selection begins', '1[234]', moveRight, '12|34'],
])('%s', (_, start, change, end) => {
  expect(draw(change(parse(start)))).toBe(end)
})

/**
 * The opening mark has nothing but text before it, so its index is already `from`. The closing
 * bracket's index counts the opening one as well, hence the 1 taken off: "1[23]4" has them at 1
 * and 4, which gives `from` 1 and `to` 3.
 */
function parse(drawn: string): Entry {
  const from = drawn.search(/[[|]/)
  const to = drawn.includes(']') ? drawn.indexOf(']') - 1 : from
  return { text: drawn.replace(/[[\]|]/g, ''), from, to }
}

const draw = ({ text, from, to }: Entry) =>
  from === to
    ? `${text.slice(0, from)}|${text.slice(from)}`
    : `${text.slice(0, from)}[${text.slice(from, to)}]${text.slice(to)}`
