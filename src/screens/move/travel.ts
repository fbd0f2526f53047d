import type { MoveOrder } from '@/link/motion/move-orders'
import { clamp } from '@/shared/formats/numbers'
import type { Quantity } from '@/shared/formats/units'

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

/** Before the first report nobody knows, and nothing is moved. */
export function isAtEnd({ value, range, margin = 0 }: Travel, direction: -1 | 1) {
  if (value === undefined) return true
  return direction > 0 ? value >= range.max - margin : value <= range.min + margin
}

/** Where the value and its range lie within its reach. */
export function travelBar({ value, range, reach }: Travel) {
  const shareOf = (place: number) =>
    100 * clamp((place - reach.min) / (reach.max - reach.min), 0, 1)
  const percent = (share: number) => `${share.toFixed(2)}%`
  return {
    left: percent(shareOf(range.min)),
    width: percent(shareOf(range.max) - shareOf(range.min)),
    place: value === undefined ? undefined : percent(shareOf(value)),
  }
}
