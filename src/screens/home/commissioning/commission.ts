import { defineAsyncComponent } from 'vue'
import { ask } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { currentConnection } from '@/link/connection/connection'
import { executeOperation } from '@/link/power/power-operation'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'

const CommissioningDialog = defineAsyncComponent(() => import('./CommissioningDialog.vue'))

/** Which serial numbers are to be recorded. */
export interface MissingNumbers {
  arm: boolean
  controlBox: boolean
}

/** Leads the operator through recording them. True: it was finished, they may be other ones now. */
export async function commission(missing: MissingNumbers) {
  const { signal } = currentConnection()
  const isMethodChanged = await openDialog<boolean>(CommissioningDialog, { missing }, { signal })
  if (isMethodChanged === undefined) return false
  void offerRestart(isMethodChanged)
  return true
}

/** The control box listens to another teach pendant only after a restart. */
async function offerRestart(isMethodChanged: boolean) {
  const text = isMethodChanged
    ? 'Serial number has been written. Teaching mode will take effect after restart.'
    : 'Successfully written serial number. Please manually restart the system.'
  const answer = await ask({
    title: t('Success'),
    type: 'warning',
    text: t(text),
    buttons: { later: t('Restart Later'), now: t('Restart Now') },
    canClose: false,
  })
  if (answer !== 'now') return
  if (has.hotRestart) await executeOperation('hotRestart')
  else
    await executeOperation(state.data.uniqueFunction.isRebootSupport ? 'systemRestart' : 'shutdown')
}
