/*
 * Supplies the reports with which a fresh box starts. Small builders shape the events, and
 * collisionEvent and COLLISION also serve the live collision handling in index.ts, so both kinds
 * of report look alike. addExamples walks the table from oldest to newest, because the store puts
 * each new report in front and gives ids in order of adding.
 */
import { IssueStatus, ReportStatus, USER_REPORT } from '@/shared/messages/reports'
import { DAY, type EventReports, type ReportEvent } from './reports'

export const COLLISION = 30014
const DONE = ReportStatus.Report_Status_Compress_Done
const DELETED = 9

/**
 * infoOf(30014) gives the text {"data":[{"key":"Diagnostic Code","value":30014}]}.
 */
const infoOf = (code: number) => JSON.stringify({ data: [{ key: 'Diagnostic Code', value: code }] })

export const collisionEvent = (Args: string): ReportEvent => ({
  Type: 'ProtectiveStop',
  Name: 'Collision',
  Code: COLLISION,
  Args,
  Info: infoOf(COLLISION),
})

const remark = (Name: string, Code: number, Description: string): ReportEvent => ({
  Type: USER_REPORT,
  Name,
  Code,
  Description,
  Info: infoOf(Code),
})

const fault: ReportEvent = { Type: 'Fault', Name: 'Software crash', Code: 0, Info: infoOf(140001) }

/** Oldest first, each so many days ago. */
export const EXAMPLES: { days: number; status: number; event: ReportEvent; issue?: number }[] = [
  { days: 28, status: DELETED, event: fault },
  { days: 25, status: ReportStatus.Report_Status_Overdue, event: collisionEvent('1') },
  { days: 20, status: ReportStatus.Report_Status_File_Miss, event: fault },
  { days: 15, status: ReportStatus.Report_Status_File_Permission, event: collisionEvent('5') },
  { days: 12, status: ReportStatus.Report_Status_File_Err, event: fault },
  { days: 9, status: ReportStatus.Report_Status_Compress_Error, event: fault },
  {
    days: 6,
    status: DONE,
    event: remark('User experience', 140004, 'The speed slider is hard to hit with gloves.'),
    issue: IssueStatus.Issue_Closed,
  },
  {
    days: 5,
    status: DONE,
    event: remark('Wrong collision detection', 140003, 'Stops in the corner above the pallet.'),
    issue: IssueStatus.Issue_Open,
  },
  { days: 4, status: DONE, event: fault, issue: IssueStatus.Issue_Creat_Fail },
  { days: 2, status: DONE, event: { ...fault, Name: 'Program error', Info: '{"data":[{"key"' } },
  { days: 1.5, status: DONE, event: collisionEvent('2') },
]

/** What a fresh box shows. */
export function addExamples(reports: EventReports, now: number) {
  for (const { days, status, event, issue = IssueStatus.Issue_No_Upload } of EXAMPLES) {
    // Days may be fractions: 1.5 days put the report 129,600,000 ms before now.
    const report = reports.add(event, now - days * DAY, status)
    // Opening draws the next issue number, so on a fresh box the closed example gets 101 and the
    // open one 102.
    if (issue >= IssueStatus.Issue_Open) reports.openIssue(report)
    // Must follow openIssue, which sets the status to open and would otherwise overwrite the
    // closed one.
    report.issue.Status = issue
  }
  reports.save()
}
