import { computed } from 'vue'
import type { Units } from '@/shared/formats/units'
import { state } from './index'

/** What the operator has chosen: `show(payload.mass, mass, units.value)`. */
export const units = computed<Units>(() => ({
  system: state.data.cacheUnitData,
  angle: state.data.rotateUnit,
}))
