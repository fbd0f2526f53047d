import { toFixed } from '@/shared/formats/format'
import { roundTo } from '@/shared/formats/numbers'
import type { Quantity, Units } from '@/shared/formats/units'

export interface QuantityRules {
  /** Without one the number is shown as it is. */
  quantity?: Quantity
  /** SI, as the value is. */
  min?: number
  max?: number
  /** Where the metric unit is shown: whole inches are too coarse. */
  onlyInteger?: boolean
  /** Shows every digit that the value has, `typing`: in the keyboard only. */
  allDigits?: boolean | 'typing'
  /** To how many digits a typed number is rounded. */
  round?: number
}

const same = (number: number) => number
const PLAIN = { unit: '', digits: undefined, toShown: same, toSi: same }

/** Shows an SI value and its bounds to people, and reads what they type. */
export function quantityEntry(rules: QuantityRules, units: Units) {
  const { quantity, allDigits, round } = rules
  const { unit, digits, toShown, toSi } = quantity?.(units) ?? PLAIN
  const metric = quantity?.({ ...units, system: 'METRIC' }) ?? PLAIN

  const show = (si: number, all: boolean) =>
    quantity && !all ? toFixed(toShown(si), digits) : toFixed(toShown(si), 9).replace(/\.?0+$/, '') // what a conversion adds lies further behind

  const start = (si: number) => show(si, !!allDigits)

  // Rounded as the value is, or a value at its bound would lie outside; but no bound becomes 0.
  const bound = (si?: number) => si && (Number(start(si)) || toShown(si))
  const [min, max] = [bound(rules.min), bound(rules.max)]

  return {
    unit,
    min,
    max,
    onlyInteger: rules.onlyInteger && unit === metric.unit,
    /** In the box. */
    show: (si: number) => show(si, allDigits === true),
    /** In the keyboard. */
    start,
    /** A value that was only looked at keeps the digits that were not shown. */
    read(typed: number, before?: number) {
      if (before !== undefined && typed === Number(start(before))) return before
      if (typed === min) return rules.min!
      if (typed === max) return rules.max!
      return toSi(round === undefined ? typed : roundTo(typed, round))
    },
  }
}
