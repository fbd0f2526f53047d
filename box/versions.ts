import { gates, type Gate } from '../src/shared/gates'
import { checkVersion } from '../src/shared/versions'

/** What came with a later interface: an older box doesn't know these services, nor what begins with them. */
const newer: Partial<Record<Gate, string[]>> = {
  programTree: ['/api/program-v2/'],
}

export const isKnown = (path: string, version: string) =>
  Object.entries(newer).every(
    ([gate, starts]) =>
      checkVersion(version, ...gates[gate as Gate]) ||
      !starts.some((start) => path.startsWith(start)),
  )
