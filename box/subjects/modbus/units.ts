/*
 * Adds, edits and deletes Modbus units in the box's setup. Each change reads the present setup,
 * checks what was sent, and then hands new arrays to `store`, so a refusal leaves the setup as it
 * was. Signals point to their unit by its name, which is why renaming and deleting look at them
 * too.
 */
import { isValidIP } from '@/shared/formats/addresses'
import { nextFreeName } from '@/shared/formats/names'
import type { ModbusUnit } from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { nameUsed, noAddress, Refusal } from '../../doors/refusal'
import { NEW_UNITS } from './factory'
import { occupied, usersOf } from './serial-ports'
import { checkedLine, checkName, checkRange, setupOf, store, withId, WORD } from './setup'

export function addUnit(box: Box, mode: ModbusUnit['unit_mode']) {
  const { units, lastId } = setupOf(box)
  const names = units.map(({ name }) => name)
  const unit = { ...NEW_UNITS[mode], id: lastId + 1, name: nextFreeName(names, mode) }
  // Keeping `lastId` apart from the list means that the id of a deleted last unit isn't given out
  // again.
  store(box, { units: [...units, unit], lastId: unit.id })
  return unit
}

/** A unit keeps its mode, and its signals follow its name. */
export function updateUnit(box: Box, sent: ModbusUnit) {
  const { units, signals } = setupOf(box)
  const old = withId(units, sent.id)
  const { name, slave_number, sequential_mode, ip, port, serial_port } = sent
  checkName(name)
  // Compared by identity, so a unit may be saved under the name it already has.
  if (units.some((other) => other !== old && other.name === name)) throw nameUsed()
  checkRange('slave number', slave_number, 0, 255)
  checkRange('port', port, 0, WORD)
  if (old.unit_mode === 'TCP' && !isValidIP(ip)) throw noAddress()
  if (old.unit_mode === 'RTU' && usersOf(box, serial_port).usedBySlave) throw occupied(serial_port)

  // `unit_mode` is not picked from what was sent, and the checks above go by the stored mode.
  const edits = { name, slave_number, sequential_mode, ip, port, serial_port, ...checkedLine(sent) }
  // Units and signals go in one call, so no signal is left with the old name.
  store(box, {
    units: units.map((unit) => (unit === old ? { ...old, ...edits } : unit)),
    signals: signals.map((signal) =>
      signal.device_name === old.name ? { ...signal, device_name: name } : signal,
    ),
  })
}

/** Gives how many have gone. */
export function deleteUnit(box: Box, id: string | number) {
  const { units, signals } = setupOf(box)
  const gone = units.find((unit) => unit.id === id)
  if (!gone) return 0
  if (signals.some(({ device_name }) => device_name === gone.name))
    throw new Refusal(400, `${gone.name} still has signals`, `${gone.name} 下仍有信号`)
  store(box, { units: units.filter((unit) => unit !== gone) })
  return 1
}
