import { defineAsyncComponent } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { confirmRestart, restartOf } from '@/shell/panels/restart'
import { t } from '@/texts'

const CommissioningDialog = defineAsyncComponent(() => import('./CommissioningDialog.vue'))

/** Which serial numbers are to be recorded. */
export interface MissingNumbers {
  arm: boolean
  controlBox: boolean
}

/** Leads the operator through recording serial numbers. True: done, and they may have changed. */
export async function commission(missing: MissingNumbers) {
  const isMethodChanged = await openDialog<boolean>(CommissioningDialog, { missing })
  if (isMethodChanged === undefined) return false
  void offerRestart(isMethodChanged)
  return true
}

/** The control box listens to another teach pendant only after a restart. */
const offerRestart = (isMethodChanged: boolean) =>
  confirmRestart(restartOf('software'), {
    title: t('Success'),
    reason: isMethodChanged
      ? t('Serial number has been written. Teaching mode will take effect after restart.')
      : t('Successfully written serial number. Please manually restart the system.'),
    confirm: t('Restart Now'),
    cancel: t('Restart Later'),
  })
