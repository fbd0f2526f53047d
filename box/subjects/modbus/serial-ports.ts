import type { SerialPortEntry } from '@/shared/wire/modbus'

const port = (value: string, alias: string) => ({ value, alias, deviceName: `/dev/${value}` })

export const SERIAL_PORTS: SerialPortEntry[] = [
  port('ttyS1', 'Control box RS485'),
  port('ttyS2', 'Tool RS485'),
  port('ttyUSB0', 'USB serial port 1'),
  port('ttyUSB1', 'USB serial port 2'),
]
