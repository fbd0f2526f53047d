import { isSteering } from '@/store/getters'
import { units } from '@/store/units'
import { nameText, t } from '@/texts'
import type { Wording } from '../model/world'

/** The operator's language, units and edition, as they are now. */
export const wording = (): Wording => ({
  t,
  nameText,
  units: units.value,
  isSteering: isSteering.value,
})
