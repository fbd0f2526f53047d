/*
 * Fetches the welder's pin settings from the box as a shared value. A reply without them gives an
 * empty object, so every pin reads as unset.
 */
import { $service } from '@/link/api/service'
import { sharedValue } from '@/link/installation/shared-value'
import { weldingWelderApi } from '@/shared/paths/welding'
import type { WelderIoConf } from '@/shared/wire/welder'

/** The welder's inputs and outputs. */
export const welderPins = sharedValue(async (options): Promise<WelderIoConf> => {
  const told = await $service(weldingWelderApi.welderCommunication, 'get', undefined, options)
  return told?.io_conf ?? {}
})
