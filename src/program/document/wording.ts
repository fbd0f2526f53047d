import { units } from '@/store/units'
import { nameText, t } from '@/texts'
import type { Wording } from '../model/world'

/** The operator's language and units, as they are now. */
export const wording = (): Wording => ({ t, nameText, units: units.value })
