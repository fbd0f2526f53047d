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
