import { computed } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { IO_INTERVAL } from '@/link/connection/live-values'
import { useModbus } from '@/link/fieldbus/modbus'
import { listen } from '@/link/sdk/topics'
import { weldingLaserApi as api } from '@/shared/paths/welding'
import { pause } from '@/shared/waiting/pause'
import { readingOf, type LaserLink } from './reading'

/** The first may have left the controller before the arm stood. */
const DELIVERIES = 2
const PATIENCE = 5000 // ms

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
  const scope = useScope()
  const reading = computed(() => readingOf(link(), stateOf))

  /** A reading taken from now on. Nothing when the sensor is lost, or the controller is silent. */
  async function nextReading() {
    const delivered = new AbortController()
    let count = 0
    const hear = () => void (++count === DELIVERIES && delivered.abort())
    const stop = scope.own(() => listen('modbus_signals', hear, IO_INTERVAL))
    await pause(PATIENCE, delivered.signal).catch(() => {})
    stop()
    return count >= DELIVERIES && reading.value.isConnected ? reading.value : undefined
  }

  return { reading, nextReading }
}
