/*
 * Guards the unlocking of the settings with the admin password: `canUnlock` finds out whether
 * there is one, and `unlock` asks for it and has the box check it.
 */
import { tell } from '@/kit/ask'
import { askPassword } from '@/kit/password/ask-password'
import { hasPassword, isPassword } from '@/link/api/passwords'
import { Refusal } from '@/link/api/service'
import { t, tr } from '@/texts'

const CHECK_BARRED = 5303

/** Tells so when there is none. */
export async function canUnlock(signal: AbortSignal) {
  if (await hasPassword('SettingPwd_AdminPwd', undefined, { signal })) return true
  void tell(t('The administrator password does not exist and cannot be unlocked.'), {
    title: t('Unable to unlock'),
  })
  return false
}

export const unlock = (signal: AbortSignal) =>
  askPassword(
    {
      title: t('Unlock'),
      text: t('Please enter the admin password to unlock.'),
      label: t('Admin password:'),
      verify: (password) => isPassword('SettingPwd_AdminPwd', password).catch(tellIfBarred),
    },
    signal,
  )

/**
 * Throws the error again in every case, so a check that failed is never taken for an answer about
 * the password.
 */
function tellIfBarred(error: unknown): never {
  if (error instanceof Refusal && error.reply.code === CHECK_BARRED)
    void tell(tr(error.reply.message))
  throw error
}
