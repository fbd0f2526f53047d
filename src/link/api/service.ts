import type { ApiReply, BodyOf, Method, ReplyOf } from '@/shared/wire/api'
import { askBackend } from './ask-backend'
import { countNotAvailable, showRefusal } from './replies'

/**
 * `await $service(robotApi.getRobotInfo, 'get')` gives the data of the reply. What the backend refuses is shown
 * here and rejects with the reply; `wholeReply` gives that as well, and shows nothing.
 */
export function $service<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data?: BodyOf<M, Path>,
  timeout?: number,
  target?: { ip?: string },
  wholeReply?: false,
  signal?: AbortSignal,
): Promise<ReplyOf<M, Path>>
export function $service<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data: BodyOf<M, Path> | undefined,
  timeout: number | undefined,
  target: { ip?: string } | undefined,
  wholeReply: true,
  signal?: AbortSignal,
): Promise<ApiReply<ReplyOf<M, Path>>>
export async function $service<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data?: BodyOf<M, Path>,
  timeout?: number,
  target?: { ip?: string },
  wholeReply = false,
  signal?: AbortSignal,
) {
  const call = { path, method, data, timeout, ip: target?.ip, signal }
  const reply = await askBackend({ ...call, layer: 'service' })
  if (wholeReply) return reply
  if (reply.code === 200) return reply.data
  countNotAvailable(reply, 'service')
  showRefusal(reply, 'service')
  throw reply
}
