import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { showProgress } from '@/kit/dialogs/progress'
import { powerOffAndWait } from '@/link/power/power'
import { safetyApplyApi } from '@/shared/paths'
import { $service } from '@/link/api/service'
import { isArmPowered } from '@/store/getters'
import { t } from '@/texts'
import type { FileRef } from './session'

// A powered arm keeps its safety settings: before it gets others, the operator has it powered off.

/**
 * Whether the controller runs the safety settings of a file, of the factory ("DEFAULT") or the edited ones ("MEMORY").
 * Not set: the comparison has failed, which was shown.
 */
export async function isSafetyInForce(fileName: string, path?: string) {
  try {
    const isSame: unknown = await $service(safetyApplyApi.checkCrc, 'post', { fileName, path })
    return isSame === true || isSame === 1
  } catch {
    return undefined
  }
}

export async function askToPowerOff() {
  const answer = await ask({
    owner: 'installation',
    title: t('Warning'),
    type: 'warning',
    text: t('If you continue to operate, the robot will be powered off. Do you want to continue?'),
    buttons: { cancel: t('Cancel'), go: t('Continue') },
  })
  return answer === 'go'
}

/** False: the arm is still on, and the operator was told. */
export async function powerOffFor(reason: string) {
  if (!(await showProgress(powerOffAndWait(), { title: t('PowerOffing'), failure: '' }))) {
    void tell(t('PowerOff failure!'))
    return false
  }
  writeLog(`主动调用getRuntimeMachine().abort()停止程序运行，原因为：${reason}`)
  return true
}

/** Before a file is loaded. False: don't load. */
export async function mayChangeSafety({ name, path }: FileRef) {
  if (!isArmPowered.value) return true
  const isSame = await isSafetyInForce(name, path)
  if (isSame !== false) return !!isSame
  return (await askToPowerOff()) && powerOffFor('加载文件 /api/file/load')
}
