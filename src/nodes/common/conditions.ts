import type { Known, Wording } from '@/program/model/world'
import { textOf, type ExpressionToken } from '@/shared/program/expression'

interface Condition {
  expression: ExpressionToken[]
}

/** For titles and scripts. */
export const signOf = (compareOperator: string) => (compareOperator === 'LESS_THAN' ? '<' : '>')

/** A threshold is in the unit of its input. */
export const thresholdText = (
  input: string,
  compareOperator: string,
  threshold: number,
  { isVoltage }: Wording,
) => `${signOf(compareOperator)}${threshold}${isVoltage?.(input) === false ? 'mA' : 'V'}`

export const withExpression = (word: string, { expression }: Condition) =>
  expression.length ? `${word} ${textOf(expression)}` : word

/** The box judges whether it is exactly one expression. An empty one is for `needs`. */
export const isMalformed = (expression: ExpressionToken[], known: Known) =>
  expression.length > 0 && known.isValid(expression) === false

/** The names of the fields whose expression is malformed. */
export const malformedIn = <Name extends string>(
  values: Readonly<Record<Name, ExpressionToken[]>>,
  known: Known,
  ...names: Name[]
) => names.filter((name) => isMalformed(values[name], known))

export const refusedExpression = (v: Readonly<Condition>, known: Known) =>
  malformedIn(v, known, 'expression')
