import type { Identifier } from './identifier'

/** A node that ran, or something that the program did as a whole. */
export interface RunLogEntry {
  /** It grows from entry to entry. Some boxes have other ones than numbers. */
  id: Identifier
  displayTime: string
  /** -1 for the program as a whole. Some boxes send it as a text. */
  lineNumber: number | string
  /** The node's `id`; empty without one. */
  nodeId?: string
  title: string
  /** ms since 1970, or a date. */
  timeStamp: number | string
  /** The text is JSON: a list of [name, value]. A value is a text, or itself. */
  variables: string | { zhName: string; value: unknown }[]
}

declare global {
  /** Entries come oldest first. */
  interface BoxApi {
    'GET /api/log/recent-program-run-log': (query: { limit: number }) => RunLogEntry[]
    'GET /api/log/query-program-run-log-next': (query: {
      id: Identifier
      limit: number
    }) => RunLogEntry[]
    'GET /api/log/query-program-run-log-past': (query: {
      id: Identifier
      limit: number
    }) => RunLogEntry[]
    'POST /api/log/backtrace': () => RunLogEntry[]
  }
}
