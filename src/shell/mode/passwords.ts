/*
 * Asks for the passwords that guard the change of mode and the expert screen. Both use the same
 * dialog and differ in their verify callback: one compares with a stored password by its key, the
 * other hashes what was typed and lets the service judge the hash.
 */
import { fetchAhead } from '@/kit/fetch-ahead'
import { askPassword } from '@/kit/password/ask-password'
import { isPassword } from '@/link/api/passwords'
import { $service } from '@/link/api/service'
import { expertApi } from '@/shared/paths'
import { t } from '@/texts'
import { goTo } from '../navigation/go'

export const askModePassword = () =>
  askPassword({
    title: t('Change Operational Mode'),
    text: t('Please enter the operational mode password to change the operational mode.'),
    label: t('Operational Mode Password'),
    verify: (password) => isPassword('SettingPwd_OpModePwd', password),
  })

// Pages that came over plain HTTP have no `crypto.subtle`.
const loadSha256 = async () => (await import('hash-wasm')).sha256
fetchAhead(loadSha256)

/** A right password opens the service screen once. */
export async function openExpertMode() {
  const isRight = await askPassword({
    title: t('Expert Mode'),
    text: t('Please enter the password to enter expert mode.'),
    label: t('Fixed password'),
    async verify(typed) {
      const sha256 = await loadSha256()
      // The service gets the digest, not the typed text. hash-wasm returns lower-case hex digits,
      // hence the conversion.
      const password = (await sha256(typed)).toUpperCase()
      return (await $service(expertApi.expertPwd, 'post', { password })) !== 0
    },
  })
  // The flag travels with the navigation, so the screen learns from it that the password was
  // right.
  if (isRight) await goTo('ExpertMode', { isUnlocked: true })
}
