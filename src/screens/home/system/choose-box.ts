import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { state } from '@/store'
import { t } from '@/texts'

/** Leads to the control boxes. In a browser the page stays connected until another one is chosen. */
export async function chooseAnotherBox() {
  writeLog('user click open control list Btn')
  if (state.data.projectEnv === 'Android') {
    if (state.ipConnect.cacheConnect && !(await isSure())) return
    await bothDisConnect()
  }
  backToChoice()
}

const isSure = async () =>
  (await ask({
    title: t('Confirm to disconnect?'),
    text: t(
      'The controller is currently connected successfully. You will not be able to continue operations after disconnecting.',
    ),
    type: 'error',
    buttons: { cancel: t('Cancel'), leave: t('Disconnect') },
  })) === 'leave'
