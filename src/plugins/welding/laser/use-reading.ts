import { computed } from 'vue'
import { $service } from '@/link/api/service'
import { IO_INTERVAL } from '@/link/connection/live-values'
import { useModbus } from '@/link/fieldbus/modbus'
import { nextInTime } from '@/link/sdk/topics'
import { weldingLaserApi as api } from '@/shared/paths/welding'
import { readingOf, type LaserLink } from './reading'

export async function readLaserLink(signal: AbortSignal) {
  const [connection, signalNames] = await Promise.all([
    $service(api.connectParams, 'get', undefined, { signal }),
    $service(api.getSignalNames, 'get', undefined, { signal }),
  ])
  return { connection, signalNames }
}

/** What the sensor sees, while the component is shown. Call it in `setup`. */
export function useLaserReading(link: () => LaserLink | undefined) {
  const { stateOf } = useModbus()
  const reading = computed(() => readingOf(link(), stateOf))

  /** A reading taken from now on. Nothing when the sensor is lost, or the controller is silent. */
  async function nextReading() {
    const isHeard = await nextInTime('modbus_signals', IO_INTERVAL)
    return isHeard && reading.value.isConnected ? reading.value : undefined
  }

  return { reading, nextReading }
}
