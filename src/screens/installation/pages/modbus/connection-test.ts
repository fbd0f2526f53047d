/*
 * Tests a TCP unit's port first and, if that fails, its IP alone, so that the message can tell a
 * wrong port from an unreachable device.
 */
import { $service } from '@/link/api/service'
import { cameraApi, modbusApi } from '@/shared/paths'
import { isHandled } from '@/shared/waiting/handled'
import type { ModbusUnit } from '@/shared/wire/modbus'
import { t } from '@/texts'

const TIME_OUT = 2000 // ms

/** Why the box can't reach a TCP unit; nothing when it can. */
export async function faultOfUnit({ ip, port }: ModbusUnit) {
  try {
    const peer = { ip, port: Number(port), timeOut: TIME_OUT }
    if (await $service(modbusApi.testTcp, 'post', peer)) return undefined
    if (await $service(cameraApi.testIp, 'get', { ip }))
      return t('Failed to connecet to port %1. Please check port again.', port)
  } catch (error) {
    // A handled error counts as a failed test; others go on to the caller.
    if (!isHandled(error)) throw error
  }
  return t('The test failed and the IP or port could not be connected.')
}
