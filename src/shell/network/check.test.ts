/*
 * Runs every check over a report that just passes, with a few values replaced per case, and
 * compares the names of those that fail.
 */
import { expect, test } from 'vitest'
import { checks, type NetworkReport } from './check'

/**
 * Average latency, packet loss, signal and rate sit exactly on their limits, so one step worse,
 * such as 301 ms, is enough to fail.
 */
const good = {
  maximumLatencyMs: 80,
  minimumLatencyMs: 10,
  averageLatencyMs: 300,
  packetLossRatePercent: 1,
  rssiDbm: -72,
  wifiBand: 'BAND_2_4_GHZ',
  linkSpeedMbps: 15,
  channelRating: 'FAIR',
}

// 520 ms fails by its peak, though the spread is 40; 450 ms fails by its spread of 410.
test.each([
  [{}, []],
  [{ linkSpeedMbps: 0 }, []],
  [{ maximumLatencyMs: 520, minimumLatencyMs: 480 }, ['Max / Min Latency']],
  [{ maximumLatencyMs: 450, minimumLatencyMs: 40 }, ['Max / Min Latency']],
  [{ averageLatencyMs: 301 }, ['Average Latency', 'Wi-Fi Band Frequency']],
  [{ rssiDbm: -73, wifiBand: 'BAND_5_GHZ', linkSpeedMbps: 30 }, ['Wi-Fi Signal Strength']],
  [{ linkSpeedMbps: 14 }, ['Wi-Fi Band Frequency', 'Negotiated Rate']],
  [{ linkSpeedMbps: 29, wifiBand: 'BAND_5_GHZ' }, ['Negotiated Rate']],
  [{ linkSpeedMbps: 1, wifiBand: 'UNKNOWN' }, []],
  [{ packetLossRatePercent: 2, channelRating: 'POOR' }, ['Packet Loss Rate', 'Channel Rating']],
])('a network with %o', (measured, expected) => {
  const report = { ...good, ...measured } as NetworkReport
  expect(checks.filter(({ isBad }) => isBad(report)).map(({ name }) => name)).toEqual(expected)
})
