import { Matrix, SingularValueDecomposition } from 'ml-matrix'
import type { Vector } from '@/shared/geometry/frame'

/**
 * The unknowns with which the rows come nearest to their values. Nothing when the rows don't determine them: when
 * they tell less than `weakest` as much about one direction as about the best known one.
 */
export function leastSquares(rows: readonly Vector[], values: Vector, weakest = 1e-3) {
  const unknowns = rows[0]?.length ?? 0
  if (!unknowns || rows.length < unknowns || values.length !== rows.length) return undefined
  const isWhole = (row: Vector) => row.length === unknowns && row.every(Number.isFinite)
  if (!rows.every(isWhole) || !values.every(Number.isFinite)) return undefined

  const parts = new SingularValueDecomposition(new Matrix(rows.map((row) => [...row])))
  if (!(parts.diagonal.at(-1)! > weakest * parts.diagonal[0])) return undefined
  return parts.solve(Matrix.columnVector([...values])).to1DArray()
}
