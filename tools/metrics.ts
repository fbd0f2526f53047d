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

/** The page's memory without the machine code that the browser makes, over time, of functions that run often. */
export async function heapWithoutCode(session: CDPSession) {
  const chunks: string[] = []
  const take = ({ chunk }: { chunk: string }) => chunks.push(chunk)
  session.on('HeapProfiler.addHeapSnapshotChunk', take)
  await session.send('HeapProfiler.takeHeapSnapshot')
  session.off('HeapProfiler.addHeapSnapshotChunk', take)

  const { snapshot, nodes } = JSON.parse(chunks.join(''))
  const { node_fields: fields, node_types: types } = snapshot.meta
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')]
  let bytes = 0
  for (let node = 0; node < nodes.length; node += fields.length)
    if (types[type][nodes[node + type]] !== 'code') bytes += nodes[node + size]
  return bytes
}
