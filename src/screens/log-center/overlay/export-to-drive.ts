/*
 * Packs logs by a chosen rule and has the backend copy the archive to a USB drive. `exportToDrive`
 * asks for the order, then runs the delivery behind a progress dialog; `copy` describes the two
 * stages, and `hear` turns their steps into store values through `setProgress`. The dialog reads
 * these values back, so it can be hidden and shown again at any time.
 */
import type { DownloadStep, DownloadTask } from '@/link/transfer/downloads'
import { ejectInPassing } from '@/link/transfer/usb'
import { reportExportApi } from '@/shared/paths'
import type { UsbDriveEntry } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { COMPRESS_FAILED, deliver, deliveryDialog, percentOf } from './delivery'
import { overlayDialog } from './dialogs'
import ExportDialog from './ExportDialog.vue'
import { archiveName } from './names'

/**
 * The answer of the export dialog; without one nothing is started.
 */
export interface ExportOrder {
  rule: string
  drive: UsbDriveEntry
  /** The drive is ejected afterwards. */
  ejects: boolean
}

const EXPORT_FAILED = 'Failed to export the file.'

const choice = overlayDialog<ExportOrder>(ExportDialog)
/**
 * Resets the time left as well, since `setProgress` writes both fields.
 */
const progress = deliveryDialog(() => setProgress(0))

/** Asks what to export where; while an export runs it shows that. */
export async function exportToDrive() {
  // An export that still runs, or whose end has not been learnt of, is shown instead of a new
  // choice.
  if (progress.hasDelivery()) return progress.show()
  const order = await choice.open()
  if (!order) return

  const name = archiveName()
  const delivery = {
    title: t('Export to USB Drive'),
    name,
    place: { caption: t('Target USB Drive:'), value: `${order.drive.name} (${order.drive.path})` },
    // Read from the store at each call, so the dialog follows the export.
    progress: () => ({
      percent: state.logCenter.exportingUSBVal,
      timeLeft: state.logCenter.exportingUSBTime,
    }),
  }
  await progress.run(delivery, async () => {
    const task = await copy(order, name)
    // Packing that reached 100 leaves only the copy to blame. The text is made after a success
    // too, but `run` returns before using it when the finished dialog is still open.
    return { task, failure: t(task.progress.compress === 100 ? EXPORT_FAILED : COMPRESS_FAILED) }
  })
}

const copy = ({ rule, drive, ejects }: ExportOrder, outputName: string) =>
  deliver(
    { rule },
    {
      outputName,
      transfer: {
        start: {
          url: reportExportApi.toUSBReportStart,
          method: 'post',
          data: { path: drive.path },
        },
        poll: { url: reportExportApi.toUSBReportProcess, method: 'get' },
        asksAgain: true,
      },
      // The archive has arrived, whatever becomes of this.
      finish: async () => ejects && ejectInPassing(drive),
      hear,
      downloadErrorMsgData: { text: EXPORT_FAILED, isBare: true },
      downloadNotifyData: {
        title: 'Log Center',
        text: 'Log exported to USB drive',
        // An open dialog shows the end itself; the notice is for an operator who has hidden it.
        isWanted: () => !progress.isOpen(),
      },
      insertDoneLogData: has.deliveryLog
        ? { text: 'Event report %1 exported to USB drive.' }
        : undefined,
    },
  )

/**
 * Packing stands at 1 throughout, copying moves between 1 and 99, and only the completed step
 * gives 100.
 */
function hear(step: DownloadStep, task: DownloadTask) {
  if (step === 'compressStarted') setProgress(1)
  if (step === 'downloadProgress') setProgress(percentOf(task), task.progress.remainingTime)
  if (step === 'downloadComplete') setProgress(100)
}

function setProgress(percent: number, timeLeft = '') {
  dispatch('logCenter/exportingUSBVal', percent)
  // At 0 and 1 there is no copy to time yet, so an older remaining time is cleared.
  dispatch('logCenter/exportingUSBTime', percent > 1 ? timeLeft : '')
}
