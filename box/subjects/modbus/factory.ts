/*
 * Defines the Modbus setup that an installation starts with and the simulated devices that answer
 * to it. Units and devices share constants for their address or serial port, since the polling
 * pairs them by these and not by name. The signals are written as short rows and expanded into
 * full records in `FACTORY`.
 */
import type { RegisterValueFormat } from '@/shared/formats/registers'
import { ModbusSignalType, Parity, type ModbusUnit } from '@/shared/wire/modbus'
import type { DeviceRecord } from '../field-devices'
import type { ModbusSetup } from './setup'

const { digitalInput, digitalOutput, registerInput, registerOutput } = ModbusSignalType

const PLC = { ip: '192.168.1.50', port: 502 }
const FEEDER = { ip: '192.168.1.60', port: 502 }
const SCALE_PORT = 'ttyUSB1'

/**
 * Values are raw 16-bit words: 65536 - 12 is 65524, which reads as -12 in the `Int16` format of
 * `Oven_offset`.
 */
export const DEVICES: DeviceRecord[] = [
  {
    name: 'PLC',
    ...PLC,
    addresses: 1000,
    values: [
      [registerInput, 0, 0b1010_0101],
      [registerInput, 1, 65536 - 12],
      [registerInput, 2, 0x1f4],
    ],
  },
  { name: 'Feeder', ...FEEDER, addresses: 100, isSilent: true },
  {
    name: 'Scale',
    serialPort: SCALE_PORT,
    addresses: 100,
    values: [[registerInput, 0, 0x4020]], // 2.5
  },
]

const LINE = { baud: 115200, parity: Parity.none, data_bit: 8, stop_bit: 1 }
const UNIT = { slave_number: 1, sequential_mode: false, ip: '', port: 0, serial_port: '', ...LINE }

/**
 * A new TCP unit starts with the PLC's address, so a further unit reaches the same device until it
 * is edited.
 */
export const NEW_UNITS = {
  TCP: { ...UNIT, unit_mode: 'TCP', ...PLC },
  RTU: { ...UNIT, unit_mode: 'RTU', stop_bit: 0 },
} satisfies Record<string, Omit<ModbusUnit, 'id' | 'name'>>

/**
 * Name, unit, type, address and format; a row without a format becomes `UInt16`. A float takes two
 * registers, so `Glue_flow_2` and `Part_weight_2` lie on the second half of the one before them.
 */
const SIGNALS: [string, string, ModbusSignalType, number, RegisterValueFormat?][] = [
  ['Part_present', 'PLC', digitalInput, 0],
  ['Clamp_close', 'PLC', digitalOutput, 0],
  ['Line_status', 'PLC', registerInput, 0, 'BIN'],
  ['Oven_offset', 'PLC', registerInput, 1, 'Int16'],
  ['Fault_code', 'PLC', registerInput, 2, 'HEX'],
  ['Belt_speed', 'PLC', registerOutput, 0],
  ['Glue_flow', 'PLC', registerOutput, 2, 'FloatSwap'],
  ['Glue_flow_2', 'PLC', registerOutput, 3],
  ['Part_weight', 'Scale', registerInput, 0, 'Float'],
  ['Part_weight_2', 'Scale', registerInput, 1],
  ['Feeder_run', 'Feeder', digitalOutput, 0],
]

/**
 * Units and signals share one run of ids: the units have 1 to 3, the eleven signals 4 to 14, and
 * `lastId` is therefore 3 + 11 = 14.
 */
export const FACTORY: ModbusSetup = {
  units: [
    { ...NEW_UNITS.TCP, id: 1, name: 'PLC' },
    { ...NEW_UNITS.TCP, id: 2, name: 'Feeder', ...FEEDER },
    { ...NEW_UNITS.RTU, id: 3, name: 'Scale', serial_port: SCALE_PORT, ...LINE },
  ],
  signals: SIGNALS.map(([name, device_name, signal_type, signal_address, format], place) => ({
    id: 4 + place,
    name,
    device_name,
    signal_type,
    signal_address,
    value_format: format ?? 'UInt16',
  })),
  lastId: 3 + SIGNALS.length,
  rtu: { is_open: false, slave_number: 1, device: '', ...LINE },
  tcp: { is_open: false, port: 502 },
}
