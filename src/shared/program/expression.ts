/** A piece of an expression, as programs store it: typed text, or the name of something the control box knows. */
export interface ExpressionToken {
  key: 'string' | 'name'
  tagName: 'String' | 'Io' | 'Variable' | 'Feature' | 'Waypoint'
  value: string
}

export const typedToken = (value: string): ExpressionToken => ({
  key: 'string',
  tagName: 'String',
  value,
})

export const nameToken = (
  tagName: Exclude<ExpressionToken['tagName'], 'String'>,
  value: string,
): ExpressionToken => ({ key: 'name', tagName, value })

export const textOf = (tokens: readonly ExpressionToken[]) =>
  tokens.map(({ value }) => value).join('')

/** A text without tokens of its own: each character is one. */
export const tokensOf = (text: string) => Array.from(text, typedToken)

export const isName = ({ tagName }: ExpressionToken) => !!tagName && tagName !== 'String'

/** Stands for a token that is a name, where a text is read. */
export const NAME = '\0'

export const typedText = (tokens: readonly ExpressionToken[]) =>
  tokens.map((token) => (isName(token) ? NAME : token.value)).join('')

const UNREAD = String.raw`(?<quote>["'])(?:\\.|.)*?\k<quote>|--[^\n]*` // a comment may hold an apostrophe

/**
 * Finds these names in what was typed, outside quotes. Of two that begin at one place the longer counts. A word behind a
 * dot is a key, as in a list of "key = value", and one before a bracket a function.
 */
export function withNames(tokens: readonly ExpressionToken[], names: readonly ExpressionToken[]) {
  const text = typedText(tokens)
  const held = names
    .filter(({ value }) => value && text.includes(value))
    .sort((a, b) => b.value.length - a.value.length)
  if (!held.length) return tokens

  const any = held.map(({ value }) => value.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&')).join('|')
  const word = String.raw`[\p{L}\d_]`
  const name = String.raw`(?<!(?:^|[^.])[.:])(?<name>${any})(?!${word}|\s*\()`
  const key = String.raw`(?<=[{,]\s*)${word}+(?=\s*=(?!=))`
  const picked = tokens.filter(isName)
  const partsOf = (piece: string) =>
    piece.split(/(\0)/).flatMap((part) => {
      if (part === NAME) return picked.shift()!
      return part ? typedToken(part) : []
    })
  const pieces = text.matchAll(new RegExp(`${UNREAD}|${key}|${name}|${word}+|.`, 'gsu'))
  return Array.from(pieces, ({ 0: piece, groups }) =>
    groups!.name ? held.find(({ value }) => value === piece)! : partsOf(piece),
  ).flat()
}

export const KEYWORDS = new Set(
  `and break do else elseif end false for function goto if in local nil not or repeat return then true until while
  xor`.split(/\s+/),
)
export const OPERATORS = ['and', 'or', 'xor', 'not', 'nil', 'true', 'false']
const isNoName = (word: string) => OPERATORS.includes(word) || /^\d+$/.test(word)

const LONGEST_NAME = 4 // words

/** All in a typed text that may be a name: each word outside its quotes, alone and with those that follow. */
export function possibleNames(text: string) {
  const unquoted = text.replace(new RegExp(UNREAD, 'gs'), '""')
  return (unquoted.match(/[\p{L}\d_]+(?: [\p{L}\d_]+)*/gu) ?? []).flatMap((run) =>
    run.split(' ').flatMap((first, from, words) => {
      if (isNoName(first)) return []
      const next = words.slice(from, from + LONGEST_NAME)
      return next.flatMap((word, last) =>
        OPERATORS.includes(word) ? [] : next.slice(0, last + 1).join(' '),
      )
    }),
  )
}
