import { SLOTS, type SlotNumber, type SlotRow } from '@/shared/profinet/layout'
import type { RegisterType, TableSettings } from '@/shared/profinet/table'
import { t, tr } from '@/texts'

/** A line of a slot's table. Without `row` it heads a group. */
export interface Line {
  name: string
  dataType: string
  row?: SlotRow
  addressOffset?: number
  /** The type of a general register. */
  type?: RegisterType
  /** The register before it is a Float, which takes this one too. */
  isSecondHalf?: boolean
  canBeFloat?: boolean
}

/** Bits are called the same in every language. */
export function defaultName({ name, originalType, showsIndex, index }: SlotRow) {
  if (name.includes('%1')) return tr(name, index + 1)
  return (originalType === 'Bool' ? name : tr(name)) + (showsIndex ? `[${index}]` : '')
}

export function linesOf(slot: SlotNumber, { starts, names, types }: TableSettings): Line[] {
  const typeOf = (row?: SlotRow) =>
    row?.content === 'register' ? (types[row.id] ?? 'Signed') : undefined

  return SLOTS[slot].groups.flatMap(({ title, rows }) => {
    const lines = rows.map((row, place): Line => {
      const [before, next] = [rows[place - 1], rows[place + 1]]
      return {
        row,
        name: names[row.id] ?? defaultName(row),
        dataType: tr(row.dataType ?? row.originalType),
        addressOffset:
          row.rowOffset === undefined ? undefined : (starts[slot] ?? 0) + row.rowOffset,
        type: typeOf(row),
        isSecondHalf: typeOf(before) === 'Float',
        canBeFloat: !!next && typeOf(next) !== 'Float',
      }
    })
    if (!title) return lines
    const dataType = t('Array[%1..%2] of Bool', rows[0].index, rows.at(-1)!.index)
    return [{ name: tr(title), dataType }, ...lines]
  })
}
