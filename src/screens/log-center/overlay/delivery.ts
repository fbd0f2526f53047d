import { shallowReactive } from 'vue'
import type { Fact } from '@/kit/layout/facts'
import { currentBox } from '@/link/connection/connection'
import { createTask, startTask } from '@/link/transfer/downloads'
import type { DownloadTask, DownloadTaskConfig } from '@/link/transfer/downloads'
import { clamp } from '@/shared/formats/numbers'
import { reportExportApi } from '@/shared/paths'
import type { ReportId } from '@/shared/wire/log-center'
import { state } from '@/store'
import DeliveryDialog from './DeliveryDialog.vue'
import { overlayDialog } from './dialogs'

/** An archive on its way, as its dialog shows it. */
export interface Delivery {
  title: string
  name: string
  place: Fact
  progress(): { percent: number; timeLeft: string }
  /** Why it has ended early. */
  failure?: string
}

export type Reports = { rule: string } | { ids: ReportId[] }

export const COMPRESS_FAILED = 'Failed to compress the file.'

/** 1 while the archive is packed. It is 100 only once all is done. */
export const percentOf = ({ progress }: DownloadTask) =>
  clamp(Math.floor(progress.download) || 0, 1, 99)

/** Has the reports packed, and brings the archive where `config` says. Gives the task when that has ended. */
export async function deliver(reports: Reports, config: DownloadTaskConfig) {
  const { zipReportStartByRule, zipReportStartByIds, zipReportProcess } = reportExportApi
  const url = 'rule' in reports ? zipReportStartByRule : zipReportStartByIds
  const task = createTask({
    compress: {
      start: { url, method: 'post', data: reports },
      poll: { url: zipReportProcess, method: 'get' },
    },
    // Of a lost link the operator hears anyway.
    compressErrorMsgData: { text: COMPRESS_FAILED, isWanted: () => state.ipConnect.backendWsRes },
    ...config,
  })
  await startTask(task)
  return task
}

/** The progress dialog of one kind of delivery. It may be hidden and shown again; `reset` clears what the store holds. */
export function deliveryDialog(reset: () => void) {
  const dialog = overlayDialog<'backend' | 'done'>(DeliveryDialog)
  let current: Delivery | undefined

  function end() {
    current = undefined
    reset()
  }

  async function show() {
    if ((await dialog.open({ delivery: current })) === 'done') end()
  }

  return {
    isOpen: dialog.isOpen,
    show,
    /** True from the start of a delivery until the operator has learnt of its end. */
    hasDelivery: () => !!current,

    /** `work` gives the task at its end, and the failure that the dialog shall tell, if there is one. */
    async run(delivery: Delivery, work: () => Promise<{ task: DownloadTask; failure?: string }>) {
      const shown = (current = shallowReactive(delivery))
      currentBox().signal.addEventListener('abort', end)
      void show()
      const { task, failure } = await work()
      if (current !== shown || (task.status === 'completed' && dialog.isOpen())) return
      end()
      if (failure && state.ipConnect.backendWsRes) shown.failure = failure
      else dialog.close()
    },
  }
}
