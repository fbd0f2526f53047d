import { state } from '@/store'
import type { Customization } from '@/shared/robot/machine'

// A machine with one job ("skill") has the pages of that job in place of the other plug-ins.

export const isSkillMode = () => state.data.customizationSystemMode === 'skill'

export const offersPlugIn = (flag: keyof Customization) =>
  !isSkillMode() && !!state.data.customizationData[flag]

export const offersWelding = () => isSkillMode() && !!state.data.customizationData.enableWelding
