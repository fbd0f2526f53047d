/*
 * Brings report archives to the tablet in two ways: `downloadToPad` packs logs by a chosen rule
 * and shows a dialog, `downloadReport` fetches one report and counts in a toast. Both go through
 * `download`, which runs the delivery and writes its progress to the store. The dialog reads that
 * progress from there, while the toast is fed by the `hear` callback.
 */
import { writeLog } from '@/host/log'
import { toast, workToast } from '@/kit/toast'
import { queryString } from '@/link/api/http'
import type { DownloadTaskConfig } from '@/link/transfer/downloads'
import { reportExportApi } from '@/shared/paths'
import type { EventReportRecord } from '@/shared/wire/log-center'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { COMPRESS_FAILED, deliver, deliveryDialog, percentOf, type Reports } from './delivery'
import { overlayDialog } from './dialogs'
import DownloadDialog from './DownloadDialog.vue'
import { archiveName } from './names'
import { PAD_FOLDER, padFolder } from './pad'

/**
 * What the two ways in hand to `download`. `kind` picks the store field for the percentage.
 */
interface Download {
  kind: 'report' | 'log'
  reports: Reports
  outputName: string
  notice: DownloadTaskConfig['downloadNotifyData']
  /** Is told how far the host is. */
  hear?(percent: number): void
}

const choice = overlayDialog<string>(DownloadDialog)
/**
 * Setting the percentage back to 0 is what ends the progress display for a log.
 */
const progress = deliveryDialog(() => dispatch('logCenter/logDownloadingPadVal', 0))

/** Asks which reports the tablet shall get; while they are on their way it shows that. */
export async function downloadToPad() {
  // A running delivery is shown again instead of asking for a second one.
  if (progress.hasDelivery()) return progress.show()
  const rule = await choice.open()
  if (!rule) return

  // Made once, as it holds the time: the dialog and the file must bear the same name.
  const name = archiveName()
  const delivery = {
    title: t('Download Log'),
    name,
    place: padFolder(),
    // A function, so that each call reads the store's present values and not those from the start.
    progress: () => ({
      percent: state.logCenter.logDownloadingPadVal,
      timeLeft: state.logCenter.downloadingPadTime,
    }),
  }
  // While the dialog is open it tells of the end itself, so the notice is wanted only when it is
  // hidden.
  const notice = { text: 'Log downloaded to pad', isWanted: () => !progress.isOpen() }
  await progress.run(delivery, async () => {
    const task = await download({ kind: 'log', reports: { rule }, outputName: name, notice })
    // Packing that stopped short of 100 is told in the dialog. If it was the download that failed,
    // no failure is given here and `run` closes the dialog.
    return { task, failure: task.progress.compress < 100 ? t(COMPRESS_FAILED) : undefined }
  })
}

/** Shows the progress in a toast. Ask `mayDownload` first. */
export async function downloadReport({ Id, EventId, FilePath }: EventReportRecord) {
  const counter = workToast()
  const { status } = await download({
    kind: 'report',
    reports: { ids: [Id] },
    outputName: `${EventId}.${(FilePath ?? '').split('.').at(-1)}`,
    notice: { text: 'Event report downloaded to pad' },
    // Called only on download progress, so the toast does not count while the archive is packed.
    hear: (percent) => counter.show(t('Event report downloading  (%1%)', percent)),
  })
  counter.close()
  // No progress dialog stands behind this kind, so nothing else would reset its percentage.
  dispatch('logCenter/reportDownloadingPadVal', 0)
  if (status === 'completed') toast(t('Event report downloaded'), 'success')
}

async function download({ kind, reports, outputName, notice, hear }: Download) {
  // Each kind has its own field; a single report must not move the progress of the log dialog.
  const key = kind === 'log' ? 'logDownloadingPadVal' : 'reportDownloadingPadVal'
  const setPercent = (percent: number) => dispatch(`logCenter/${key}`, percent)
  // 1 from here on, 2 once the device download has started, 0 after the end. `mayDownload` refuses
  // as long as it is not 0.
  dispatch('logCenter/isPadDownloading', 1)
  toast(t('Downloading log. Please do not exit the application.'))

  const ended = await deliver(reports, {
    outputName,
    isStamped: true,
    // The archive has a name of its own on the backend; the query carries both names, so that it
    // is handed over under `outputName`.
    device(realFileName) {
      writeLog(`start download event report to pad, ${realFileName}, ${outputName}, ${kind}`)
      const query = queryString({ realFileName, outputName })
      const url = state.ipConnect.reqUrl + reportExportApi.renameAndDownload + query
      return { url, folder: PAD_FOLDER }
    },
    hear(step, task) {
      if (step === 'compressStarted') setPercent(1)
      if (step === 'androidDownloadStart') dispatch('logCenter/isPadDownloading', 2)
      if (step === 'downloadComplete') setPercent(100)
      // The steps above set fixed values; only real progress goes on to the percentage and the
      // time left. `percentOf` keeps within 1 to 99, so 100 comes from 'downloadComplete' alone.
      if (step !== 'downloadProgress') return
      setPercent(percentOf(task))
      dispatch('logCenter/downloadingPadTime', task.progress.remainingTime)
      hear?.(percentOf(task))
    },
    uiConfig: { warnsToStay: false }, // that was said at the start
    downloadErrorMsgData: { text: 'Failed to download the file.' },
    downloadNotifyData: { title: 'Log Center', ...notice },
    insertDoneLogData: has.deliveryLog ? { text: 'Event report %1 downloaded to pad.' } : undefined,
  })
  dispatch('logCenter/isPadDownloading', 0)
  dispatch('logCenter/downloadingPadTime', '')
  return ended
}
