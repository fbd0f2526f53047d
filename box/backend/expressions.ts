import type { ExpressionToken } from '@/shared/program/expression'
import { fits, isRecord, text } from '@/shared/wire/shape'

// Lua's grammar of one expression, with the keyboard's "≤", "≥" and "xor". It defines no functions.

const WORD = new RegExp(
  [
    /\s+/,
    /"(?:[^"\\\n]|\\(?:[abfnrtvz\\"'\n]|x\p{AHex}{2}|u\{\p{AHex}+\}|\d))*"/u,
    /'(?:[^'\\\n]|\\(?:[abfnrtvz\\"'\n]|x\p{AHex}{2}|u\{\p{AHex}+\}|\d))*'/u,
    /\.?\d(?:[eE][+-]|[\w.])*/,
    /[A-Za-z_]\w*/,
    /--|\.\.|[<>=~]=|<<|>>|\/\/|[^]/, // a comment is one word, and fits nowhere
  ]
    .map(({ source }) => source)
    .join('|'),
  'gu',
)
const NUMBER = /^(0[xX][\da-fA-F]+|(\d+\.?\d*|\.\d+)([eE][+-]?\d+)?)$/
const words = (list: string) => new Set(list.split(' '))
const UNARY = words('not - # ~')
const BINARY = words('+ - * / // % ^ .. < > <= >= == ~= ≤ ≥ & | ~ << >> and or xor')
const CONSTANTS = words('nil true false')
const KEYWORDS = words(
  'and break do else elseif end false for function goto if in local nil not or repeat return then true until while xor',
)
const DEEPEST = 190 // Lua gives up at 200

const isName = (word = '') => /^[A-Za-z_]/.test(word) && !KEYWORDS.has(word)
const isText = (word = '') => /^["']./s.test(word)

/** Each function reads its part, and says whether that was there and whole. */
function parses(all: string[]) {
  let place = 0
  let depth = 0
  const take = (fits: (word: string) => boolean) =>
    place < all.length && fits(all[place]) && !!++place
  const takes = (wanted: string) => take((word) => word === wanted)

  function expression(): boolean {
    if (++depth > DEEPEST) return false
    do {
      while (take((word) => UNARY.has(word)));
      if (!operand()) return false
    } while (take((word) => BINARY.has(word)))
    depth--
    return true
  }

  function operand() {
    if (take((word) => NUMBER.test(word) || CONSTANTS.has(word) || isText(word))) return true
    if (takes('{')) return table()
    return (takes('(') ? expression() && takes(')') : take(isName)) && suffixes()
  }

  function suffixes(): boolean {
    for (let isWhole = true; isWhole;) {
      if (takes('.')) isWhole = take(isName)
      else if (takes('[')) isWhole = expression() && takes(']')
      else if (takes(':')) isWhole = take(isName) && callArguments()
      else if (['(', '{'].includes(all[place]) || isText(all[place])) isWhole = callArguments()
      else return true
    }
    return false
  }

  function callArguments() {
    if (take(isText)) return true
    if (takes('{')) return table()
    if (!takes('(')) return false
    if (takes(')')) return true
    do if (!expression()) return false
    while (takes(','))
    return takes(')')
  }

  function table() {
    while (!takes('}')) {
      if (isName(all[place]) && all[place + 1] === '=') place += 2
      else if (takes('[') && !(expression() && takes(']') && takes('='))) return false
      if (!expression() || !(takes(',') || takes(';') || all[place] === '}')) return false
    }
    return true
  }

  return expression() && place === all.length
}

const verdicts = new WeakMap<readonly ExpressionToken[], boolean>()

/** Exactly one expression. Whether its names exist is not asked. */
export function isExpression(tokens: readonly ExpressionToken[]) {
  if (!verdicts.has(tokens)) {
    const code = tokens
      .map((token) => (token.tagName === 'String' ? token.value : ' name '))
      .join('')
    verdicts.set(tokens, parses(code.match(WORD)?.filter((word) => word.trim()) ?? []))
  }
  return verdicts.get(tokens)!
}

/** Of a node's `config`, whose values no type describes. */
export const hasWholeTokens = (config: unknown) =>
  !isRecord(config) ||
  Object.entries(config).every(
    ([key, value]) =>
      !key.startsWith('Expression_') ||
      !Array.isArray(value) ||
      fits<ExpressionToken[]>(value, [{ value: text }]),
  )
