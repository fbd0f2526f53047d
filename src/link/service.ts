/*
 * Turns a path, a method and a body into one `http` call to the backend address that the store
 * holds at that moment, and unwraps the reply's data.
 */
import type { ApiReply, BodyOf, Method, ReplyOf } from '../shared/wire/api'
import { state } from '../store'
import { http } from './http'

/** `await $service(robotApi.getRobotInfo, 'get')`; what the box refuses rejects with its reply. */
export async function $service<Path extends string, M extends Method>(
  path: Path,
  method: M,
  data?: BodyOf<M, Path>,
  timeout?: number,
): Promise<ReplyOf<M, Path>> {
  const call = { ip: state.ipConnect.backendIP, path, method, data, timeout }
  const reply = (await http(call)) as ApiReply<ReplyOf<M, Path>>
  // The whole reply is thrown, so a caller's catch can still read its `code`.
  if (reply.code !== 200) throw reply
  return reply.data!
}
