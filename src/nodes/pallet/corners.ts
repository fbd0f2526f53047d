export const CORNERS = ['cornerPointA', 'cornerPointB', 'cornerPointC', 'cornerPointD'] as const
export type Corner = (typeof CORNERS)[number]

/** Rows run from A to B, columns from A to D. `knowsLines`: the box takes a single row or column without the rest. */
export function neededCorners(
  { row, column }: { row: number; column: number },
  knowsLines = true,
): Corner[] {
  const isNeeded = {
    cornerPointA: true,
    cornerPointB: row !== 1,
    cornerPointC: row !== 1 && column !== 1,
    cornerPointD: column !== 1,
  }
  return CORNERS.filter((name) => isNeeded[name] || !knowsLines)
}
