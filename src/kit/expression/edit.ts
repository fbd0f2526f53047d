import { textOf, tokensOf, type ExpressionToken } from '@/shared/program/expression'
import type { Entry } from '../keyboard/edit'

/** An expression and what is selected in it: places count the characters of its text. */
export interface Expression {
  tokens: readonly ExpressionToken[]
  from: number
  to: number
}

/** Types over the selection, and leaves `behind` after the caret. Tokens stay whole: inside one means behind it. */
export function insert(
  expression: Expression,
  typed: readonly ExpressionToken[],
  behind: readonly ExpressionToken[] = [],
): Expression {
  const { tokens, from } = expression.from < expression.to ? erase(expression) : expression
  const place = countBefore(tokens, from)
  const before = [...tokens.slice(0, place), ...typed]
  return caretBehind(before, [...behind, ...tokens.slice(place)])
}

/** Removes every token that the selection touches, or the one before the caret. */
export function erase({ tokens, from, to }: Expression): Expression {
  const first = countBefore(tokens, from < to ? from + 1 : from) - 1
  return caretBehind(tokens.slice(0, Math.max(0, first)), tokens.slice(countBefore(tokens, to)))
}

/** Does to the tokens what was done to their text: by a keyboard with wires, or from the clipboard. */
export function applyTextEdit(tokens: readonly ExpressionToken[], { text, to }: Entry): Expression {
  const old = textOf(tokens)
  const end = old.length - (text.length - to) // what stands behind the caret was there before
  let from = 0
  while (from < Math.min(end, to) && old[from] === text[from]) from++
  return insert({ tokens, from, to: end }, tokensOf(text.slice(from, to)))
}

function caretBehind(
  before: readonly ExpressionToken[],
  after: readonly ExpressionToken[],
): Expression {
  const caret = textOf(before).length
  return { tokens: [...before, ...after], from: caret, to: caret }
}

/** How many tokens begin before a place. */
function countBefore(tokens: readonly ExpressionToken[], place: number) {
  let start = 0
  const found = tokens.findIndex(({ value }) => {
    if (start >= place) return true
    start += value.length
    return false
  })
  return found < 0 ? tokens.length : found
}
