/*
 * Collects what a new report shall carry from this device, in two parts: the logs that the host
 * uploads, and a small set of facts sent to the backend as JSON. The host's part may fail without
 * harm to the report, while a failed request for the facts rejects and so stops the caller.
 */
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { getWifiInfo } from '@/host/wifi'
import { $service } from '@/link/api/service'
import { unlessAborted } from '@/link/connection/connection'
import { formatDate } from '@/shared/formats/times'
import { reportExportApi } from '@/shared/paths'
import { buildTimestamp } from '@/shared/versions/build'
import { state } from '@/store'
import { has } from '@/store/has'

const UPLOADED = 1
const NO_RADIO = -9999 // dBm

/** Stores on the box what a report says of this device, and gives the addresses. */
export async function storeAttachments(packRuleCode: number, signal: AbortSignal) {
  const hostLogs = await unlessAborted({ signal }, storeHostLogs(packRuleCode))
  const jsonStr = JSON.stringify(await attachmentInfo())
  const facts = await $service(
    reportExportApi.generateAttachmentUrl,
    'post',
    { jsonStr },
    { signal },
  )
  // The facts come first, and a part that gave no address is dropped, so the list holds one or two
  // entries, or none.
  return [facts, hostLogs].filter((address): address is string => !!address)
}

/** A report is of use without them, too. */
async function storeHostLogs(packRuleCode: number) {
  if (!JsBridge.isPresent || !has.hostLogs) return undefined
  try {
    const reply = await JsBridgeMethods.uploadLogToWorkspace({ packRuleCode })
    if (reply.state === UPLOADED) return reply.logPath
    // Thrown only to reach the catch below, so that a refusal is logged just like a failed call
    // and both give undefined.
    throw new Error(JSON.stringify(reply))
  } catch (error) {
    writeLog(`uploadLogToWorkspace: ${error}`, { level: 'ERROR', module: 'LogCenter' })
  }
}

async function attachmentInfo() {
  const { versionName, manufacturer, deviceName } = state.data.padDeviceInfo
  const isTablet = state.data.projectEnv === 'Android'
  // Facts without a value are filtered out at the end. The build time is `false` when there is an
  // app version, so only one of the two is sent; `NO_RADIO` is not zero and therefore stays in.
  const facts = {
    'app version': versionName,
    'web build': !versionName && formatDate(new Date(buildTimestamp), 'yyyy/MM/dd HH:mm:ss'),
    'wifi signal': isTablet ? (await getWifiInfo()).signalStrength : NO_RADIO,
    'controlBox ip': state.ipConnect.backendIP,
    'pad manufacturer': manufacturer,
    'pad deviceName': deviceName,
  }
  return Object.fromEntries(Object.entries(facts).filter(([, value]) => value))
}
