/*
 * Lists the controller's serial ports and tells for each whether an RTU unit or the open slave
 * uses it. Ports are compared without their folder, so `/dev/ttyS1` and `ttyS1` are the same.
 */
import type { SerialPortEntry } from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { setupOf } from './setup'

export const ALIASES = {
  ttyS1: 'Control box RS485',
  ttyS2: 'Tool RS485',
  ttyUSB0: 'USB serial port 1',
  ttyUSB1: 'USB serial port 2',
}

/** A port may be typed with its folder. */
export const portNamed = (typed: string) => typed.replace(/^\/dev\//, '')

export function usersOf(box: Box, typed: string) {
  const { units, rtu } = setupOf(box)
  // A unit or slave without a port matches nothing, so those not yet set up don't occupy one.
  const isIt = (other: string) => !!other && portNamed(other) === portNamed(typed)
  return {
    usedByMain: units.some((unit) => unit.unit_mode === 'RTU' && isIt(unit.serial_port)),
    usedBySlave: rtu.is_open && isIt(rtu.device),
  }
}

export const occupied = (port: string) =>
  new Refusal(400, `The serial port ${port} is in use`, `串口 ${port} 已被占用`)

export const serialPortsOf = (box: Box): SerialPortEntry[] =>
  Object.entries(ALIASES).map(([value, alias]) => ({
    value,
    alias,
    deviceName: `/dev/${value}`,
    ...usersOf(box, value),
  }))
