import {
  isName,
  KEYWORDS,
  NAME,
  typedText,
  withNames,
  type ExpressionToken,
} from '@/shared/program/expression'
import { quote } from './quote'

/** A piece of Lua. */
export interface Word {
  sort: 'name' | 'number' | 'text' | 'keyword' | 'sign'
  code: string
}

/** Gives the Lua for the value of something that the box knows by name. */
export type Naming = (token: Pick<ExpressionToken, 'tagName' | 'value'>) => string

/** The keyboard has them, and Lua hasn't. */
const SIGNS: Record<string, string | undefined> = { '≤': '<=', '≥': '>=', '≠': '~=' }

const ESCAPE = String.raw`\\(?:[abfnrtvz\\"'\n]|x\p{AHex}{2}|u\{\p{AHex}{1,7}\}|25[0-5]|2[0-4]\d|[01]\d\d|\d\d?(?!\d))`
const WORD = new RegExp(
  [
    String.raw`(?<blank>\s+|--\[(?<c>=*)\[[^]*?\]\k<c>\]|--(?!\[=*\[)[^\r\n]*)`,
    String.raw`(?<text>"(?:[^"\\\r\n]|${ESCAPE})*"|'(?:[^'\\\r\n]|${ESCAPE})*'|\[(?<t>=*)\[[^\0]*?\]\k<t>\])`,
    String.raw`(?<number>(?:0[xX]\p{AHex}+|(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?)(?![\w.]))`,
    String.raw`(?<name>[\p{L}_][\p{L}\d_]*)`,
    String.raw`\.\.\.?|[<>=~]=|<<|>>|//|::|(?!--|\[=*\[)[-+*/%^#&~|<>=(){}\[\];:,.≤≥≠\0]`,
  ].join('|'),
  'guy',
)

/** Nothing where the tokens hold what Lua can't read. Comments are left out. `known`: names that count as typed too. */
export function wordsOf(
  given: readonly ExpressionToken[],
  naming: Naming,
  known: readonly ExpressionToken[] = [],
) {
  if (!given.every((token) => typeof token?.value === 'string' && !token.value.includes(NAME)))
    return
  const tokens = withNames(given, known)
  const names = tokens.filter(isName)
  const source = typedText(tokens)
  // Within quotes a name is only its text.
  const asText = () => quote(names.shift()!.value).slice(1, -1).replaceAll("'", "\\'")

  const words: Word[] = []
  let length = 0
  for (const { 0: code, groups = {} } of source.matchAll(WORD)) {
    length += code.length
    if (groups.blank) code.replaceAll(NAME, asText)
    else if (groups.text) words.push({ sort: 'text', code: code.replaceAll(NAME, asText) })
    else if (groups.number) words.push({ sort: 'number', code })
    else if (code === NAME) words.push({ sort: 'name', code: naming(names.shift()!) })
    else if (!groups.name) words.push({ sort: 'sign', code: SIGNS[code] ?? code })
    else if (KEYWORDS.has(code)) words.push({ sort: 'keyword', code })
    else if (/^\w+$/.test(code)) words.push({ sort: 'name', code })
    else words.push({ sort: 'name', code: naming({ tagName: 'Variable', value: code }) })
  }
  return length === source.length ? words : undefined
}
