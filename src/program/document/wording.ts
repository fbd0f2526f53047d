/*
 * Gathers the wording for titles anew at each call: units and steering are values of that moment,
 * while `isVoltage` looks into the signal lists when asked.
 */
import { signals } from '@/link/installation/lists'
import { isSteering } from '@/store/getters'
import { units } from '@/store/units'
import { nameText, t } from '@/texts'
import type { Wording } from '../model/world'

/** The operator's language, units and edition, as they are now. */
export const wording = (): Wording => ({
  t,
  nameText,
  units: units.value,
  isVoltage(signal) {
    const { input = [], output = [] } = signals.value ?? {}
    // Inputs come first, so they win if an output has the same name.
    const vaType = [...input, ...output].find(({ name }) => name === signal)?.vaType
    return vaType && vaType === 1
  },
  isSteering: isSteering.value,
})
