import { Failure } from '@/kit/dialogs/progress'
import { inLanguage } from '@/link/api/replies'
import { $service } from '@/link/api/service'
import type { BodyOf, ReplyOf } from '@/shared/wire/api'

const MINUTE = 60_000 // ms

/** Asks the box for work on a file, which takes its time. A refusal is for `showProgress` to tell. */
export async function fileRequest<Path extends string>(
  path: Path,
  body: BodyOf<'post', Path>,
  minutes: number,
): Promise<ReplyOf<'post', Path>> {
  const reply = await $service(path, 'post', body, minutes * MINUTE, undefined, true)
  const isDone = (reply.code === 200 || reply.code === 201) && reply.success !== false
  if (!isDone) throw new Failure(inLanguage(reply))
  return reply.data!
}
