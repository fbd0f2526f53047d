import type { Known } from '@/program/model/world'
import { textOf, type ExpressionToken } from '@/shared/program/expression'

interface Condition {
  expression: ExpressionToken[]
}

export const withExpression = (word: string, { expression }: Condition) =>
  expression.length ? `${word} ${textOf(expression)}` : word

/** The box judges what a branch depends on. */
export const refusedExpression = ({ expression }: Condition, known: Known): 'expression'[] =>
  expression.length && known.isValid(expression) === false ? ['expression'] : []
