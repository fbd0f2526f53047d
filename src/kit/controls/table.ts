import { compareCells } from '@/shared/formats/compare'
import { t } from '@/texts'
import type { Read } from '../loaded'

export interface Column<Row> {
  /** Names its slot and, without `text`, the field of the row that it shows. */
  key: string
  /** A table whose columns have none has no head. */
  caption?: string
  text?(row: Row, index: number): string | number | undefined
  /** In px of the design; the others share what is left. */
  width?: number
  align?: 'center' | 'right'
  /** Each cell is a single line, cut at its end. */
  isCut?: boolean
  isSortable?: boolean
  /** The column stays at that edge while the others scroll sideways. All columns need a `width` then. */
  pin?: 'left' | 'right'
}

/** Why a table of what is read may have no rows. */
export function emptyTextOf({ failed, loading }: Pick<Read, 'failed' | 'loading'>) {
  if (failed) return t('The list could not be read.')
  return loading ? t('Loading...') : undefined
}

export const widthOf = (columns: readonly { width?: number }[]) =>
  columns.reduce((sum, { width = 0 }) => sum + width, 0)

export type Sort<Row> = (rows: readonly Row[], key: string, isDescending: boolean) => readonly Row[]

export const cellText = <Row>({ key, text }: Column<Row>, row: Row, index: number) =>
  text ? text(row, index) : (row as Record<string, unknown>)[key]

export function sortBy<Row>(rows: readonly Row[], column: Column<Row>, isDescending: boolean) {
  const cells = rows.map((row, index) => ({ row, cell: cellText(column, row, index) ?? '' }))
  const sign = isDescending ? -1 : 1
  return cells.sort((a, b) => compareCells(a.cell, b.cell) * sign).map(({ row }) => row)
}

/** The column that the rows are sorted by. */
export interface Order {
  key: string
  isDescending: boolean
}

/** What one tap on a head after another gives. */
export type Turns = readonly ('ascending' | 'descending' | 'none')[]

export function nextOrder(now: Order | undefined, key: string, turns: Turns): Order | undefined {
  const last = now?.key === key ? turns.indexOf(now.isDescending ? 'descending' : 'ascending') : -1
  const turn = turns[(last + 1) % turns.length]
  return turn === 'none' ? undefined : { key, isDescending: turn === 'descending' }
}
