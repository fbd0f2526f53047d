/*
 * Sends requests to the log center of the chosen box, and turns each reply into typed data or a
 * rejection. `send` does the exchange and checks the reply's form, while `askLogCenter` decides
 * what the user sees. An abort stays silent, a failed exchange is logged and shown, and a refusal
 * is shown as far as `shows` allows.
 */
import forms from 'virtual:forms/logCenter'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { fetchFromBox, HttpError } from '@/link/api/http'
import { isFit, withoutMisfits } from '@/link/fit'
import { inForm } from '@/link/form'
import { currentBox } from '@/link/connection/connection'
import { CommonResCode } from '@/shared/messages/reports'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import type { LogCenterApi, LogCenterReply } from '@/shared/wire/log-center'
import { PORTS } from '@/shared/wire/ports'
import { anything, number, type Shape } from '@/shared/wire/shape'
import { t } from '@/texts'

type Service = keyof LogCenterApi
type Data<Name extends Service> = ReturnType<LogCenterApi[Name]>

interface Options {
  signal?: AbortSignal
  /** Of a refusal "reason" shows only why, "nothing" not even that. Otherwise the failure is told as well. */
  shows?: 'reason' | 'nothing'
}

/** The whole list comes at once. */
export const WHOLE_LIST = { limit: -3000, start: 0 }

const REASONS = {
  [CommonResCode.Res_Param_Not_Correct]: 'Invalid request parameters',
  [CommonResCode.Res_No_Report]: 'Cannot find the target event report',
  [CommonResCode.Res_Busy]: 'Other reports are being generated. Please try again later.',
} as const

/**
 * A missing code, 0 and NaN give the general text alone. An unlisted code is put in front of that
 * text.
 */
export function reasonOf(code?: number) {
  if (!code) return t('API request failed')
  const known = REASONS[code as keyof typeof REASONS]
  return known ? t(known) : `${code}: ${t('API request failed')}`
}

const row = { Status: number }
const settings = { FileMaxDay: number, FileMaxNumber: number }
/** What must be told in any case. */
const shapes: { [Name in Service]?: Shape<Data<Name>> } = {
  'GET /api/report/query-report-list': [row],
  'GET /api/report/query-report-by-id': row,
  'GET /api/issue/query-issue-list': [row],
  'GET /api/issue/query-issue-by-id': row,
  'GET /api/setting/all': settings,
  'POST /api/setting/change': settings,
}

const tellFailure = () =>
  toast(t('Unexpected error in robot data access, please try again later'), 'error')

/**
 * Asks the log center of the connected box, and gives the data of its reply. What fails is shown and rejects with a
 * `Handled`: an `Unanswered` if no reply of use has come.
 */
export async function askLogCenter<Name extends Service>(
  service: Name,
  data: Parameters<LogCenterApi[Name]>[0],
  { signal: own, shows }: Options = {},
) {
  const box = currentBox()
  // Either signal ends the request. Without one from the caller the box's signal is given twice,
  // which changes nothing.
  const signal = AbortSignal.any([box.signal, own ?? box.signal])
  if (!box.address) throw new Handled('No control box is chosen')

  const reply = await send(service, data, box.address, signal).catch((error: Error) => {
    // An abort rejects `send` too, so it is checked first; otherwise a request that was given up
    // would be logged and shown as a failure.
    if (signal.aborted) throw new Handled('The request was given up')
    writeLog(`${service}: ${error}`, { level: 'ERROR', module: 'LogCenter' })
    tellFailure()
    throw new Unanswered(error.message)
  })
  if (reply.Code === CommonResCode.Res_Success) return reply.Data as Data<Name>

  // By default a refusal brings two messages, the reason and then the general one. 'reason' leaves
  // only the first, 'nothing' neither.
  if (shows !== 'nothing') toast(reasonOf(reply.Code), 'error')
  if (!shows) tellFailure()
  throw new Handled(`Refused with ${reply.Code}`)
}

async function send(service: Service, data: unknown, ip: string, signal: AbortSignal) {
  // 'GET /api/setting/all' splits at the space into verb and path. Any verb but GET is sent as a
  // post.
  const [verb, path] = service.split(' ')
  const method = verb === 'GET' ? 'get' : 'post'
  const response = await fetchFromBox({ ip, port: PORTS.logCenter, path, method, data, signal })
  if (!response.ok) throw new HttpError(response.status)
  // An empty body and the text 'null' both become {}. The missing `Code` then turns into NaN,
  // which ends as a refusal instead of an error on reading the field.
  const reply: LogCenterReply = JSON.parse((await response.text()) || '{}') ?? {}
  const Code = Number(reply.Code)
  if (Code !== CommonResCode.Res_Success) return { Code }
  const shape = (shapes[service] ?? anything) as Shape<unknown>
  // The order counts: the data is brought into its form, misfits are taken out, and what is left
  // is checked. If that still doesn't fit, the error reaches the caller as `Unanswered`.
  const Data = withoutMisfits(service, inForm(forms, service, reply.Data), shape)
  if (!isFit(service, Data, shape)) throw new Error('Malformed reply')
  return { Code, Data }
}
