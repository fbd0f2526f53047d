import { askPassword } from '@/kit/password/ask-password'
import { isPassword } from '@/link/api/passwords'
import { $service } from '@/link/api/service'
import { expertApi } from '@/shared/paths'
import { sha256 } from '@/shared/formats/sha256'
import { t } from '@/texts'
import { goTo } from '../navigation/go'

export const askModePassword = () =>
  askPassword({
    title: t('Change Operational Mode'),
    text: t('Please enter the operational mode password to change the operational mode.'),
    label: t('Operational Mode Password'),
    verify: (password) => isPassword('SettingPwd_OpModePwd', password),
  })

/** A right password opens the service screen once. */
export async function openExpertMode() {
  const isRight = await askPassword({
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
