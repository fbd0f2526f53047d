/*
 * Judges an expression by its text and gives the first fault found as a translated message, or
 * undefined. The special cases come first: a Boolean value, a plain integer, an I/O set in a
 * script line. A text with an operator is then judged by checkOperatorPlacement alone, and one
 * without goes through prefix, illegal characters and brackets. The tokens themselves matter to
 * setsIo, which has to know that a name is an I/O; the other checks see joined text.
 */
import { textOf, type ExpressionToken } from '@/shared/program/expression'
import { t } from '@/texts'

export interface ExpressionRules {
  /** The expression is a line that sets something: an I/O is set by a function. */
  isScriptLine?: boolean
  isOnlyBoolean?: boolean
}

/** "more" and "for" hold no operator. */
const word = (operator: string) =>
  /\w/.test(operator) ? `(?<![\\p{L}\\d_])${operator}(?![\\p{L}\\d_])` : operator
const holds = (text: string, operator: string) => new RegExp(word(operator), 'u').test(text)

const OPERATORS = ['==', '>=', '<=', 'and', 'or', '<', '>']
const INTEGER = /^-?\d+$/
const ILLEGAL = /[`!@#$?:;《》！￥…（）—|【】‘；：”“。，、？]/

/** What is probably wrong with an expression, in words. It judges the text and looks up no names. */
export function checkExpression(
  tokens: readonly ExpressionToken[],
  { isScriptLine, isOnlyBoolean }: ExpressionRules = {},
) {
  const text = textOf(tokens)
  if (isOnlyBoolean) {
    return /^(true|false)$/i.test(text) ? undefined : t('Boolean types can only be true or false!')
  }
  if (INTEGER.test(text)) return
  if (isScriptLine && setsIo(tokens)) {
    return t('Enter the whole expression. An I/O is set by calling a function.')
  }
  if (OPERATORS.some((operator) => holds(text, operator))) return checkOperatorPlacement(text)

  // An empty text leaves prefix undefined and passes everything from here on.
  const [prefix] = text
  const rest = text.slice(1)
  if ((prefix === '~' && !INTEGER.test(rest)) || (prefix === '_' && !/^[a-z\d]+$/i.test(rest))) {
    return t('The expression has a logical error. You can enter it again.')
  }
  const [illegal] = text.match(ILLEGAL) ?? []
  if (illegal) return t('Illegal character "%1". Try to enter the expression again.', illegal)
  return checkBrackets(text)
}

function setsIo(tokens: readonly ExpressionToken[]) {
  const [first, second] = tokens.filter(({ value }) => value !== ' ')
  return first?.tagName === 'Io' && second?.value === '='
}

function checkOperatorPlacement(text: string) {
  // The first of these signs that the text holds decides alone. "<=" and ">=" have to be dealt
  // with before "<" and ">", which they contain.
  const operator = ['==', '>=', '<=', 'and'].find((sign) => holds(text, sign))
  if (operator) {
    const stands = new RegExp(`\\S\\s*${word(operator)}\\s*\\S`, 'u').test(text)
    // The pieces catch a sign too many at the front: " == a == b" has one between two values, but
    // splits into "", "a" and "b", and the empty piece makes it a fault.
    if (stands && !text.split(` ${operator} `).includes('')) return
    return t('Logical error in the expression: %1 usually stands in the middle.', operator)
  }
  if (holds(text, 'or')) {
    if (/^or\b/.test(text)) {
      return t('Logical error in the expression: or usually stands between two values.')
    }
    if (/\S or \S/.test(text)) return
    return t('Logical error in the expression. You can enter it again.')
  }
  for (const sign of ['<', '>'].filter((sign) => text.includes(sign))) {
    // For "a < b >" the sign "<" gives "a " and " b >", both filled; ">" then gives "a < b " and
    // "", which is the fault.
    const [left, right] = text.split(sign)
    if (!left.trim() || !right.trim()) {
      return t('The expression is incomplete: enter two valid values to compare.')
    }
  }
}

function checkBrackets(text: string) {
  const brackets = text.match(/[{}[\]()]/g) ?? []
  if (brackets.length % 2) {
    return t('Enter the whole expression. Check whether every bracket is closed.')
  }
  // With round brackets in the text, "(not)" is a fault unless "()" occurs too; without them
  // "{not}" is looked for.
  const hasLoneNot = /[()]/.test(text)
    ? text.includes('(not)') && !text.includes('()')
    : text.includes('{not}')
  if (hasLoneNot) return t('Logical error in the expression. You can enter it again.')
}
