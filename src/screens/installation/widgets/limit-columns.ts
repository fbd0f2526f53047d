import type { Quantity } from '@/shared/formats/units'
import type { Bounds } from '@/shared/robot/limit-entries'

/** A column of a table of limits. A row is known by its place in the record's lists. */
export interface LimitColumn<Limits> {
  /** The lines of its heading. */
  captions: string[]
  values: number[]
  quantity(row: number): Quantity
  /** Not set: the column can only be read. */
  entry?: {
    faults: boolean[]
    bounds(row: number): Bounds
    /** The record after an entry, with all that follows from it. */
    enter(limits: Limits, row: number, value: number): Limits
  }
}
