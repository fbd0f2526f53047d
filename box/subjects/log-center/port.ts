/*
 * Answers the log center's own port, wrapping each reply in Code and Data. Queries read straight
 * from the report store, while creating a report or submitting an issue only starts timed work in
 * work.ts and answers before it is done, so a page has to ask again for the status. New settings
 * act on the stored reports at once.
 */
import { CommonResCode, IssueStatus, ReportStatus } from '@/shared/messages/reports'
import type { IssueRecord, LogCenterApi, LogCenterReply } from '@/shared/wire/log-center'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Port } from '../../subject'
import { isUnfinished, type Report } from './reports'
import { beginIssue, beginReport } from './work'

/**
 * Codes without an entry pass through, so a refusal made with a CommonResCode arrives unchanged.
 */
const CODES: Record<number, number> = {
  200: CommonResCode.Res_Success,
  400: CommonResCode.Res_Param_Not_Correct,
}
const LONGEST_NAME = 15

const invalid = () => new Refusal(400, 'Invalid parameters', '参数无效')

/**
 * Id is that of the report, while Iid is the issue's own number. The title stays empty until that
 * number is drawn; without a description it is just the name, otherwise like "Program error:
 * text".
 */
const issueOf = ({ record, issue }: Report): IssueRecord => ({
  ...issue,
  Id: record.Id,
  Title: issue.Iid ? [record.Name, record.Description].filter(Boolean).join(': ') : '',
  EventTime: record.EventTime,
})

/** A limit below 0 counts from the newest. */
const partOf = (all: Report[], { limit, start }: { limit: string; start: string }) =>
  (Number(limit) < 0 ? all : all.toReversed())
    .slice(Number(start))
    .slice(0, Math.abs(Number(limit)))

export function logCenterPort(box: Box): Port<LogCenterApi> {
  // Removing reports replaces the list in the store, so routes must read reports.all anew and not
  // keep it.
  const { eventReports: reports, settings } = box
  // Issues being created and failed ones count as well.
  const hasIssue = ({ issue }: Report) => issue.Status !== IssueStatus.Issue_No_Upload

  return {
    envelope: ({ code, data }): LogCenterReply => ({ Code: CODES[code] ?? code, Data: data }),
    routes: {
      'GET /api/report/query-report-list': (part) =>
        partOf(reports.all, part).map(({ record }) => record),
      'GET /api/report/query-report-by-id': ({ id }) => reports.find(id).record,
      'POST /api/report/update-description'({ id, description }) {
        // find gives the stored object itself, so this changes the store, and save brings it to
        // disk.
        reports.find(id).record.Description = description
        reports.save()
      },
      'POST /api/report/delete-all': () => reports.remove(() => true),
      'POST /api/report/create'({ type, name, code, info, description, ...order }) {
        // Comes before the attachments are taken, as taking deletes them: an order refused as busy
        // can be sent again with the same ones.
        if (reports.all.some(isUnfinished))
          throw new Refusal(CommonResCode.Res_Busy, 'A report is being generated', '正在生成报告')
        const event = { Type: type, Name: name, Code: code, Info: info, Description: description }
        // An unknown attachment throws here, before any report has been added.
        const attachments = reports.takeAttachments(order.attchmentPaths)
        const { logTime: minutes, autoUpload } = order
        return { Id: beginReport(box, event, { minutes, attachments, autoUpload }) }
      },

      'GET /api/issue/query-issue-list': (part) =>
        partOf(reports.all.filter(hasIssue), part).map(issueOf),
      'GET /api/issue/query-issue-by-id': ({ id }) => issueOf(reports.find(id)),
      'POST /api/issue/submit-issue'({ id }) {
        const report = reports.find(id)
        // Only a finished report passes. One that already has an issue gets no refusal: beginIssue
        // leaves it alone.
        if (report.record.Status !== ReportStatus.Report_Status_Compress_Done) throw invalid()
        beginIssue(box, report)
      },

      'GET /api/setting/all': () => settings.now.logCenter,
      'POST /api/setting/change'({ CompressionLevel, FileMaxDay, FileMaxNumber, UserName }) {
        // A name of 15 characters passes, one of 16 doesn't.
        if (FileMaxDay < 1 || FileMaxNumber < 1 || UserName.length > LONGEST_NAME) throw invalid()
        // Picks the four known fields, so nothing else from the request gets into the settings.
        const logCenter = { CompressionLevel, FileMaxDay, FileMaxNumber, UserName }
        settings.set({ logCenter })
        // Reports beyond the new limits go now, not at the next start.
        reports.retain(logCenter, box.clock.now())
        return logCenter
      },
    },
  }
}
