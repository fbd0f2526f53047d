import type { IconName } from '@/kit/icons'
import { restartInterfaceBoard, tellIfRefused, unlockProtectiveStop } from '@/link/power/power'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { SafetyModeType } from '@/shared/robot/constants'
import { state } from '@/store'
import { htmlSource } from '@/store/getters'
import { t } from '@/texts'
import type { TextKey } from '@/texts/rows'

/** What can be done about the cause of a message, or of a stop. */
interface Remedy {
  caption: TextKey
  icon?: IconName
  act(): unknown
}

const restartBoard: Remedy = {
  caption: 'Restart Interface Board',
  icon: 'refresh',
  act: restartInterfaceBoard,
}
const bySafetyMode: Partial<Record<SafetyModeType, Remedy>> = {
  ProtectiveStop: { caption: 'Unlock protective stop', icon: 'unlock', act: unlockProtectiveStop },
  Violation: restartBoard,
  Fault: restartBoard,
}
const byCode: Partial<Record<number, Remedy>> = {
  30031: {
    caption: 'Reset the encoders',
    act: () =>
      tellIfRefused(
        getRobotProxy().getRobotConfig().setHardwareCustomParameters('auto_clear_pesudo_multi'), // spelt so there
      ),
  },
}

/** For what keeps the arm from moving now. */
export const safetyRemedy = () => bySafetyMode[state.data.safetyModeTypeNow]
export const remedyFor = (code: number) => safetyRemedy() ?? byCode[code]

/** The buttons of a message: the last one applies the remedy, if there is one. */
export function buttonsFor(code: number): Record<string, string> {
  const remedy = remedyFor(code)
  if (!remedy) return { ok: t('OK') }
  const act = t(remedy.caption as 'Reset the encoders')
  if (!safetyRemedy()) return { cancel: t('Cancel'), act }
  return htmlSource.value === 'steering' ? { act } : { later: t('Later'), act }
}
