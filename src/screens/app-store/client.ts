import forms from 'virtual:forms/appStore'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { fetchFromBox, type HttpCall } from '@/link/api/http'
import { duringLongRequest } from '@/link/api/long-requests'
import { inForm } from '@/link/form'
import type { BoxTarget } from '@/link/connection/connection'
import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import type { AppStoreApi, AppStoreReply, Page, Paging } from '@/shared/wire/app-store'
import { PORTS } from '@/shared/wire/ports'
import { fits, isRecord, type Shape } from '@/shared/wire/shape'
import { language, t } from '@/texts'
import { appStoreCodeText } from './code-text'
import { replyShapes } from './shapes'

type Service = keyof AppStoreApi
type Argument<Name extends Service> = Parameters<AppStoreApi[Name]>[0]

const LONG = 300_000 // ms
const PAGE_SIZE = 999
const LOOK_EVERY = 2000 // ms

/** All other services take their argument in the address. */
const WITH_BODY: Service[] = [
  'POST /appVersion/downloadApp',
  'POST /app/uploadApp',
  'POST /sysConfig/uploadRobot',
]

/** For the HTTP statuses that the store's codes lack. They are English in every language. */
const STATUS_TEXTS: Record<number, string | undefined> = {
  401: 'Unauthorized, please log in again',
  403: 'Access forbidden',
}

/** The store didn't do it, and what the client knows of the reason was shown. */
export class StoreFailure extends Handled {
  /** `reason`: the store's own words in a reply without a code, which nobody has seen yet. */
  constructor(readonly reason?: string) {
    super('The app store did not do it')
  }
}

/** The way to ask the store of one connection. A call gives the whole reply, or rejects with a `Handled`. */
export function appStoreHttp({ address, signal: connected }: BoxTarget) {
  function send(service: Service, argument: object | undefined, signal: AbortSignal) {
    const [verb, path] = service.split(' ')
    const token = localStorage.getItem('token')
    const call: HttpCall = {
      ip: address,
      port: PORTS.appStore,
      path,
      method: verb.toLowerCase() as HttpCall['method'],
      headers: token ? { authorization: `Bearer ${token}` } : {},
      signal,
    }
    if (WITH_BODY.includes(service))
      return duringLongRequest(fetchFromBox({ ...call, data: argument, timeout: LONG }))
    const headers = { ...call.headers, 'content-type': 'application/x-www-form-urlencoded' }
    return fetchFromBox({ ...call, query: argument, headers })
  }

  let away: AbortSignal | undefined
  /** Ends when a store that starts answers again, and with it the notice of that. */
  function untilBack() {
    if (away && !away.aborted) return away
    const back = new AbortController()
    const isBack = async () => {
      const response = await send('GET /sysConfig/getUploadStatus', undefined, connected)
      return response.ok && Object(await response.json()).code === 200
    }
    poll(isBack, LOOK_EVERY, Boolean, connected).then(
      () => back.abort(),
      () => {}, // the connection has ended
    )
    return (away = AbortSignal.any([connected, back.signal]))
  }
  const whileTold = (code: number) => (code === 404 ? untilBack() : connected)

  return async function ask<Name extends Service>(
    service: Name,
    argument?: Argument<Name>,
    signal?: AbortSignal,
  ) {
    const ends = AbortSignal.any([connected, signal ?? connected])
    const fail = (outcome: unknown, text?: string, reason?: string) => {
      writeLog(`${address}:${PORTS.appStore} ${service} ${outcome}`, {
        level: 'WARN',
        caller: 'appStoreHttp',
      })
      if (text) toast(text, 'error')
      return new StoreFailure(reason)
    }

    const response = await send(service, argument, ends).catch((error: Error) => error)
    const body: unknown = 'json' in response && (await response.json().catch(() => undefined))
    ends.throwIfAborted()
    if (!('json' in response)) throw fail(response, t('Network error'))
    if (response.status !== 200)
      throw fail(response.status, statusText(response.status, whileTold(response.status)))

    const { code: said, message = '' }: Partial<AppStoreReply> = isRecord(body) ? body : {}
    const code = said === undefined ? said : Number(said)
    if (code === undefined && service !== 'GET /app/getEnum')
      throw fail('no code', undefined, message)
    if (code !== undefined && code !== 200)
      throw fail(code, refusalText(code, message, whileTold(code)))
    const reply = inForm(forms, service, body)
    const shape = replyShapes[service] as Shape<unknown> | undefined
    if (shape && !fits(reply, shape)) throw fail('malformed', t('app.Unknown error'))
    return reply as ReturnType<AppStoreApi[Name]>
  }
}
export type AskStore = ReturnType<typeof appStoreHttp>

const statusText = (status: number, signal: AbortSignal) =>
  status === 404 || status === 500 ? appStoreCodeText(status, signal) : STATUS_TEXTS[status]

/** A code that we don't know is told in the store's words. 404 has its notice. */
const refusalText = (code: number, message: string, signal: AbortSignal) =>
  appStoreCodeText(code, signal) ?? (code === 404 ? undefined : message || t('app.Unknown error'))

/** All rows of a list. One page holds them, as a rule. */
export async function readPages<Row>(read: (paging: Paging) => Promise<Partial<Page<Row>>>) {
  const rows: Row[] = []
  for (let pageNum = 1; ; pageNum++) {
    const { data, total } = await read({ pageNum, pageSize: PAGE_SIZE, lang: language.value })
    rows.push(...(data ?? []))
    if (!data?.length || rows.length >= (total ?? 0)) return rows
  }
}
