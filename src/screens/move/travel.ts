import type { MoveOrder } from '../../link/move-orders'
import type { Quantity } from '../../shared/units'

export interface Range {
  min: number
  max: number
}

/** A joint or an external axis in a row of its own. All in rad or m. */
export interface Travel {
  name: string
  /** Not set before the first report. */
  value?: number
  /** Where Auto drives it; not set, there is nothing to show. */
  target?: number
  quantity: Quantity
  /** How far it may go now. */
  range: Range
  /** How far it could go. */
  reach: Range
  /** A held button stops so far before the end. */
  margin?: number
  /** What moves it while a button is held. */
  minus: () => MoveOrder | undefined
  plus: () => MoveOrder | undefined
  /** In step mode a tap does this instead. */
  step?: (direction: -1 | 1) => unknown
  /** Nothing moves it now. */
  disabled?: boolean
  /** The operator can type a target, which the row reports as `@target`. */
  takesTarget?: boolean
}
