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

declare global {
  interface BoxApi {
    'GET /api/installation/feildbus/modbus/serial-ports': () => SerialPortEntry[]
    'GET /api/installation/feildbus/modbus/ports': () => string[]
  }
}
