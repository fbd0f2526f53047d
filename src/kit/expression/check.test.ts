/*
 * Pins down which message checkExpression gives for a text, or undefined where it finds no fault.
 * Plain texts are cut into tokens with tokensOf and run through one table; the Boolean rule and
 * the script-line rule have tests of their own, since both are options. The messages are compared
 * in English, so a changed wording has to be changed here as well.
 */
import { expect, test } from 'vitest'
import { nameToken, tokensOf, typedToken } from '@/shared/program/expression'
import { checkExpression } from './check'

const middle = (operator: string) =>
  `Logical error in the expression: ${operator} usually stands in the middle.`
const OR_FIRST = 'Logical error in the expression: or usually stands between two values.'
const NOT_LOGICAL = 'Logical error in the expression. You can enter it again.'
const PREFIX = 'The expression has a logical error. You can enter it again.'
const INCOMPLETE = 'The expression is incomplete: enter two valid values to compare.'
const BRACKETS = 'Enter the whole expression. Check whether every bracket is closed.'
const illegal = (character: string) =>
  `Illegal character "${character}". Try to enter the expression again.`

// The expected message comes first, then the texts that must give it. Some texts hold two faults
// and so fix the order of the checks: "f(a，b" has an illegal comma and an open bracket, and the
// comma is reported.
test.each([
  [undefined, ['', '10', '-3', '~5', '_abc', 'true', 'a + sin(b)', 'f()', '(a)', "a'b"]],
  [undefined, ['more = 2', 'for i = 1, 3 do', 'order', 'color + band', 'x = a or order']],
  [undefined, ['a == b', 'a==b', 'a >= b', 'a and b', 'a or b', 'a xor b', 'x < 5', 'a<b>c']],
  [middle('=='), ['== b', 'a == ', ' == a == b']],
  [middle('>='), ['>= b', 'a >= ']],
  [middle('<='), ['<= b']],
  [middle('and'), ['and b', 'a and ']],
  [OR_FIRST, ['or b']],
  [NOT_LOGICAL, ['a or', '(not)', '{not}']],
  [INCOMPLETE, ['a <', '> b', 'a < b >']],
  [PREFIX, ['~a', '~', '_a+b', '_']],
  [illegal(':'), ['a:b', 'a:b!']],
  [illegal('，'), ['f(a，b']],
  [BRACKETS, ['(a', 'a[1))', 'f(x}}']],
])('%s', (fault, texts) => {
  // The text stands on both sides, so a failure names the text that caused it.
  for (const text of texts) expect([text, checkExpression(tokensOf(text))]).toEqual([text, fault])
})

test('a Boolean value is true or false and nothing else', () => {
  const check = (text: string) => checkExpression(tokensOf(text), { isOnlyBoolean: true })
  expect(['TRUE', 'false'].map(check)).toEqual([undefined, undefined])
  const fault = 'Boolean types can only be true or false!'
  expect(['1', '', 'true and false'].map(check)).toEqual([fault, fault, fault])
})

test('a line of script sets no I/O by "="', () => {
  const line = [nameToken('Io', 'DO00'), ...[' ', '=', ' ', '1'].map(typedToken)]
  expect(checkExpression(line, { isScriptLine: true })).toMatch('by calling a function')
  expect(checkExpression(line)).toBeUndefined()
  // Name and space alone: with the space dropped nothing follows the name, so no "=" is found.
  expect(checkExpression(line.slice(0, 2), { isScriptLine: true })).toBeUndefined()
})
