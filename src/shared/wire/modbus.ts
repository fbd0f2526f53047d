import type { RegisterValueFormat } from '../formats/registers'
import type { Identifier } from './identifier'
import type { Code } from './robot'

export const ModbusSignalType = {
  none: -1,
  digitalInput: 0,
  digitalOutput: 1,
  registerInput: 2,
  registerOutput: 3,
} as const
export type ModbusSignalType = (typeof ModbusSignalType)[keyof typeof ModbusSignalType]

export const isModbusRegister = (type: ModbusSignalType) => type >= ModbusSignalType.registerInput
export const isModbusOutput = (type: ModbusSignalType) =>
  type === ModbusSignalType.digitalOutput || type === ModbusSignalType.registerOutput

/** The list that a service is about. */
export const ModbusList = { units: 1, signals: 2 } as const
export type ModbusList = (typeof ModbusList)[keyof typeof ModbusList]

export const BAUD_RATES = [2400, 4800, 9600, 19200, 38400, 57600, 115200]
export const Parity = { none: 0, even: 2, odd: 3 } as const
export const DATA_BITS = [5, 6, 7, 8]
export const STOP_BITS = [1, 2]

/** Of units, of signals, and of the prefix of a batch. */
export const LONGEST_MODBUS_NAME = 24
export const LARGEST_BATCH = 100

export interface SerialLine {
  baud: number
  parity: number
  data_bit: number
  /** 0: not set yet. */
  stop_bit: number
}

/** A device that the controller polls. */
export interface ModbusUnit extends SerialLine {
  id: Identifier
  name: string
  unit_mode: 'TCP' | 'RTU'
  slave_number: number
  sequential_mode: boolean
  ip: string
  port: number
  serial_port: string
}

export interface ModbusSignal {
  id?: Identifier
  /** The controller knows it by this. */
  name: string
  /** The name of its unit. */
  device_name: string
  signal_type: ModbusSignalType
  signal_address: number
  /** An older box has none. */
  value_format?: RegisterValueFormat
}

export interface ModbusBatch {
  prefix: string
  device_name: string
  signal_type: ModbusSignalType
  signal_address_start: number
  signal_address_end: number
}

export interface ModbusRtuSlave extends SerialLine {
  is_open: boolean
  slave_number?: number
  /** The slave's serial port. */
  device: string
}

export interface ModbusTcpSlave {
  is_open: boolean
  port: number
}

export interface ModbusSlaveSettings {
  rtu: ModbusRtuSlave
  tcp: ModbusTcpSlave
}

/** The named value that holds it. */
export const MODBUS_SLAVE_VERSION = '__modbus.modbus_slave_version'

/** Of the tool's RS485 port. */
export type SerialDefaults = Record<'baudrate' | 'parity' | 'stopbits', string | number>

export interface SerialPortEntry {
  /** What a unit or the slave stores. */
  value: string
  /** English, to be translated. */
  alias: string
  deviceName: string
  /** By an RTU unit. */
  usedByMain?: boolean
  /** By the RTU slave, while it is on. */
  usedBySlave?: boolean
}

/** `index`: the place of the record in the table that it was edited in. */
type Placed<Record> = Record & { index?: number }

declare global {
  // Data 0 is a refusal.
  interface BoxApi {
    'GET /api/installation/feildbus/modbus/all': (query: {
      type: ModbusList
    }) => ModbusUnit[] | ModbusSignal[]
    'POST /api/installation/feildbus/modbus/new': (list: {
      type: ModbusList
    }) => ModbusUnit | ModbusSignal | 0
    'POST /api/installation/feildbus/modbus/new-rtu-unit': () => ModbusUnit | 0
    'POST /api/installation/feildbus/modbus/del': (gone: {
      type: ModbusList
      id: Identifier
    }) => number
    'POST /api/installation/feildbus/modbus/update-unit': (unit: Placed<ModbusUnit>) => void
    'POST /api/installation/feildbus/modbus/update-signal': (signal: Placed<ModbusSignal>) => true
    'POST /api/installation/feildbus/modbus/batch-add': (batch: ModbusBatch) => void

    'GET /api/installation/feildbus/modbus/modbus-slave': () => ModbusSlaveSettings
    'POST /api/installation/feildbus/modbus/modbus-rtu-slave': (slave: ModbusRtuSlave) => void
    'POST /api/installation/feildbus/modbus/modbus-tcp-slave': (slave: ModbusTcpSlave) => void

    'GET /api/installation/feildbus/modbus/serial-ports': () => SerialPortEntry[]
    'GET /api/installation/feildbus/modbus/ports': () => string[]
    'GET /api/settings/serial-config': () => SerialDefaults | null

    /** `timeOut` in ms. */
    'POST /api/installation/feildbus/modbus/test-tcp': (peer: {
      ip: string
      port: number
      timeOut: number
    }) => boolean
    'GET /api/health/test-ip': (peer: { ip: string }) => boolean
  }
}

declare module './robot' {
  interface RegisterControl {
    /** In the order of the topics `modbus_signals` and `modbus_signals_errors`. */
    modbusGetSignalNames(): Promise<string[]>
    /** 0 or 1 for a coil, an unsigned word for a register. */
    modbusSetOutputSignal(name: string, value: number): Promise<Code>
  }
}
