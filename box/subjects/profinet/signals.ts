import { rowsOf, type SlotRow } from '@/shared/profinet/layout'
import { FORMAT_OF_TYPE, type RegisterType, type TableSettings } from '@/shared/profinet/table'
import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { pinName } from '../signals/pins'
import { boolRegister, numberRegister } from '../signals/registers'
import type { Side, SignalSource } from '../signals/table'

function registerAt(row: SlotRow, side: Side) {
  const kind = row.originalType === 'Bool' ? 'Bool' : 'Word'
  return { row, side, pin: pinName(`PN_${kind}${side === 'input' ? 'In' : 'Out'}`, row.index) }
}

/** The rows that programs can use. The table of signals holds their names. */
const REGISTERS = [
  ...rowsOf(5).map((row) => registerAt(row, 'input')),
  ...rowsOf(4).map((row) => registerAt(row, 'output')),
]

function sourceOf(
  box: Box,
  { row, side, pin }: (typeof REGISTERS)[number],
  type: RegisterType = 'Signed',
): SignalSource {
  const { index, originalType } = row
  const register =
    originalType === 'Bool'
      ? { type: IoType.BOOLEAN, ...boolRegister(box, side, index) }
      : numberRegister(box, index, FORMAT_OF_TYPE[type])
  return {
    defaultName: pin,
    side,
    interfaceType: InterfaceType.profinet,
    index,
    view: 'PROFINET',
    ...register,
  }
}

/** All while the service is on; else those that somebody has set up. */
export function profinetSignals(box: Box) {
  const { profinet, signals } = box.installation.data
  const used = REGISTERS.filter(({ pin }) => profinet.isOn || signals[pin])
  return used.map((one) => sourceOf(box, one, profinet.table.types[one.row.id]))
}

function givenName({ installation }: Box, pin: string) {
  const name = installation.data.signals[pin]?.name
  return name === pin ? undefined : name
}

export function tableOf(box: Box): TableSettings {
  const { table } = box.installation.data.profinet
  const names = { ...table.names }
  for (const { row, pin } of REGISTERS) names[row.id] = givenName(box, pin) ?? names[row.id]
  return { ...table, names }
}

/** Takes all of a table or, if a name is taken, nothing. */
export function storeTable(box: Box, table: TableSettings) {
  const { installation, signals } = box
  const renamed = REGISTERS.map(({ row, pin }) => ({ pin, name: table.names[row.id] || undefined }))
    .filter(({ pin, name }) => name !== givenName(box, pin))
    .map(({ pin, name = pin }) => ({ pin, name }))
  for (const { pin, name } of renamed) signals.refuseTaken(name, pin)
  if (new Set(renamed.map(({ name }) => name)).size < renamed.length)
    throw new Refusal(400, 'Two rows have one name', '名称重复')

  const names = { ...table.names }
  for (const { row } of REGISTERS) if (names[row.id]) delete names[row.id]
  installation.set({
    profinet: { ...installation.data.profinet, table: { ...table, names } },
    signals: {
      ...Object.fromEntries(renamed.map(({ pin }) => [pin, {}])),
      ...installation.data.signals,
    },
  })
  for (const { pin, name } of renamed) signals.configure(pin, { name })
}
