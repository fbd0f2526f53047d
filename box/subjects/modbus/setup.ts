/*
 * Gives access to the Modbus setup in the installation and holds the checks that changes to it
 * share. The checks return nothing when all is well and throw a `Refusal` otherwise, so callers
 * run them before they store.
 */
import {
  BAUD_RATES,
  DATA_BITS,
  LONGEST_MODBUS_NAME,
  Parity,
  type ModbusSignal,
  type ModbusSlaveSettings,
  type ModbusUnit,
  type SerialLine,
} from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'

/** What the installation holds. */
export interface ModbusSetup extends ModbusSlaveSettings {
  units: ModbusUnit[]
  signals: ModbusSignal[]
  /** No id is given twice: a page may still hold that of something deleted. */
  lastId: number
}

export const setupOf = ({ installation }: Box) => installation.data.modbus

/**
 * Merges one level deep: a list in `part` replaces the whole old list, and what `part` omits
 * stays.
 */
export const store = (box: Box, part: Partial<ModbusSetup>) =>
  box.installation.set({ modbus: { ...setupOf(box), ...part } })

/**
 * Ids are compared strictly, so '4' doesn't find 4.
 */
export function withId<Item extends { id?: string | number }>(items: Item[], id: Item['id']) {
  const item = items.find((one) => one.id === id)
  if (item) return item
  throw new Refusal(400, 'It has been deleted', '该项已被删除')
}

export const WORD = 65535

/**
 * Both ends are allowed. `isInteger` also turns away fractions, `NaN` and numbers sent as text.
 */
export function checkRange(what: string, value: number, min: number, max: number) {
  if (Number.isInteger(value) && value >= min && value <= max) return
  throw new Refusal(
    400,
    `The ${what} must be between ${min} and ${max}`,
    `数值应在 ${min} 和 ${max} 之间`,
  )
}

/**
 * Names serve as keys of the I/O settings, so those that every object inherits, such as
 * `constructor`, are refused. An empty name fails the pattern.
 */
export function checkName(name: string) {
  if (name.length > LONGEST_MODBUS_NAME || !/^[\p{L}_]/u.test(name) || name in Object.prototype)
    throw new Refusal(400, 'That name is not allowed', '名称不合法')
}

/** Gives its own fields alone. A new unit's stop bit is 0. */
export function checkedLine({ baud, parity, data_bit, stop_bit }: SerialLine): SerialLine {
  checkRange('stop bit', stop_bit, 0, 2)
  const parities: number[] = Object.values(Parity)
  if (!BAUD_RATES.includes(baud) || !parities.includes(parity) || !DATA_BITS.includes(data_bit))
    throw new Refusal(400, 'A serial port has no such setting', '串口参数不合法')
  return { baud, parity, data_bit, stop_bit }
}
