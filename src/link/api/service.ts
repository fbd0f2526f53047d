import { Failure } from '@/kit/dialogs/progress'
import { Handled } from '@/shared/waiting/handled'
import type { ApiPath, ApiReply, MethodOf, ReplyOf } from '@/shared/wire/api'
import { askBackend } from './ask-backend'
import type { DataAndOptions } from './options'
import { replyText } from './replies'

/** The backend said no. */
export class Refusal extends Handled {
  constructor(readonly reply: ApiReply) {
    super(`Refused with ${reply.code}: ${reply.message}`)
  }
}

/**
 * `await $service(robotApi.getRobotInfo, 'get')` gives the data of the reply. A refusal is shown and rejects; one
 * that the caller wants to tell itself rejects as a `Failure` with the backend's words.
 */
export async function $service<Path extends ApiPath, M extends MethodOf<Path>>(
  path: Path,
  method: M,
  ...[data, options]: DataAndOptions<M, Path>
) {
  const { reply, isDone } = await askBackend('service', path, method, data, options)
  if (isDone) return reply.data as ReplyOf<M, Path>
  throw options?.silent === 'refusal' ? new Failure(replyText(reply)) : new Refusal(reply)
}
