import type { Tone } from '../look'

export interface Fact {
  caption: string
  value?: string | number
  unit?: string
  tone?: Tone
  /** A longer value is cut after so many. */
  lines?: number
}
