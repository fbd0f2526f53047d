import type { ApiPath, ApiReply, MethodOf, ReplyOf } from '@/shared/wire/api'
import { askBackend } from './ask-backend'
import type { DataAndOptions } from './options'

/** `$service` for callers that go on after a refusal: it gives the whole reply, whatever its code. */
export async function $request<Path extends ApiPath, M extends MethodOf<Path>>(
  path: Path,
  method: M,
  ...[data, options]: DataAndOptions<M, Path>
) {
  const { reply } = await askBackend('request', path, method, data, options)
  return reply as ApiReply<ReplyOf<M, Path>>
}
