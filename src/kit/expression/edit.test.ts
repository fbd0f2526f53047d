/*
 * Tests typing, erasing and pasting in an expression whose tokens must stay whole. Each case is a
 * drawing: parse turns it into tokens and a selection, the change runs, and draw turns the result
 * back into a drawing to compare. A drawing shows where one token ends and the next begins, which
 * the plain text would hide.
 */
import { expect, test } from 'vitest'
import { nameToken, textOf, typedToken, type ExpressionToken } from '@/shared/program/expression'
import { insert as insertText } from '../keyboard/edit'
import { erase, applyTextEdit, insert, type Expression } from './edit'

// Tokens are parted by "·", names begin with "$". "[" and "]" stand around the selection, "|" is a caret.
const x = [typedToken('x')]
const call = (now: Expression) =>
  insert(now, [typedToken('sin'), typedToken('(')], [typedToken(')')])
/**
 * Goes the way of the clipboard: the text is edited first, then applyTextEdit finds out what
 * changed. Pasting "a" into "|$aab" gives "aaab", which begins like the old text; the caret at 1
 * tells that three old characters stand behind it, so the new one belongs before the name.
 */
const paste = (text: string) => (now: Expression) =>
  applyTextEdit(now.tokens, insertText({ ...now, text: textOf(now.tokens) }, text))

test.each<[string, string, (now: Expression) => Expression, string]>([
  ['types between two tokens', 'a|·b', (now) => insert(now, x), 'a·x|·b'],
  ['types at the start', '|a·b', (now) => insert(now, x), 'x|·a·b'],
  ['types behind the name that the caret is in', '$di|0·b', (now) => insert(now, x), '$di0·x|·b'],
  ['types over all', '[$di0· and ·b]', (now) => insert(now, x), 'x|'],
  [
    'types over each token that the selection touches',
    'a·$d[i0·b]·c',
    (now) => insert(now, x),
    'a·x|·c',
  ],
  ['leaves the caret between the brackets of a function', 'a|·b', call, 'a·sin·(|·)·b'],
  ['puts a function behind a word', 'tr|ue', call, 'true·sin·(|·)'],

  ['erases the whole name before the caret', 'a·$di0|·b', erase, 'a|·b'],
  ['erases the word that the caret is in', 'a· a|nd ·b', erase, 'a|·b'],
  ['erases nothing at the start', '|a·b', erase, '|a·b'],
  ['erases what is selected and nothing before it', 'a·[$di0]·b', erase, 'a|·b'],
  ['erases each token that the selection touches', 'a·$d[i0· an]d ·b', erase, 'a|·b'],
  ['erases all', '[a·b]', erase, '|'],

  ['takes over pasted text by characters', 'a|·c', paste('bb'), 'a·b·b|·c'],
  ['pastes behind a name, not into it', '$aa|b', paste('a'), '$aab·a|'],
  ['pastes before a name that begins alike', '|$aab', paste('a'), 'a|·$aab'],
  ['pastes over a name', 'a·[$di0]', paste('b'), 'a·b|'],
])('%s', (_, start, change, end) => {
  expect(draw(change(parse(start)))).toBe(end)
})

test('a key with wires erases a name whole', () => {
  const tokens = [typedToken('a'), nameToken('Io', 'di0'), typedToken('b')]
  // Backspace took the "0" of "adi0b" and left the caret at 3. The edit thus covers places 3 to 4,
  // which touches the name, and the whole name goes.
  expect(draw(applyTextEdit(tokens, { text: 'adib', from: 3, to: 3 }))).toBe('a|·b')
  // The same with the delete key: "d" is gone behind a caret at 1, so places 1 to 2 were touched.
  expect(draw(applyTextEdit(tokens, { text: 'ai0b', from: 1, to: 1 }))).toBe('a|·b')
})

function parse(drawn: string): Expression {
  // Without the signs that part tokens and mark names, the index of a mark counts characters of
  // the text, as from and to do.
  const places = drawn.replace(/[·$]/g, '')
  const from = places.search(/[[|]/)
  // The "[" before it takes up one place. "a·$d[i0·b]·c" becomes "ad[i0b]c": from is 2, "]" is at
  // 6, so to is 5.
  const to = places.includes(']') ? places.indexOf(']') - 1 : from
  const words = drawn.replace(/[[\]|]/g, '').split('·')
  return { tokens: words.filter(Boolean).map(read), from, to }
}

const read = (word: string) =>
  word.startsWith('$') ? nameToken('Io', word.slice(1)) : typedToken(word)

function draw({ tokens, from, to }: Expression) {
  expect(to).toBe(from)
  // A token counts as before the caret when it ends there or earlier; one that the caret is in
  // would be drawn behind it.
  const isBefore = (index: number) => textOf(tokens.slice(0, index + 1)).length <= from
  const write = ({ key, value }: ExpressionToken) => (key === 'name' ? '$' : '') + value
  const before = tokens.filter((_, index) => isBefore(index)).map(write)
  const after = tokens.filter((_, index) => !isBefore(index)).map(write)
  return `${before.join('·')}|${before.length && after.length ? '·' : ''}${after.join('·')}`
}
