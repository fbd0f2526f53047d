import { formatDateTime } from '@/shared/formats/times'
import { controllerNow } from './clock'

/** The controller's time now, to the millisecond. */
export function controllerStamp() {
  const now = controllerNow()
  return `${formatDateTime(now)}.${String(now.getMilliseconds()).padStart(3, '0')}`
}
