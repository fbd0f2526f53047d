import { tokens } from '@/program/model/fields'
import { knownIn } from '@/program/model/judge'
import { namesIn } from '@/program/model/references'
import type { ExpressionToken } from '@/shared/program/expression'
import { fits, isRecord, text } from '@/shared/wire/shape'
import type { Box } from '../box'

/** Whether the tokens are one expression, and the box has all that it names. */
export function isValidExpression({ tree }: Box, expression: ExpressionToken[]) {
  // The Loop of a counter may be in a document, which the box doesn't see.
  const known = knownIn([], { ...tree.world.known, isBrought: undefined })
  return (
    known.isValid(expression) &&
    namesIn(tokens(), expression).every(({ sort, name }) =>
      sort === 'waypoint' ? known.isTaught(name) : known.has(sort, name),
    )
  )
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
