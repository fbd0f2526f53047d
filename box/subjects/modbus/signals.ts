/*
 * Adds, edits and deletes the Modbus signals of the installation. Additions, single or in a batch,
 * go through `append`, which picks names and ids; edits and deletions go through `replaceSignals`,
 * which keeps the I/O settings in step with the names. Checks come before the one write, so a
 * refused change leaves the setup as it was.
 */
import { nextFreeName } from '@/shared/formats/names'
import {
  LARGEST_BATCH,
  LONGEST_MODBUS_NAME,
  ModbusSignalType,
  type ModbusBatch,
  type ModbusSignal,
} from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { checkName, checkRange, setupOf, store, withId, WORD } from './setup'

/**
 * Leaves room for an underscore and four digits after the prefix.
 */
const LONGEST_PREFIX = LONGEST_MODBUS_NAME - '_9999'.length

function checkUnit(box: Box, name: string) {
  if (!setupOf(box).units.some((unit) => unit.name === name))
    throw new Refusal(400, `There is no unit ${name}`, `设备 ${name} 不存在`)
}

/** Adds a signal for each address, both ends included, with the next free number in its name. */
function append(box: Box, batch: ModbusBatch) {
  const { prefix, device_name, signal_type, signal_address_start, signal_address_end } = batch
  const { signals, lastId } = setupOf(box)
  // Default names count as taken too, also where a signal now goes by another name.
  const taken = box.signals.all.flatMap(({ name, defaultName }) => [name, defaultName])
  const added: ModbusSignal[] = []
  for (let address = signal_address_start; address <= signal_address_end; address++) {
    const name = nextFreeName(taken, prefix.slice(0, LONGEST_PREFIX))
    // Without this, each address of the batch would get the same name.
    taken.push(name)
    added.push({
      id: lastId + added.length + 1,
      name,
      device_name,
      signal_type,
      signal_address: address,
      value_format: 'UInt16',
    })
  }
  // With `lastId` 14, two addresses get the ids 15 and 16, and `lastId` becomes 16.
  store(box, { signals: [...signals, ...added], lastId: lastId + added.length })
  return added
}

/**
 * Goes past the checks of `addBatch`, which would refuse it when there is no unit to name yet.
 */
export const addSignal = (box: Box) =>
  append(box, {
    prefix: 'Modbus',
    device_name: setupOf(box).units[0]?.name ?? '',
    signal_type: ModbusSignalType.none,
    signal_address_start: 0,
    signal_address_end: 0,
  })[0]

export function addBatch(box: Box, batch: ModbusBatch) {
  const start = batch.signal_address_start
  checkName(batch.prefix)
  checkUnit(box, batch.device_name)
  checkRange('address', start, 0, WORD)
  // The end may not lie before the start, so at least one signal is added. From 65535 on, only
  // 65535 itself is a valid end.
  checkRange('address', batch.signal_address_end, start, Math.min(WORD, start + LARGEST_BATCH - 1))
  append(box, batch)
}

export function updateSignal(box: Box, sent: ModbusSignal) {
  const { signals } = setupOf(box)
  const old = withId(signals, sent.id)
  const { name, device_name, signal_type, signal_address, value_format = old.value_format } = sent
  checkName(name)
  // The old name goes along, so that a signal may keep its own.
  box.signals.refuseTaken(name, old.name)
  checkUnit(box, device_name)
  checkRange('address', signal_address, 0, WORD)

  // Built field by field: whatever else was sent is dropped.
  const now = { id: old.id, name, device_name, signal_type, signal_address, value_format }
  const edited = signals.map((signal) => (signal === old ? now : signal))
  replaceSignals(box, edited, old.name, name)
  // Sent after the change is stored, so listeners already find the new name in the installation.
  if (name !== old.name) box.emit('signalRenamed', old.name, name)
}

/** Gives how many have gone. */
export function deleteSignal(box: Box, id: string | number) {
  // Something already gone is no error here, unlike in `updateSignal`: the answer is 0.
  const { signals } = setupOf(box)
  const gone = signals.find((signal) => signal.id === id)
  if (!gone) return 0
  replaceSignals(
    box,
    signals.filter((signal) => signal !== gone),
    gone.name,
  )
  return 1
}

/** A signal's name is its pin too: what the I/O setup holds of it follows the name, or goes with the signal. */
function replaceSignals(box: Box, signals: ModbusSignal[], from: string, to?: string) {
  // Takes the setting out under its old name and puts it back under the new one: `Part_present`
  // renamed to `Tray` keeps its input action. Without `to` it is dropped. Both parts go into one
  // `set`, so signals and settings never disagree.
  const { [from]: setting, ...settings } = box.installation.data.signals
  box.installation.set({
    modbus: { ...setupOf(box), signals },
    signals: setting && to ? { ...settings, [to]: { ...setting, name: to } } : settings,
  })
}
