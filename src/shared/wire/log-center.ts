import type { Identifier } from './identifier'

/** A report's key in every request about it, and that of its issue. */
export type ReportId = Identifier

export interface EventReportRecord {
  Id: ReportId
  /** What the operator knows it by. */
  EventId: string
  /** One of `ReportStatus`; 9 is a deleted report. */
  Status: number
  Type: string
  Name: string
  /** The controller's error. */
  Code: number
  /** The error's arguments: commas part them, and a backslash keeps the next character. */
  Args?: string
  /** JSON of `{ data: DiagnosticEntry[] }`. */
  Info?: string
  Description?: string
  /** Of its archive. */
  FilePath?: string
  /** With milliseconds. */
  EventTime: string
  /** In percent, while it is generated. */
  Progress: number
}

export interface DiagnosticEntry {
  key: string
  value: string | number
}

export interface IssueRecord {
  /** The `Id` of the issue's report. */
  Id: ReportId
  /** The issue's number on the log server, once it has one. */
  Iid?: number
  Title?: string
  /** One of `IssueStatus`. */
  Status: number
  EventTime: string
}

export interface LogCenterSettings {
  CompressionLevel: number
  /** For how many days reports are kept, and how many. */
  FileMaxDay: number
  FileMaxNumber: number
  /** Who submits the issues. */
  UserName: string
}

export interface ReportCreateRequest {
  eventTime: string
  /** One of `ReportSource`. */
  source: number
  code: number
  type: string
  name: string
  info: string
  description: string
  /** Minutes of the log that it shall hold; -1 for all. */
  logTime: number
  attchmentPaths: string[]
  autoUpload: boolean
}

export interface ExportRule {
  ruleCode: number
  ruleName: string
  /** How many reports it selects. */
  fileNumber?: number
}

export interface LogCenterReply {
  /** 1: done. */
  Code?: number
  Data?: unknown
}

/** A `limit` below 0 asks for the newest. */
interface ListQuery {
  limit: number
  start: number
}

/** The log center listens on a port of its own, and answers with a `LogCenterReply`. */
export interface LogCenterApi {
  'GET /api/report/query-report-list': (query: ListQuery) => EventReportRecord[]
  'GET /api/report/query-report-by-id': (query: { id: ReportId }) => EventReportRecord
  'POST /api/report/update-description': (change: { id: ReportId; description: string }) => void
  'POST /api/report/delete-all': () => void
  'POST /api/report/create': (request: ReportCreateRequest) => ReportId | { Id: ReportId }
  'GET /api/issue/query-issue-list': (query: ListQuery) => IssueRecord[]
  'GET /api/issue/query-issue-by-id': (query: { id: ReportId }) => IssueRecord
  'POST /api/issue/submit-issue': (report: { id: ReportId }) => void
  'GET /api/setting/all': () => LogCenterSettings
  'POST /api/setting/change': (settings: LogCenterSettings) => LogCenterSettings
}

/** As the backend calls an archive, or its export. */
interface Archive {
  realFileName: string
}

declare global {
  interface BoxApi {
    /** Gives the address under which a report can name it. */
    'POST /api/report/assemble-attachment': (attachment: { jsonStr: string }) => string
    'GET /api/report/export-rule': () => ExportRule[]
    /** `compress-reports` and `compress-reports-by-rule` give the name of the archive. */
    'POST /api/report/compress-reports-by-rule': (reports: { rule: string }) => string
    'POST /api/report/compress-reports': (reports: { ids: ReportId[] }) => string
    /** Below 0: it has failed. */
    'GET /api/report/compress-process': (archive: Archive) => { percent: number }
    /** To the drive that is mounted at `path`. Gives the name of the export. */
    'POST /api/report/export-reports': (
      copy: Archive & { outputName: string; path: string },
    ) => string
    /** `time`: seconds left. */
    'GET /api/report/export-progress': (copy: Archive) => { percent: number; time: number }
    'GET /api/report/rename-download-file': (
      archive: Archive & { outputName: string },
    ) => Uint8Array
  }
}
