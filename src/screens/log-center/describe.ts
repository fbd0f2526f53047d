/*
 * Turns raw report and issue records into the texts that are shown to the operator.
 * `describeReport` gathers the type, state, event and diagnostics of one report, with the event
 * and the diagnostics worked out by helpers that fall back to less rather than fail. Issue states
 * and numbers have small functions of their own, which give `NOTHING` where there is no value.
 */
import type { Tone } from '@/kit/look'
import { argumentsOf } from '@/shared/messages/arguments'
import { ReportStatus, USER_REPORT } from '@/shared/messages/reports'
import type { DiagnosticEntry, EventReportRecord, IssueRecord } from '@/shared/wire/log-center'
import { fits, text } from '@/shared/wire/shape'
import { textOf } from '@/shell/messages/text'
import { language, nameText, t, tr } from '@/texts'

export const NOTHING = '- -'

// The names of a report's states, from state 1 on.
const REPORT_STATES = [
  'Queuing',
  'Organizing',
  'Normal',
  'Error',
  'Overdue',
  'Lost',
  'Damaged',
  'Unauthorized',
  'Deleted',
] as const
/**
 * Looked up with the status less 1, so the order counts: status 4 is 'Issue Created'.
 */
const ISSUE_STATES = [
  'Issue Not Created',
  'Organizing',
  'Error',
  'Issue Created',
  'Issue Closed',
] as const

/**
 * Read anew at each call, so a text made after a change of language gets the marks of the new one.
 */
const marks = () =>
  language.value === 'zh_CN' ? { colon: '：', comma: '，' } : { colon: ': ', comma: ',' }

/** The time of an event, without milliseconds. */
export const timeOf = ({ EventTime }: { EventTime?: string }) => (EventTime ?? '').slice(0, -4)

export function issueStateText(status: number) {
  const name = ISSUE_STATES[status - 1]
  return name ? t(name) : NOTHING
}

export const issueNumber = ({ Iid }: IssueRecord) => (Iid ? `#${Iid}` : NOTHING)

/** What the lists and drawers say of a report, in the operator's language. */
export function describeReport(report: EventReportRecord) {
  const { colon, comma } = marks()
  const type = tr(report.Type ?? '')
  const event = eventOf(report)
  const state = REPORT_STATES[report.Status - 1]
  const diagnostics = diagnosticsOf(report)
  // Compares by order: whatever state is numbered above the finished one counts as failed.
  const hasFailed = report.Status > ReportStatus.Report_Status_Compress_Done
  return {
    type,
    state: state ? t(state) : '',
    tone: hasFailed ? ('error' as Tone) : undefined,
    listEvent: event ? type + colon + event.replace(':', comma).replace('：', comma) : type,
    detailEvent: event ? `${type}: ( ${event} ) ` : type,
    diagnostics,
    diagnosticLines: diagnostics.map(
      ({ key, value }) => tr(key) + colon + nameText(String(value ?? '')),
    ),
  }
}

/**
 * Tries the sources in turn. A user report goes by its name even if its code has a template; other
 * events take the template, then the name, then the bare code, as in 'Error 8'. With none of these
 * and code 0 the result is empty, and the report shows its type alone.
 */
function eventOf({ Type, Name, Code, Args }: EventReportRecord) {
  if (Type === USER_REPORT) return nameText(Name ?? '')
  const template = textOf(Code)
  if (template) return tr(template, ...argumentsOf(Args ?? '').map(nameText))
  if (Name) return nameText(Name)
  return Code ? `${t('Error')} ${Code}` : ''
}

/** A report whose diagnostics can't be read is shown without them. */
function diagnosticsOf({ Info }: EventReportRecord): DiagnosticEntry[] {
  try {
    const { data } = JSON.parse(Info ?? '')
    // Missing info is parsed as an empty string, which throws, as does taking `data` from a parsed
    // `null`; both end in the catch. Well-formed JSON of the wrong shape is turned down here.
    return fits<DiagnosticEntry[]>(data, [{ key: text }]) ? data : []
  } catch {
    return []
  }
}
