import { computed } from 'vue'
import { validateName } from '@/kit/nameValidator'
import { length } from '@/shared/formats/units'
import { units } from '@/store/units'

// What the pages of planes, obstacles and tool spheres have in common.

/** In mm or in inches, whichever is shown. */
export const FARTHEST = 5000

/** For a number field. An emptied one moves nothing to 0. */
export const lengthRange = computed(() => {
  const max = length(units.value).toSi(FARTHEST)
  return { quantity: length, min: -max, max, ignoresEmpty: true }
})

export const checkShapeName = (name: string) =>
  validateName(name, {
    checkLength: true,
    maxLength: 24,
    checkFormat: true,
    checkSpecialChars: true,
  }).errorText

interface Placed {
  visible: boolean
  feature_name: string
}

/** The chosen one is drawn even while it is hidden; one without a feature is nowhere. */
export const drawnOf = <Shape extends Placed>(list: { items: readonly Shape[]; chosen?: Shape }) =>
  list.items.filter((shape) => shape.feature_name && (shape.visible || shape === list.chosen))
