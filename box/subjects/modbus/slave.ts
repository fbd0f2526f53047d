/*
 * Checks and stores the settings of the RTU and TCP slave services; a refused value throws before
 * anything is stored.
 */
import type { ModbusRtuSlave, ModbusTcpSlave } from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { occupied, usersOf } from './serial-ports'
import { checkedLine, checkRange, store, WORD } from './setup'

// The slave services are settings alone: no master talks to them.

export function updateRtuSlave(box: Box, sent: ModbusRtuSlave) {
  const { is_open, slave_number = 0, device } = sent
  // A closed slave may keep the default number 0; an open one needs at least 1.
  checkRange('slave number', slave_number, is_open ? 1 : 0, 128)
  if (is_open && usersOf(box, device).usedByMain) throw occupied(device)
  store(box, { rtu: { is_open, slave_number, device, ...checkedLine(sent) } })
}

export function updateTcpSlave(box: Box, { is_open, port }: ModbusTcpSlave) {
  checkRange('port', port, 0, WORD)
  store(box, { tcp: { is_open, port } })
}
