import { shallowRef } from 'vue'
import { downloadLogs } from './package'

export const shownTab = shallowRef('Variable')

/** For who comes from another screen to fetch the logs. */
export function openLogDownload() {
  shownTab.value = 'Log'
  return downloadLogs()
}
