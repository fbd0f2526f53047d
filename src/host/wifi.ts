import { state } from '@/store'
import { JsBridge } from './bridge'
import { JsBridgeMethods } from './methods'

const UNKNOWN = { connectState: 3, open: false, signalStrength: -999 }

/** What the host knows of its radio. It always answers, also without a host or by cable. */
export async function getWifiInfo() {
  if (!JsBridge.isPresent || state.data.networkModel !== 'wifi') return UNKNOWN
  return JsBridgeMethods.getWifiInfo().catch(() => UNKNOWN)
}
