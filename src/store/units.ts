import { computed } from 'vue'
import { show, type Quantity, type Units } from '@/shared/formats/units'
import { state } from './index'

/** What the operator has chosen: `show(payload.mass, mass, units.value)`. */
export const units = computed<Units>(() => ({
  system: state.data.cacheUnitData,
  angle: state.data.rotateUnit,
}))

/** For a `<fact-list>`: `{ caption, ...measured(payload.mass, mass) }`. */
export const measured = (si: number, quantity: Quantity) => ({
  value: show(si, quantity, units.value),
  unit: quantity(units.value).unit,
})

export function measuredText(si: number, quantity: Quantity) {
  const { value, unit } = measured(si, quantity)
  return `${value} ${unit}`
}
