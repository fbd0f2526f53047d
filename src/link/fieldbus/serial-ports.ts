/*
 * Reads the serial ports from one of two services, as the box allows, and gives both answers one
 * shape: a bare name serves as value, alias and device name.
 */
import { modbusApi } from '@/shared/paths'
import type { SerialPortEntry } from '@/shared/wire/modbus'
import { has } from '@/store/has'
import { $service } from '../api/service'

/** An older box knows only their names. */
export async function readSerialPorts(signal?: AbortSignal): Promise<SerialPortEntry[]> {
  if (has.serialPortAliases)
    return $service(modbusApi.getSerialPortV2, 'get', undefined, { signal })
  const names = await $service(modbusApi.getSerialPort, 'get', undefined, { signal })
  return names.map((name) => ({ value: name, alias: name, deviceName: name }))
}
