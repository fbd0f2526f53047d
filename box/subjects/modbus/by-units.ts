/*
 * Groups the Modbus signals that pass a filter under the units they name, inputs apart from
 * outputs, and adds to each the enable status from the I/O settings.
 */
import { ModbusFilter } from '@/shared/wire/io'
import { isModbusOutput, isModbusRegister, ModbusSignalType } from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { setupOf } from './setup'

/** The signals that a `ModbusFilter` lets through. A unit without any is left out. */
export function byUnits(box: Box, filter: number) {
  const { units, signals } = setupOf(box)
  const settings = box.installation.data.signals
  // A signal without a type fails even under `All`. With a filter that is neither `All` nor
  // `Register`, those that are no registers pass.
  const passes = (type: ModbusSignalType) =>
    type !== ModbusSignalType.none &&
    (filter === ModbusFilter.All || isModbusRegister(type) === (filter === ModbusFilter.Register))
  const listed = signals
    .filter(({ signal_type }) => passes(signal_type))
    .map((signal) => ({ ...signal, enableStatus: settings[signal.name]?.enableStatus ?? 0 }))

  // Units are matched by name, so a signal that names no existing unit shows up on neither side.
  const side = (isOutput: boolean) =>
    units
      .map(({ name, unit_mode, ip, serial_port }) => ({
        address: `${name} (${unit_mode === 'TCP' ? ip : serial_port})`,
        list: listed.filter(
          (one) => one.device_name === name && isModbusOutput(one.signal_type) === isOutput,
        ),
      }))
      .filter(({ list }) => list.length)
  return { Inputs: side(false), Outputs: side(true) }
}
