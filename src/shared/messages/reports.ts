/** Codes of the log center's reports and issues. */
export const CommonResCode = {
  Res_Success: 1,
  Res_Param_Not_Correct: -1,
  Res_No_Report: 3001,
  Res_Busy: 3002,
} as const

export const ReportStatus = {
  Report_Status_Process: 1,
  Report_Status_Compress_Handling: 2,
  Report_Status_Compress_Done: 3,
  Report_Status_Compress_Error: 4,
  Report_Status_Overdue: 5,
  Report_Status_File_Miss: 6,
  Report_Status_File_Err: 7,
  Report_Status_File_Permission: 8,
} as const

export const ReportSource = {
  Event_Source_Control: 1,
  Event_Source_Pendant: 2,
  Event_Source_Backend: 3,
  Event_Source_App: 4,
  Event_Source_User: 5,
} as const

export const IssueStatus = {
  Issue_No_Upload: 1,
  Issue_Creating: 2,
  Issue_Creat_Fail: 3,
  Issue_Open: 4,
  Issue_Closed: 5,
} as const

/** The type of a report that the operator has made. */
export const USER_REPORT = 'User Report'

/** Whether a report in this state has an archive to take away, be it a damaged one. */
export const hasArchive = (status: number) =>
  status === ReportStatus.Report_Status_Compress_Done ||
  status === ReportStatus.Report_Status_File_Err ||
  status === ReportStatus.Report_Status_File_Permission

/** Only a sound report becomes an issue, and only once. */
export const canBecomeIssue = (reportStatus: number, issueStatus?: number) =>
  reportStatus === ReportStatus.Report_Status_Compress_Done &&
  (issueStatus === IssueStatus.Issue_No_Upload || issueStatus === IssueStatus.Issue_Creat_Fail)
