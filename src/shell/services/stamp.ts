import { formatDateTime } from '@/shared/formats/times'
import { controllerNow, inControllerZone } from './clock'

/** The controller's time now, to the millisecond. */
export function controllerStamp() {
  const now = inControllerZone(controllerNow())
  return `${formatDateTime(now)}.${String(now.getMilliseconds()).padStart(3, '0')}`
}
