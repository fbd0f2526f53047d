import { programTreeApi } from '@/shared/paths'
import { VERBS, type ApiPath, type ApiReply, type Method, type MethodOf } from '@/shared/wire/api'
import type { BodyOf, ReplyOf } from '@/shared/wire/api'
import { PORTS } from '@/shared/wire/ports'
import type { NodeFunctionCall } from '@/shared/wire/program-tree'
import { WAITS } from '../waits'
import { readEnvelope, readReply, untilReadable } from './shapes'

export interface HttpOptions {
  /** ms; 30 s unless given. */
  timeout?: number
  signal?: AbortSignal
  /** Travels in the address, beside a body. */
  query?: object
  headers?: Record<string, string>
  /** Goes out although the same "get" is still open; a browser would let it wait for that one. */
  overtakes?: boolean
  /** A browser sends six requests to a box at once. "low": of those that wait, this one goes last. */
  priority?: RequestPriority
  /** Is told how much of the body has left, in percent. */
  onUploadProgress?: (percent: number) => void
}

export interface HttpCall extends HttpOptions {
  ip: string
  port?: number
  path: string
  method: Method
  /** Travels in the address for "get" and "delete", otherwise as JSON, or as it is if a form or a file. */
  data?: unknown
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

/** Asks any address and judges no code: for finding and opening a connection. All else uses `$service`. */
export const http = <Path extends ApiPath, M extends MethodOf<Path>>(
  call: HttpCall & { path: Path; method: M; data?: BodyOf<M, Path> },
) => sendHttp(call) as Promise<ApiReply<ReplyOf<M, Path>>>

/** What `http` and the two layers have in common, without their types. */
export async function sendHttp(call: HttpCall): Promise<ApiReply> {
  const response = await fetchFromBox(call)
  if (!response.ok)
    throw new HttpError(response.status, await response.json().then(readEnvelope, () => undefined))
  const service = serviceOf(call)
  const body = await response.json()
  await untilReadable(service)
  return readReply(service, body)
}

/** As in "GET /api/health". The functions of nodes share one path. */
function serviceOf({ method, path, data }: HttpCall) {
  if (path !== programTreeApi.callNodeFunction) return `${VERBS[method]} ${path}`
  const { nodeName, funcName } = data as NodeFunctionCall
  return `${nodeName}.${funcName}`
}

/** The bare response, whatever its status: for a service that has an envelope of its own. */
export async function fetchFromBox(call: HttpCall) {
  const { ip, port = PORTS.http, path, method, data, timeout = WAITS.request, signal } = call
  const travelsInUrl = method === 'get' || method === 'delete'
  const isRaw = data instanceof FormData || data instanceof Blob
  const values = { ...(travelsInUrl && Object(data)), ...call.query }
  const url = `http://${ip}:${port}${path}${queryString(values)}`
  const request: Outgoing = {
    method: VERBS[method],
    body: travelsInUrl ? undefined : isRaw ? data : JSON.stringify(data),
    headers: {
      // Without a body there is no type to tell: a browser would ask first whether it may, which takes as long again.
      ...(!isRaw && !travelsInUrl && { 'content-type': 'application/json;charset=UTF-8' }),
      ...call.headers,
    },
    signal: AbortSignal.any([AbortSignal.timeout(timeout), ...(signal ? [signal] : [])]),
    priority: call.priority,
  }
  const { onUploadProgress: hear } = call
  if (hear) return upload(url, request, hear)
  return fetch(url, call.overtakes ? { ...request, cache: 'no-store' } : request)
}

interface Outgoing {
  method: string
  body?: XMLHttpRequestBodyInit
  headers: Record<string, string>
  signal: AbortSignal
  priority?: RequestPriority
}

/** `fetch` can't tell how far a body has come. */
function upload(url: string, outgoing: Outgoing, hear: (percent: number) => void) {
  const { method, body, headers, signal } = outgoing
  return new Promise<Response>((resolve, reject) => {
    signal.throwIfAborted()
    const request = new XMLHttpRequest()
    request.open(method, url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.addEventListener('progress', ({ loaded, total }) => {
      if (total) hear(Math.floor((100 * loaded) / total))
    })
    request.addEventListener('load', () =>
      resolve(new Response(request.responseText || null, { status: request.status })),
    )
    request.addEventListener('error', () => reject(new TypeError('Failed to upload')))
    request.addEventListener('abort', () => reject(signal.reason))
    signal.addEventListener('abort', () => request.abort())
    request.send(body)
  })
}

/** "?name=plan%20A" */
export function queryString(values: object) {
  const pairs = Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}
