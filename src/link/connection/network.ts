/*
 * Keeps the host's latest report on the network in a shared ref for the screens, and measures on
 * request, adding texts ready for display. The ref stays undefined until the host has accepted the
 * monitoring and sent a first report.
 */
import { shallowRef } from 'vue'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { isWebViewEnv } from '@/store/getters'
import { t } from '@/texts'

export const issueTexts = {
  HIGH_LATENCY: 'High Network Latency',
  WEAK_WIFI_SIGNAL: 'Low WiFi Signal Strength',
  POOR_WIFI_CHANNEL: 'Poor WiFi Channel',
  LOW_LINK_SPEED: 'Low Negotiated Rate',
} as const

/**
 * The texts are one step off the codes: POOR reads 'Marginal', and only VERY_POOR reads 'Poor'.
 */
const ratingTexts = {
  EXCELLENT: 'Excellent',
  GOOD: 'Good',
  FAIR: 'Fair',
  POOR: 'Marginal',
  VERY_POOR: 'Poor',
  UNKNOWN: 'Unknown',
} as const

/**
 * UNKNOWN has no entry, so measureNetwork must handle it before looking here.
 */
const bands = { BAND_2_4_GHZ: '2.4GHz', BAND_5_GHZ: '5GHz', BAND_6_GHZ: '6GHz' } as const

interface NetworkSignal {
  /** 0 to 100 */
  networkQualityScore: number
  /** The worst first. */
  issues: (keyof typeof issueTexts)[]
}

/** What the host last told about the network. */
export const networkSignal = shallowRef<NetworkSignal>()

/** Only a host can tell how good the network is. */
export async function startNetworkRealtimeMonitor() {
  if (!isWebViewEnv.value) return
  const { success } = await JsBridgeMethods.startNetworkRealtimeMonitor()
  if (!success) return
  // Each report replaces the whole object, because a shallowRef doesn't notice changes made inside
  // it.
  JsBridge.registerMethod<NetworkSignal>('networkRealtimeResult', (signal) => {
    networkSignal.value = signal
  })
}

/** Measures the network anew, which takes some seconds. */
export async function measureNetwork() {
  const report = await JsBridgeMethods.startNetworkManualCheck()
  const { maximumLatencyMs, minimumLatencyMs, wifiBand, channelRating } = report
  // The largest latency comes first: 40 and 5 give '40/5'.
  return {
    ...report,
    showMaxMinDelay: `${maximumLatencyMs}/${minimumLatencyMs}`,
    showWifiBand: wifiBand === 'UNKNOWN' ? t('Unknown') : bands[wifiBand],
    showChannelRating: t(ratingTexts[channelRating]),
  }
}
