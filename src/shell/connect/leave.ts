import { host } from '@/host/environment'
import { writeLog } from '@/host/log'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { state } from '@/store'
import { clearBreakPoints } from './choose'

/** The operator lets go of the control box and stays in the page. */
export async function disconnect() {
  writeLog('user click controlBox dialog disconnect Btn')
  await clearBreakPoints()
  await bothDisConnect()
  // Meanwhile the list could be closed, or another control box chosen.
  const { cacheConnect, controlBoxListDialogShow } = state.ipConnect
  if (!cacheConnect && !controlBoxListDialogShow) backToChoice()
}

/** Back to the host, where it has a button for that in our page. */
export async function returnToHost() {
  await bothDisConnect()
  host()?.leave()
}
