import type { PnNames, PnSlotRecord, PnTable } from '../wire/profinet'
import { rowsOf, SLOT_NUMBERS, slotName, type SlotNumber, type SlotRow } from './layout'

/** In the order of their stored codes. */
export const REGISTER_TYPES = ['Signed', 'Unsigned', 'Float', 'Hex'] as const
export type RegisterType = (typeof REGISTER_TYPES)[number]
export const FORMAT_OF_TYPE = {
  Signed: 'Int16',
  Unsigned: 'UInt16',
  Float: 'Float',
  Hex: 'HEX',
} as const

/** What the operator has changed in the address table. Names and types are by the id of their row. */
export interface TableSettings {
  starts: Partial<Record<SlotNumber, number>>
  names: Record<string, string | undefined>
  types: Record<string, RegisterType | undefined>
}

const isBool = (row: SlotRow) => row.originalType === 'Bool'
const isRegister = (row: SlotRow) => row.content === 'register'
const wholeNumber = (value: unknown) => Math.trunc(Number(value)) || 0

// "BoolRegister" can't tell the tool outputs of SLOT6 from the general outputs of the same index. Two further lists
// can: they count all rows of that slot but the reserved ones.
const OUTPUT_LISTS = { ToolDigitalOutput: 'toolOutput', DigitalOutput: 'digitalOutput' } as const
const countedRows = rowsOf(6).filter((row) => row.content)
const isAmbiguous = (row: SlotRow) => row.content === 'digitalOutput' && row.index < 4

/** The rows that a list names. A name without a row is dropped. */
function namedBy(list: PnNames | undefined, rowAt: (index: number) => SlotRow | undefined) {
  return (list?.name ?? []).flatMap((name, place) => {
    const row = rowAt(Number(list!.name_index?.[place] ?? place))
    return row?.canRename ? [{ row, name }] : []
  })
}

export function readTable(table: PnTable = {}): TableSettings {
  const settings: TableSettings = { starts: {}, names: {}, types: {} }
  for (const slot of SLOT_NUMBERS) {
    const record = table[slotName(slot)] ?? {}
    const rowAmong = (isMeant: (row: SlotRow) => boolean) => (index: number) =>
      rowsOf(slot).find((row) => isMeant(row) && row.index === index)
    settings.starts[slot] = wholeNumber(record.start_address)

    const lists = slot === 6 ? [record.ToolDigitalOutput, record.DigitalOutput] : []
    const outputs = lists.flatMap((list) => namedBy(list, (place) => countedRows[place]))
    const bools = namedBy(record.BoolRegister, rowAmong(isBool)).filter(
      ({ row }) => !outputs.some((output) => output.row.index === row.index),
    )
    const registers = namedBy(record.GeneralRegister, rowAmong(isRegister))
    for (const { row, name } of [...bools, ...outputs, ...registers]) settings.names[row.id] = name

    const { type = [], type_index = [] } = record.GeneralRegister ?? {}
    type.forEach((code, place) => {
      const row = rowAmong(isRegister)(Number(type_index[place]))
      if (row && REGISTER_TYPES[code]) settings.types[row.id] = REGISTER_TYPES[code]
    })
  }
  return settings
}

function slotRecord(slot: SlotNumber, { starts, names, types }: TableSettings) {
  const named = rowsOf(slot).filter(({ id }) => names[id] !== undefined)
  const typed = rowsOf(slot).filter(({ id }) => (types[id] ?? 'Signed') !== 'Signed')
  const list = (rows: SlotRow[], indexOf = (row: SlotRow) => row.index) => ({
    name: rows.map(({ id }) => names[id]!),
    name_index: rows.map(indexOf),
  })

  const record: PnSlotRecord = { start_address: wholeNumber(starts[slot]) }
  if (named.some(isBool)) record.BoolRegister = list(named.filter(isBool))
  if (named.some(isRegister) || typed.length) {
    record.GeneralRegister = {
      ...list(named.filter(isRegister)),
      type: typed.map(({ id }) => REGISTER_TYPES.indexOf(types[id]!)),
      type_index: typed.map(({ index }) => index),
    }
  }
  if (named.some(isAmbiguous)) {
    for (const key of ['ToolDigitalOutput', 'DigitalOutput'] as const) {
      const outputs = named.filter(({ content }) => content === OUTPUT_LISTS[key])
      record[key] = list(outputs, (row) => countedRows.indexOf(row))
    }
  }
  return record
}

/** The whole table, as its differences from the layout. */
export const writeTable = (settings: TableSettings): PnTable => ({
  type: 'industry',
  ...Object.fromEntries(SLOT_NUMBERS.map((slot) => [slotName(slot), slotRecord(slot, settings)])),
})
