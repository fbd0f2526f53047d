import { ask } from '../../kit/ask'
import { emit, on } from '../../store/bus'
import { t } from '../../texts'
import { singleDialog } from './single-dialog'

declare global {
  interface BusEvents {
    /** The log package with this name lies on a USB drive. */
    usbExportSuccDlgOpen: string
    usbExportSuccDlgClose: undefined
    /** The home screen takes the drive out of use. */
    dashBoardUdiskInstall: 'unInstall'
  }
}

const dialog = singleDialog()

async function tellExport(name: string) {
  const answer = await dialog.show((signal) =>
    ask({
      type: 'success',
      text: t('Successfully exported log package file %1 to USB drive', name),
      buttons: { go: t('Continue'), eject: t('Eject USB drive') },
      canClose: false,
      signal,
    }),
  )
  if (answer === 'eject') emit('dashBoardUdiskInstall', 'unInstall')
}

export function serveUsbExport() {
  on('usbExportSuccDlgOpen', tellExport)
  on('usbExportSuccDlgClose', dialog.close)
}
