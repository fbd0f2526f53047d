import { roundTo } from '@/shared/formats/numbers'
import { force, torque, type Quantity, type Units } from '@/shared/formats/units'
import type { Wrench } from '@/shared/wire/tool-io'

/** What a built-in sensor can measure, in the operator's units. */
export function measuringRange(range: Wrench, units: Units) {
  const shown = (axis: number, quantity: Quantity) =>
    `${roundTo(quantity(units).toShown(range[axis]), 9)}${quantity(units).unit}` // without what the conversion adds
  if (!range.length) return ''
  if (range.length === 1) return `Fz：${shown(0, force)}`
  return `Fz：${shown(2, force)}，Fx/Fy：${shown(0, force)}，Mx/My/Mz：${shown(3, torque)}`
}

/** What a sensor can measure, line by line as its maker writes it. */
export function capacityLines(range: Wrench) {
  if (range.length === 1) return [`Fz=${range[0]}N`]
  if (range.length !== 6) return []
  return [`Fz=${range[2]}N, Fx=Fy=${range[0]}N`, `Mz=${range[5]}N.m, Mx=My=${range[3]}N.m`]
}
