import { key } from './key'

export interface ErrorRecord {
  message: string
  stack?: string
  /** The route on which it happened. */
  url: string
}

export const errorLog = {
  logs: key<ErrorRecord[]>([]),
}
