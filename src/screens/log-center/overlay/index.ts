import CreateReportDialog from './CreateReportDialog.vue'
import { downloadToPad } from './download-to-pad'
import { overlayDialog } from './dialogs'
import { exportToDrive } from './export-to-drive'

const creation = overlayDialog(CreateReportDialog)

const entries = {
  createReport: () => creation.open(),
  exportUSBDrive: exportToDrive,
  downloadDevice: downloadToPad,
}

/** What these dialogs start goes on whichever screen is shown. */
export const openLogCenterDialog = (name: BusEvents['openLogCenterDialog']) => void entries[name]()
