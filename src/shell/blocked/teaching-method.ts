/*
 * Leads the operator from the password check through the choice of method and a confirmation to
 * the change and the restart. Each step returns early unless it gets the expected answer, so
 * nothing is sent to the control box before all have passed.
 */
import { ask } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { lateDialog } from '@/kit/fetch-ahead'
import { askPassword } from '@/kit/password/ask-password'
import { hasPassword, isPassword } from '@/link/api/passwords'
import { executeOperation } from '@/link/power/power-operation'
import { $service } from '@/link/api/service'
import { preferencesApi } from '@/shared/paths'
import { t } from '@/texts'
import { lostWork } from '../panels/restart'

const TeachingMethod = lateDialog(() => import('./TeachingMethod.vue'))

/**
 * Rejects when the request fails; changeToWireless turns that into undefined, which is not the
 * same as false, "no password set".
 */
export const needsPassword = (ip: string) => hasPassword('SettingPwd_AdminPwd', ip)

/** Makes a control box listen to this application in place of the wired teach pendant, which takes a restart. */
export async function changeToWireless(ip: string, onRestart: () => void) {
  const needs = await needsPassword(ip).catch(() => undefined)
  if (needs === undefined) return // without an answer nobody may change it
  if (needs && !(await isAdmin(ip))) return
  if ((await openDialog<string>(TeachingMethod, { ip })) !== 'vistrel') return
  const answer = await ask({
    title: t('Switch to Wireless Teaching?'),
    text: `${t("1. You can't use the wired teaching pendant anymore, but can switch back anytime.")}\n${lostWork()}`,
    buttons: { cancel: t('Cancel'), apply: t('Apply and Restart') },
  })
  if (answer !== 'apply') return

  // Told before the first request, so the caller knows of the restart before the connection can
  // drop.
  onRestart()
  const pendant = { type: 'vistrel' }
  await $service(preferencesApi.setPrimaryHmi, 'post', pendant, { ip }).catch(() => {}) // the next connection will tell
  // Runs even if the request above failed, as its error is swallowed.
  await executeOperation('hotRestart', { ip })
}

const isAdmin = (ip: string) =>
  askPassword({
    title: t('Please enter the admin password'),
    unlock: t('Confirm'),
    // The same password name as in needsPassword, checked on the same box.
    verify: (password) => isPassword('SettingPwd_AdminPwd', password, ip),
  })
