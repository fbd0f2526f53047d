/*
 * Carries out what takes time in the log center, as steps on the box's timers. beginReport and
 * beginIssue note the new state, start their work and return at once; the last step settles
 * success or failure and saves. A finished report may go straight on into an issue. The trouble
 * object steers this from outside: it holds all work, or fails the next piece.
 */
import { canBecomeIssue, IssueStatus, ReportStatus } from '@/shared/messages/reports'
import { logFile } from '../../backend/log'
import type { Box } from '../../box'
import { isUnfinished, type Report, type ReportEvent } from './reports'

const TICK = 100 // ms
const REPORT_TIME = 3000 // ms
const QUEUING = 30 // % of it
const ISSUE_TIME = 2000 // ms
const MINUTE = 60_000 // ms

/** What the switches have let happen. */
export interface LogCenterTrouble {
  isHeld?: boolean
  /**
   * Used up by the next report that begins, as failsIssue is by the next issue, while isHeld lasts
   * until it is switched off.
   */
  failsReport?: boolean
  failsIssue?: boolean
}

/** Tells `step` how far the work is, in percent, until that is 100 or `step` gives false. */
export function work(box: Box, ms: number, step: (percent: number) => boolean | void) {
  let spent = 0
  const end = box.timers.every(TICK, () => {
    // While held, step is still called with the same percent, so it can go on checking its
    // conditions.
    if (!box.logCenterTrouble.isHeld) spent += TICK * box.options.pace
    // At pace 30 one tick counts as 3000 ms, which is 150 percent of an issue's 2000 and is cut to
    // 100.
    const percent = Math.min(100, Math.floor((100 * spent) / ms))
    if (step(percent) === false || percent === 100) end()
  })
}

/**
 * Reading also clears the flag, so it spoils one piece of work and not those after it.
 */
function takeTrouble({ logCenterTrouble }: Box, name: 'failsReport' | 'failsIssue') {
  const fails = logCenterTrouble[name]
  logCenterTrouble[name] = false
  return fails
}

interface Order {
  /** Of the log; -1 for all of it. */
  minutes: number
  attachments?: Record<string, Uint8Array>
  autoUpload?: boolean
}

export function beginReport(box: Box, event: ReportEvent, order: Order) {
  const { eventReports: reports, clock, log, settings } = box
  const report = reports.add(event, clock.now(), ReportStatus.Report_Status_Process)
  const { record } = report
  // Taken at the beginning, so a flag set during the work hits the next report instead.
  const fails = takeTrouble(box, 'failsReport')
  // Makes room after the new report is in. That one is unfinished and can't be removed, and the
  // save inside retain puts it on disk.
  reports.retain(settings.now.logCenter, clock.now())

  work(box, REPORT_TIME, (percent) => {
    // From 900 of the 3000 ms on, the report counts as being compressed.
    if (percent >= QUEUING) record.Status = ReportStatus.Report_Status_Compress_Handling
    // Gives undefined and not false, so the work goes on. Progress on the way isn't saved.
    if (percent < 100) return void (record.Progress = percent)
    if (fails) record.Status = ReportStatus.Report_Status_Compress_Error
    else finish()
    reports.save()
  })

  function finish() {
    // An order for 5 minutes starts 300,000 ms before the report; below 0 the whole log is taken.
    // There is no upper end, so entries made during the generation are included.
    const since = order.minutes < 0 ? 0 : report.time - order.minutes * MINUTE
    // Set before the archive is written, because report.json inside it is made from this record.
    Object.assign(record, { Status: ReportStatus.Report_Status_Compress_Done, Progress: 100 })
    reports.writeArchive(report, {
      ...order.attachments,
      'report.json': Buffer.from(JSON.stringify(record)),
      'log.txt': logFile(log.entries.filter(({ timestamp }) => timestamp >= since)),
    })
    // The report must already be done, since beginIssue looks at its status.
    if (order.autoUpload) beginIssue(box, report)
  }
  return record.Id
}

/** Nothing leaves the box. An issue that is there, or on its way, stays as it is. */
export function beginIssue(box: Box, report: Report) {
  if (!canBecomeIssue(report.record.Status, report.issue.Status)) return
  const fails = takeTrouble(box, 'failsIssue')
  // Set before the work starts, so a second request meanwhile finds an issue on its way.
  report.issue.Status = IssueStatus.Issue_Creating
  box.eventReports.save()
  work(box, ISSUE_TIME, (percent) => {
    if (percent < 100) return
    if (fails) report.issue.Status = IssueStatus.Issue_Creat_Fail
    else box.eventReports.openIssue(report)
    box.eventReports.save()
  })
}

/** What a restart has cut short has failed. */
export function failUnfinished({ eventReports }: Box) {
  // Changes only the memory: the caller has to see to the saving.
  for (const report of eventReports.all) {
    if (isUnfinished(report)) report.record.Status = ReportStatus.Report_Status_Compress_Error
    if (report.issue.Status === IssueStatus.Issue_Creating)
      report.issue.Status = IssueStatus.Issue_Creat_Fail
  }
}
