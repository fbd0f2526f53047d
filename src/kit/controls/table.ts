export interface Column<Row> {
  /** Names its slot and, without `text`, the field of the row that it shows. */
  key: string
  /** A table whose columns have none has no head. */
  caption?: string
  text?(row: Row, index: number): string | number | undefined
  /** In px of the design; the others share what is left. */
  width?: number
  align?: 'center' | 'right'
  /** One line, cut at its end. */
  isCut?: boolean
  isSortable?: boolean
}

export type Sort<Row> = (rows: readonly Row[], key: string, isDescending: boolean) => readonly Row[]

export const cellText = <Row>({ key, text }: Column<Row>, row: Row, index: number) =>
  text ? text(row, index) : (row as Record<string, unknown>)[key]

const { compare } = new Intl.Collator(undefined, { numeric: true })

/** Numbers by their value, texts as people count: "P2" before "P10". */
export function sortBy<Row>(rows: readonly Row[], column: Column<Row>, isDescending: boolean) {
  const cells = rows.map((row, index) => ({ row, cell: cellText(column, row, index) ?? '' }))
  const order = (a: unknown, b: unknown) =>
    typeof a === 'number' && typeof b === 'number' ? a - b : compare(String(a), String(b))
  return cells.sort((a, b) => order(a.cell, b.cell) * (isDescending ? -1 : 1)).map(({ row }) => row)
}
