import { setTimeout as wait } from 'node:timers/promises'
import type { CDPSession } from 'playwright-core'

export async function metric(session: CDPSession, name: string) {
  const { metrics } = await session.send('Performance.getMetrics')
  return metrics.find((metric) => metric.name === name)!.value
}

/** How much of the next `ms` the page is at work, in % of a core. */
export async function busyShare(session: CDPSession, ms: number) {
  await session.send('Performance.enable')
  const before = await metric(session, 'TaskDuration')
  await wait(ms)
  return (100 * ((await metric(session, 'TaskDuration')) - before)) / (ms / 1000)
}

/** The bytes that the page holds on to. */
export async function heap(session: CDPSession) {
  await session.send('Performance.enable')
  await session.send('HeapProfiler.collectGarbage')
  return metric(session, 'JSHeapUsedSize')
}
