import { Unanswered } from '@/shared/waiting/handled'
import type { ReportId } from '@/shared/wire/log-center'
import { askLogCenter } from '../client'

export const readIssue = (id: ReportId, signal: AbortSignal) =>
  askLogCenter('GET /api/issue/query-issue-by-id', { id }, { signal, shows: 'reason' })

/** A drawer stays after a refusal, but not when the log center is silent. */
export const closeIfUnanswered = (close: () => void) => (error: unknown) => {
  if (error instanceof Unanswered) close()
  throw error
}
