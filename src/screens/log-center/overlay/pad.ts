/*
 * Names the tablet's folder for downloads, and decides whether a download may start now.
 */
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { state } from '@/store'
import { t } from '@/texts'

export const PAD_FOLDER = '/Download/00RLogs/'

export const padFolder = () => ({
  caption: t('Destination Folder (Pad):'),
  value: t('Download/00RLogs/'),
})

/** A download takes a host, and comes alone. The operator is told why not. */
export function mayDownload() {
  // Both 1 (packing) and 2 (downloading) count as busy. This is asked first, so a second request
  // gets the toast without a look at the host.
  if (state.logCenter.isPadDownloading) {
    toast(t('Please try again later. Another file is downloading.'))
    return false
  }
  if (JsBridge.isPresent) return true
  writeLog('No host to download a report', { level: 'ERROR', module: 'LogCenter' })
  void tell(t('JsBridge调用失败,无法下载'), { type: 'error' })
  return false
}
