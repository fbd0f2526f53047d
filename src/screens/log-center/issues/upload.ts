import { toast } from '@/kit/toast'
import { IssueStatus } from '@/shared/messages/reports'
import type { EventReportRecord, IssueRecord } from '@/shared/wire/log-center'
import { issueStateText } from '../describe'
import { overlayDialog } from '../overlay/dialogs'
import UploadDialog from './UploadDialog.vue'

const dialog = overlayDialog<IssueRecord>(UploadDialog)

/**
 * Asks the operator, and turns the report into an issue. Gives whether that is open now, which `success` has told;
 * `hear` learns each state on the way.
 */
export async function uploadIssue(
  report: EventReportRecord,
  success: string,
  hear?: (issue: IssueRecord) => void,
) {
  const issue = await dialog.open({ report, onState: hear })
  const isOpen = issue?.Status === IssueStatus.Issue_Open
  if (isOpen) toast(success, 'success')
  else if (issue) toast(issueStateText(issue.Status))
  return isOpen
}
