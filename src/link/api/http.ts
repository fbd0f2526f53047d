import { VERBS, type ApiReply, type Method } from '@/shared/wire/api'
import type { BodyOf, ReplyOf } from '@/shared/wire/api'
import { PORTS } from '@/shared/wire/ports'

export interface HttpCall<Path extends string = string, M extends Method = Method> {
  ip: string
  port?: number
  path: Path
  method: M
  /** Travels in the address for "get" and "delete", otherwise as JSON or as a form with files. */
  data?: BodyOf<M, Path>
  /** ms */
  timeout?: number
  signal?: AbortSignal
}

/** An answer with an HTTP status that means failure. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    readonly reply?: ApiReply,
  ) {
    super(`Request failed with status code ${status}`)
  }
}

/** The one way to the HTTP services of a control box. It judges no codes: that is for the layers above. */
export async function http<Path extends string, M extends Method>(
  call: HttpCall<Path, M>,
): Promise<ApiReply<ReplyOf<M, Path>>> {
  const { ip, port = PORTS.http, path, method, data, timeout = 30_000, signal } = call
  const travelsInUrl = method === 'get' || method === 'delete'
  const isForm = data instanceof FormData
  const response = await fetch(`http://${ip}:${port}${path}${travelsInUrl ? query(data) : ''}`, {
    method: VERBS[method],
    body: travelsInUrl ? undefined : isForm ? data : JSON.stringify(data),
    headers: isForm ? {} : { 'content-type': 'application/json;charset=UTF-8' },
    signal: AbortSignal.any([AbortSignal.timeout(timeout), ...(signal ? [signal] : [])]),
  })
  if (!response.ok)
    throw new HttpError(response.status, await response.json().catch(() => undefined))
  return response.json()
}

/** "?name=plan%20A" */
export function query(data: unknown) {
  const pairs = Object.entries(Object(data) as object)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}
