import { writeLog } from '@/host/log'
import { fits, isRecord, type Shape } from '@/shared/wire/shape'

const QUIET = 10_000 // ms: a topic may be wrong ten times a second

const loggedAt = new Map<string, number>()

/** Whether what has arrived under this name can be used. What can't leaves a line in the log. */
export function isFit<T>(name: string, value: unknown, shape: Shape<T>): value is T {
  if (fits(value, shape)) return true
  const now = performance.now()
  if (now - (loggedAt.get(name) ?? -Infinity) < QUIET) return false
  loggedAt.set(name, now)
  const line = `malformed ${name} dropped: ${String(JSON.stringify(value)).slice(0, 200)}`
  writeLog(line, { level: 'WARN', module: 'CONNECT', caller: 'isFit' })
  return false
}

/** A record of a list that can't be used is left out, and keeps nothing from the others. */
export function withoutMisfits(name: string, value: unknown, shape: Shape<unknown>) {
  const [entry] = Array.isArray(shape) ? (shape as unknown[]) : []
  return Array.isArray(value) && isRecord(entry)
    ? value.filter((one) => isFit(name, one, entry as unknown as Shape<unknown>))
    : value
}
