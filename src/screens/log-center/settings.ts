import { toast } from '@/kit/toast'
import { currentArm } from '@/link/connection/connection'
import { queue } from '@/shared/waiting/queue'
import type { LogCenterSettings } from '@/shared/wire/log-center'
import { t } from '@/texts'
import { askLogCenter } from './client'

const HAS_SUBMITTER = 'logCenterHasUserName'

const forgetSubmitter = () => sessionStorage.removeItem(HAS_SUBMITTER)
forgetSubmitter() // it may be that of another box, from before a reload

/** The mark follows what the connected box has stored. */
function note(stored: LogCenterSettings) {
  if (stored.UserName?.trim()) sessionStorage.setItem(HAS_SUBMITTER, 'true')
  else forgetSubmitter()
  currentArm().signal.addEventListener('abort', forgetSubmitter)
  return stored
}

/** They are saved as a whole: read while a change is on its way, older ones would come back with the next. */
const inTurn = queue()

export const readSettings = (signal?: AbortSignal) =>
  inTurn(async () => note(await askLogCenter('GET /api/setting/all', undefined, { signal })))

export const saveSettings = (settings: LogCenterSettings) =>
  inTurn(async () => note(await askLogCenter('POST /api/setting/change', settings)))

/** An issue names who submits it. Gives whether the box knows of somebody; the operator is told if not. */
export async function requireSubmitter() {
  if (!sessionStorage.getItem(HAS_SUBMITTER)) await readSettings()
  if (sessionStorage.getItem(HAS_SUBMITTER)) return true
  toast(t('Submitter required. Complete in left "Settings" and retry.'), 'warning')
  return false
}
