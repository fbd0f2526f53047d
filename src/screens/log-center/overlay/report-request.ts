/*
 * Holds the choices offered for a new report and turns the operator's answers into the request
 * that creates it. The caller supplies the time and the attachment addresses, so nothing is
 * fetched here.
 */
import { ReportSource, USER_REPORT } from '@/shared/messages/reports'
import type { DiagnosticEntry, ReportCreateRequest } from '@/shared/wire/log-center'
import { t } from '@/texts'

export const EVENT_TYPES = [
  { label: 'Software crash', code: 140001 },
  { label: 'Program error', code: 140002 },
  { label: 'Wrong collision detection', code: 140003 },
  { label: 'User experience', code: 140004 },
  { label: 'Other', code: 140005 },
] as const

/** `packRuleCode` names the period for the host. */
export const PERIODS = [
  { label: '5 minutes', minutes: 5, packRuleCode: 1 },
  { label: '1 hour', minutes: 60, packRuleCode: 1 },
  { label: '24 hours', minutes: 1440, packRuleCode: 2 },
  { label: '3 days', minutes: 4320, packRuleCode: 3 },
  { label: 'All', minutes: -1, packRuleCode: 4 },
] as const

/** What the operator says of a problem. */
export interface Problem {
  type: (typeof EVENT_TYPES)[number]
  period: (typeof PERIODS)[number]
  description: string
  autoUpload: boolean
}

export function reportRequest(
  { type, period, description, autoUpload }: Problem,
  eventTime: string,
  attchmentPaths: string[],
): ReportCreateRequest {
  // `describeReport` reads diagnostics in this shape, a `data` list of entries with a text `key`;
  // entries of another shape would make it show none.
  const data: DiagnosticEntry[] = [
    { key: 'Diagnostic Code', value: type.code },
    { key: 'Event Time', value: eventTime },
    { key: 'Teachpendant', value: 'Wireless' },
  ]
  // Since the type is `USER_REPORT`, the event is later shown by `name`, which is translated now
  // and so keeps the language of this moment. For the period 'All', `logTime` is -1.
  return {
    eventTime,
    source: ReportSource.Event_Source_User,
    code: type.code,
    type: USER_REPORT,
    name: t(type.label),
    info: JSON.stringify({ data }),
    description,
    logTime: period.minutes,
    attchmentPaths,
    autoUpload,
  }
}
