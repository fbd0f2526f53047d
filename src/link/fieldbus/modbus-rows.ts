import {
  registerRows,
  type RegisterPlace,
  type RegisterRow,
  type RowOrder,
} from '@/shared/formats/register-rows'
import type { Words } from '@/shared/formats/registers'
import { isModbusRegister, type ModbusSignal } from '@/shared/wire/modbus'
import { has } from '@/store/has'
import type { LiveModbus } from './modbus'

export type ModbusRow = RegisterRow<ModbusSignal>

/** An older box has plain words only. */
export const formatOf = (signal: ModbusSignal) => (has.modbusPages ? signal.value_format : 'UInt16')

const placeOf = (signal: ModbusSignal): RegisterPlace => ({
  area: `${signal.device_name}-${signal.signal_type}`,
  address: has.modbusPages ? signal.signal_address : undefined, // nor does it group its signals
  format: isModbusRegister(signal.signal_type) ? formatOf(signal) : undefined,
})

export const modbusRows = <Signal extends ModbusSignal>(
  signals: readonly Signal[],
  order?: RowOrder<Signal>,
) => registerRows<Signal>(signals, placeOf, order)

/** What a `RegisterField` shows of a row. */
export function wordsOf(live: LiveModbus, { signal, partner }: ModbusRow): Words | undefined {
  const own = live.shown(signal.name)
  return own === undefined ? undefined : [own, partner && live.shown(partner.name)]
}

/** Of the signal and, for a Float, of its second half: who sets one needs both, or writes a number that nobody meant. */
export const statesOf = (live: LiveModbus, { signal, partner = signal }: ModbusRow) =>
  [signal, partner].map(({ name }) => live.stateOf(name))

/** The halves of a Float leave together, the own register's first. An older box isn't sent the word that it has. */
export function writeWords(live: LiveModbus, { signal, partner }: ModbusRow, words: number[]) {
  if (!has.modbusPages && words[0] === live.shown(signal.name)) return
  void live.write(signal.name, words[0])
  if (partner) void live.write(partner.name, words[1])
}
