/*
 * Turns the steps of a download into what the operator sees: a warning while it runs, then a
 * notification, a message or an error. Steps arrive over the bus and are looked up in a table of
 * handlers, with texts taken from the task's own configuration. The handlers share the closer of
 * the standing warning, and failures are marked on the task itself.
 */
import { Failure } from '@/kit/dialogs/progress'
import { notify } from '@/kit/notify'
import { toast } from '@/kit/toast'
import type { DownloadStep, DownloadTask, DownloadTaskConfig } from '@/link/transfer/downloads'
import { $service } from '@/link/api/service'
import { reportExportApi } from '@/shared/paths'
import { formatDateTime } from '@/shared/formats/times'
import { on } from '@/store/bus'
import { t, tr } from '@/texts'

type Notice = NonNullable<DownloadTaskConfig['downloadNotifyData']>

export function displayName({ data, config }: DownloadTask) {
  return data.outputFileName || config.uiConfig?.name || data.outputName || t('Download task')
}

/** A text that has no place for the name of the file follows it. */
function withFileName({ data }: DownloadTask, text: string) {
  // Unlike the display name, this ignores the name in the UI configuration and has no default, so
  // it may be empty.
  const file = data.outputFileName || data.outputName
  // With "a.zip", "Could not save %1!" becomes "Could not save a.zip!" and "Could not save"
  // becomes "a.zip Could not save". The filter drops an empty name, which would otherwise leave a
  // leading space.
  return text.includes('%1') ? tr(text, file) : [file, tr(text)].filter(Boolean).join(' ')
}

/**
 * Closes the warning shown last. It starts as an empty function, so a step that comes before a
 * warning was shown can call it too.
 */
let warning = () => {}

/**
 * A notice without a condition counts as wanted, and so does a missing one.
 */
const isWanted = (notice?: Notice) => notice?.isWanted?.() ?? true

function warnToStay({ config }: DownloadTask) {
  if (config.uiConfig?.warnsToStay === false) return
  // The old warning has to go before its closer is overwritten, or nothing could close it any
  // more.
  warning()
  const text = t('Please do not exit the application during the download process.')
  warning = toast(text, 'info', 0)
}

function notifyOf(
  task: DownloadTask,
  { title = 'Task', text = 'Task completed', duration }: Notice,
) {
  notify({ title: tr(title), text: tr(text), detail: displayName(task) }, duration)
}

function complete(task: DownloadTask) {
  warning()
  const { insertDoneLogData, downloadNotifyData, downloadSuccMsgData } = task.config
  if (insertDoneLogData) void log(task, insertDoneLogData)
  // A notification that is not wanted falls through to the success message, if there is one.
  if (downloadNotifyData && isWanted(downloadNotifyData)) return notifyOf(task, downloadNotifyData)
  if (!downloadSuccMsgData) return
  const { text = 'Download successfully!', type = 'success' } = downloadSuccMsgData
  toast(withFileName(task, text), type)
}

async function log({ data }: DownloadTask, { text = '' }: Notice) {
  const now = Date.now()
  await $service(reportExportApi.insertLog, 'post', {
    timestamp: now,
    msg: text.replace('%1', '{}'),
    level: 'INFO',
    source: 'app',
    time: formatDateTime(now),
    args: [data.outputFileName || data.outputName],
  })
}

/** A task may fail in more than one way: the operator hears of the first. */
function fail(task: DownloadTask, text?: string, type: Notice['type'] = 'error') {
  if (task.errorHandled) return
  // The mark stays on the task, so a later taskError after a downloadError shows nothing more.
  task.errorHandled = true
  toast(text ?? t('Task failed: %1', displayName(task)), type)
}

const steps: Partial<Record<DownloadStep, (task: DownloadTask, error?: Error) => void>> = {
  androidDownloadStart: warnToStay,
  downloadComplete: complete,
  compressError(task) {
    // Marking the task first silences this failure and those that follow it, since fail returns
    // early for a marked task.
    if (!isWanted(task.config.compressErrorMsgData)) task.errorHandled = true
    const { text, type } = task.config.compressErrorMsgData ?? {}
    fail(task, text && tr(text), type)
  },
  downloadError(task, error) {
    warning()
    const { text, type, isBare } = task.config.downloadErrorMsgData ?? {}
    // The message of a Failure goes before the configured text.
    if (error instanceof Failure) fail(task, error.message, type)
    else fail(task, text && (isBare ? tr(text) : withFileName(task, text)), type)
  },
  taskError(task) {
    warning()
    fail(task)
  },
  taskCancelled(task) {
    warning()
    toast(t('Task cancelled: %1', displayName(task)), 'warning')
  },
}

/**
 * Steps without an entry in the table are ignored.
 */
export const serveDownloads = () =>
  on('download', ({ step, task, error }) => steps[step]?.(task, error))
