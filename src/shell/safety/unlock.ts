import { ask } from '@/kit/ask'
import { askPassword } from '@/kit/password/ask-password'
import { hasPassword, isPassword } from '@/link/api/passwords'
import { t } from '@/texts'
import { goTo } from '../navigation/go'

const TYPE = 'SettingPwd_SafetyPwd'

/** True once the safety password was typed. A box that has none offers to set it. The signal takes the question away. */
export async function unlockSafety(signal?: AbortSignal) {
  const isSet = await hasPassword(TYPE, undefined, { signal }).catch(() => undefined)
  if (isSet === undefined) return false // it has told why
  if (!isSet) {
    void offerToSet()
    return false
  }
  const question = {
    title: t('Unlock'),
    text: t('Please enter the safety password to unlock.'),
    label: t('Safety password'),
    verify: (password: string) => isPassword(TYPE, password),
  }
  return askPassword(question, signal)
}

async function offerToSet() {
  const answer = await ask({
    title: t('Unable to unlock'),
    type: 'warning',
    text: t('Safety password not set. Cannot modify safety configuration!'),
    buttons: { later: t('Later'), set: t('Set Now') },
    canClose: false,
  })
  if (answer === 'set') await goTo('Setting', { toPWSetting: 'Safety' })
}
