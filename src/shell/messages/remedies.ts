import { getRobotProxy } from '@/link/sdk/sdk'
import type { SafetyModeType } from '@/shared/robot/constants'
import { state } from '@/store'
import { htmlSource } from '@/store/getters'
import { t } from '@/texts'
import type { TextKey } from '@/texts/rows'

/** What a message offers to do about its cause. */
interface Remedy {
  caption: TextKey
  act(): unknown
}

const manage = () => getRobotProxy().getRobotManage()
const restartBoard: Remedy = {
  caption: 'Restart Interface Board',
  act: () => manage().restartInterfaceBoard(),
}
const bySafetyMode: Partial<Record<SafetyModeType, Remedy>> = {
  ProtectiveStop: {
    caption: 'Unlock protective stop',
    act: () => manage().setUnlockProtectiveStop(),
  },
  Violation: restartBoard,
  Fault: restartBoard,
}
const byCode: Partial<Record<number, Remedy>> = {
  30031: {
    caption: 'Reset the encoders',
    act: () =>
      getRobotProxy().getRobotConfig().setHardwareCustomParameters('auto_clear_pesudo_multi'), // spelt so there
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
