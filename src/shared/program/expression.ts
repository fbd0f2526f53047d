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

/** Finds these names in a plain text, outside its quotes. Of two that begin at one place the longer counts. */
export function splitIntoTokens(text: string, names: ExpressionToken[]) {
  const longestFirst = names
    .filter(({ value }) => value)
    .sort((a, b) => b.value.length - a.value.length)
  const tokens: ExpressionToken[] = []
  for (let rest = text; rest;) {
    const found = longestFirst.find(
      ({ value }) => rest.startsWith(value) && !/^[\p{L}\d_]/u.test(rest.slice(value.length)),
    )
    const [typed] = /^(["'])(?:\\.|.)*?\1|^[\p{L}\d_]+|^./su.exec(rest)!
    tokens.push(found ?? typedToken(typed))
    rest = rest.slice(tokens.at(-1)!.value.length)
  }
  return tokens
}

const LONGEST_NAME = 4 // words

/** All in a plain text that may be a name: each word outside its quotes, alone and with those that follow. */
export function possibleNames(text: string) {
  const unquoted = text.replace(/(["'])(?:\\.|.)*?\1/gs, '""')
  return (unquoted.match(/[\p{L}\d_]+(?: [\p{L}\d_]+)*/gu) ?? []).flatMap((run) =>
    run.split(' ').flatMap((_, from, words) => {
      const next = words.slice(from, from + LONGEST_NAME)
      return next.map((_, last) => next.slice(0, last + 1).join(' '))
    }),
  )
}
