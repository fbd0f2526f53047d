import type { Tone } from '../look'

export interface Fact {
  caption: string
  value?: string | number
  unit?: string
  tone?: Tone
}
