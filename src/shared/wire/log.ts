import type { Identifier } from './identifier'

export interface BackendLogEntry {
  /** Old boxes have none. */
  id?: Identifier
  level: 'INFO' | 'WARNING' | 'ERROR'
  /** Local time of the box. */
  time: string
  /** A text to translate; each "{}" takes an argument. */
  msg: string
  /** A list, or one text in which commas part the arguments and a backslash keeps the next character. */
  args: string[] | string
  code?: number | string
  /** ms of the backend's clock, and of the controller's. */
  timestamp: number
  controlTimestamp: number
}

/** `levels`: joined by commas; without it all of them. Entries come oldest first. */
interface LogQuery {
  limit: number
  levels?: string
}
interface ByTime extends LogQuery {
  timestamp: number
  controlTimestamp?: number
}
interface ById extends LogQuery {
  id?: Identifier
}

declare global {
  interface BoxApi {
    'GET /api/log/logList': (query: { logLevels: string }) => BackendLogEntry[]
    'GET /api/log/recent-db-log': (query: LogQuery) => BackendLogEntry[]
    'GET /api/log/query-db-log-next': (query: ByTime) => BackendLogEntry[]
    'GET /api/log/query-db-log-past': (query: ByTime) => BackendLogEntry[]
    'GET /api/log/query-db-log-next-by-id': (query: ById) => BackendLogEntry[]
    'GET /api/log/query-db-log-past-by-id': (query: ById) => BackendLogEntry[]
    'POST /api/log/clear': () => void
    /** By their `timestamp`. */
    'POST /api/log/del': (entries: { logs: number[] }) => void
    'POST /api/log/insert-log': (entry: {
      timestamp: number
      msg: string
      level: string
      source: string
      time: string
      args: string[]
    }) => void
    'POST /api/log/insert-to-backend-log': (line: { type: string; data: string }) => void

    /** The name of the log package that is being made: ask for its progress. */
    'GET /api/log/download': () => string
    'POST /api/log/export-u-disk': (archive: { name: string; path: string }) => void
    /** 2: done, 3: failed, anything else: still running. */
    'GET /api/log/export-status': (archive: { name: string }) => number
  }
}
