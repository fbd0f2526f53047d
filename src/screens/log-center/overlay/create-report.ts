import { shallowRef } from 'vue'
import { toast, workToast } from '@/kit/toast'
import { followWork } from '@/link/api/work'
import { currentBox } from '@/link/connection/connection'
import { ReportStatus } from '@/shared/messages/reports'
import type { EventReportRecord, ReportId } from '@/shared/wire/log-center'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { askLogCenter } from '../client'
import { storeAttachments } from './attachments'
import { creationTime } from './names'
import { reportRequest, type Problem } from './report-request'

/** Counts up whenever the report list is out of date. */
export const reportChanges = shallowRef(0)

/** Without the link there is nothing to read. */
function refreshReportList() {
  if (state.ipConnect.backendWsRes) reportChanges.value++
}

/**
 * Has a report generated, and follows it to its end. `whenSent` is called as its request leaves; until then `cancel`
 * gives it up. `whenTaken` is called once the box has agreed to make it.
 */
export async function createReport(
  problem: Problem,
  cancel: AbortSignal,
  { whenSent, whenTaken }: { whenSent: () => void; whenTaken: () => void },
) {
  const { signal } = currentBox()
  dispatch('logCenter/logReportCreating', true)
  try {
    const { packRuleCode } = problem.period
    const attachments = await storeAttachments(packRuleCode, AbortSignal.any([signal, cancel]))
    whenSent()
    const made = await askLogCenter(
      'POST /api/report/create',
      reportRequest(problem, creationTime(), attachments),
    )
    whenTaken()
    await followNewReport(typeof made === 'object' ? made.Id : made, signal)
  } finally {
    dispatch('logCenter/logReportCreating', false)
  }
}

async function followNewReport(id: ReportId, signal: AbortSignal) {
  refreshReportList()

  const notice = workToast()
  let isQueuing = true
  function hear({ Status, Progress }: EventReportRecord) {
    if (isQueuing && Status !== ReportStatus.Report_Status_Process) {
      isQueuing = false
      refreshReportList()
    }
    if (Progress < 100) notice.show(t('New report generating  (%1%) ...', Progress))
  }
  try {
    if (await isGenerated(id, signal, hear)) toast(t('New report generated'), 'success')
    else toast(t('Failed to generate the report.'), 'error')
  } finally {
    notice.close()
    refreshReportList()
  }
}

let following = new AbortController()

/** The box has begun the report by itself: only the list tells of it. */
export async function followBoxReport(id: ReportId) {
  following.abort()
  following = new AbortController()
  refreshReportList()
  await isGenerated(id, AbortSignal.any([following.signal, currentBox().signal]))
  refreshReportList()
}

const isGenerated = (id: ReportId, signal: AbortSignal, hear?: (now: EventReportRecord) => void) =>
  followWork(async () => {
    const report = await askLogCenter('GET /api/report/query-report-by-id', { id }, { signal })
    if (report.Status > ReportStatus.Report_Status_Compress_Done) return -1
    hear?.(report)
    return Math.max(0, report.Progress)
  }, signal)
