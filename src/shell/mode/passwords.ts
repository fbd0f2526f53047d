import { askPassword, type PasswordQuestion } from '@/kit/password/ask-password'
import { isPassword } from '@/link/api/passwords'
import { currentConnection } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { expertApi } from '@/shared/paths'
import { sha256 } from '@/shared/formats/sha256'
import { t } from '@/texts'
import { goTo } from '../navigation/go'

/** Asks for a password of the connected control box. With the connection the question goes. */
const ask = (question: PasswordQuestion) => askPassword(question, currentConnection().signal)

export const askModePassword = () =>
  ask({
    title: t('Change Operational Mode'),
    text: t('Please enter the operational mode password to change the operational mode.'),
    label: t('Operational Mode Password'),
    verify: (password) => isPassword('SettingPwd_OpModePwd', password),
  })

/** Each right password opens the service screen once. */
export async function openExpertMode() {
  const isRight = await ask({
    title: t('Expert Mode'),
    text: t('Please enter the password to enter expert mode.'),
    label: t('Fixed password'),
    verify: async (password) =>
      (await $service(expertApi.expertPwd, 'post', {
        password: sha256(password).toUpperCase(),
      })) !== 0,
  })
  if (isRight) await goTo('ExpertMode', { isUnlocked: true })
}
