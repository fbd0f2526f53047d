/*
 * Makes the creation time and the archive names of reports by the controller's clock and time
 * zone, not by those of this device.
 */
import { formatDate } from '@/shared/formats/times'
import { controllerNow, inControllerZone } from '@/shell/services/clock'
import { state } from '@/store'

const CONTROL_BOX = 2

const controllerTime = (pattern: string) =>
  formatDate(inControllerZone(+controllerNow() || 0), pattern)

export const creationTime = () => controllerTime('yyyy-MM-dd HH:mm:ss.SSS')

/** "cb_0A7F31_20240102030405.zip" */
export function archiveName() {
  const serial = state.data.serialNumberData.find(({ type }) => type === CONTROL_BOX)?.serialNum
  // A serial number of six characters or fewer is used whole; a missing or empty one gives
  // `000000`.
  return `cb_${serial?.slice(-6) || '000000'}_${controllerTime('yyyyMMddHHmmss')}.zip`
}
