import type { ApiReply, BodyOf, Method, ReplyOf } from '@/shared/wire/api'
import { state } from '@/store'
import { askBackend } from './ask-backend'
import { HttpError } from './http'
import { countNotAvailable, showRefusal } from './replies'

type OnFailure = (reply?: ApiReply) => void

/**
 * `$service` for callers that go on in callbacks: `onSuccess` gets the data of a good reply, `onFailure` any other
 * reply, or nothing when none came. With `wholeReply` every reply goes to `onSuccess` as it is.
 */
export function $request<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data?: BodyOf<M, Path>,
  onSuccess?: (data: ReplyOf<M, Path>) => void,
  wholeReply?: false,
  onFailure?: OnFailure,
  timeout?: number,
  silent?: boolean,
): void
export function $request<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data: BodyOf<M, Path> | undefined,
  onSuccess: (reply: ApiReply<ReplyOf<M, Path>>) => void,
  wholeReply: true,
  onFailure?: OnFailure,
  timeout?: number,
  silent?: boolean,
): void
export async function $request<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data?: BodyOf<M, Path>,
  onSuccess: (answer: never) => void = () => {},
  wholeReply = false,
  onFailure: OnFailure = () => {},
  timeout?: number,
  silent = false,
) {
  if (!state.ipConnect.backendIP) return
  const layer = wholeReply ? 'whole' : 'request'
  let reply: ApiReply
  try {
    reply = await askBackend({ path, method, data, timeout, layer, silent })
  } catch (error) {
    if (wholeReply && error instanceof HttpError && error.reply) onSuccess(error.reply as never)
    return onFailure()
  }

  const isDone = reply.code === 200
  countNotAvailable(reply, layer)
  if (!isDone && !silent) showRefusal(reply, layer)
  if (wholeReply || isDone) onSuccess((wholeReply ? reply : reply.data) as never)
  if (!isDone) onFailure(reply)
}
