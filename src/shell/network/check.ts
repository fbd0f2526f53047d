/*
 * Judges a measured network report against fixed limits and pairs each finding with advice. The
 * table at the end drives it all: an entry turns the report into a text to show and decides by
 * itself whether the value is bad. Three conditions stand apart as functions because the entry for
 * the Wi-Fi band combines them with its own.
 */
import type { measureNetwork } from '@/link/connection/network'
import type { TextKey } from '@/texts/rows'

export type NetworkReport = Awaited<ReturnType<typeof measureNetwork>>

/**
 * A missing value counts as 0, which passes; exactly 300 ms passes too.
 */
const isSlow = ({ averageLatencyMs = 0 }: NetworkReport) => averageLatencyMs > 300
/**
 * Signal strength is negative, and lower is weaker: -73 is faint, -72 isn't.
 */
const isFaint = ({ rssiDbm = 0 }: NetworkReport) => rssiDbm < -72

/** Mbps that a band should give; an unknown band promises nothing. */
const EXPECTED_RATES = { BAND_2_4_GHZ: 15, BAND_5_GHZ: 30, BAND_6_GHZ: 30, UNKNOWN: 0 }
/**
 * A rate of 0 or none at all counts as not measured, not as slow. 20 Mbps is enough on 2.4 GHz but
 * low on 5 GHz, where 30 is expected.
 */
const hasLowRate = ({ linkSpeedMbps, wifiBand }: NetworkReport) =>
  !!linkSpeedMbps && linkSpeedMbps < EXPECTED_RATES[wifiBand]

interface Check {
  name: TextKey
  show(report: NetworkReport): string
  /** What was measured points to a problem, and this may help. */
  isBad(report: NetworkReport): boolean
  advice: TextKey
}

/**
 * The order is kept by whoever filters the table, and the test relies on it. Names and advice are
 * keys of the network texts, so a change of wording has to be made in both places.
 */
export const checks: Check[] = [
  {
    name: 'Max / Min Latency',
    show: ({ showMaxMinDelay }) => `${showMaxMinDelay}ms`,
    // Either a high peak or a wide spread is enough: 450 and 40 differ by 410 and fail, though the
    // peak is below 500.
    isBad: ({ maximumLatencyMs: max = 0, minimumLatencyMs: min = 0 }) =>
      max > 500 || Math.abs(max - min) > 400,
    advice:
      'Network latency fluctuates significantly. Please check on-site Wi-Fi interference. Connect to a 5GHz Wi-Fi network and retest.',
  },
  {
    name: 'Average Latency',
    show: ({ averageLatencyMs }) => `${averageLatencyMs}ms`,
    isBad: isSlow,
    advice:
      'The average network latency is too high. Move closer to the Wi-Fi router or control cabinet, reduce high-traffic devices connected to the same Wi-Fi, then retest.',
  },
  {
    name: 'Packet Loss Rate',
    show: ({ packetLossRatePercent }) => `${packetLossRatePercent}%`,
    isBad: ({ packetLossRatePercent = 0 }) => packetLossRatePercent > 1,
    advice:
      'Packet loss detected on the network. Inspect the network connection of the control cabinet and Wi-Fi stability, reconnect Wi-Fi and run the test again.',
  },
  {
    name: 'Wi-Fi Signal Strength',
    show: ({ rssiDbm }) => `${rssiDbm}dBm`,
    isBad: isFaint,
    advice:
      'Weak Wi-Fi signal. Move closer to the Wi-Fi router or control cabinet, and remove obstructions such as walls, metal equipment cabinets and large machinery.',
  },
  {
    name: 'Wi-Fi Band Frequency',
    show: ({ showWifiBand }) => showWifiBand,
    // 2.4 GHz alone is no problem. It is reported only beside a symptom that another band might
    // ease, so 301 ms on 2.4 GHz fails both here and under Average Latency.
    isBad: (report) =>
      report.wifiBand === 'BAND_2_4_GHZ' &&
      (isSlow(report) || isFaint(report) || hasLowRate(report)),
    advice:
      'Currently connected to 2.4GHz Wi-Fi. If the control cabinet supports 5GHz Wi-Fi, it is recommended to connect to 5GHz preferentially. If the distance is long or there are many obstructions, you may continue using 2.4GHz.',
  },
  {
    name: 'Negotiated Rate',
    show: ({ linkSpeedMbps }) => `${linkSpeedMbps}Mbps`,
    isBad: hasLowRate,
    advice:
      'The Wi-Fi negotiated rate is too low. Move closer to the Wi-Fi router or control cabinet, reduce obstructions, then retest.',
  },
  {
    name: 'Channel Rating',
    show: ({ showChannelRating }) => showChannelRating,
    // Only these two ratings fail; FAIR or a missing rating passes.
    isBad: ({ channelRating }) => channelRating === 'POOR' || channelRating === 'VERY_POOR',
    advice:
      'Current Wi-Fi channel quality is poor. Check on-site Wi-Fi interference, reduce interference from co-frequency devices, switch the router channel if necessary, then retest.',
  },
]
