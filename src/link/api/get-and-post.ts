import type { BodyOf, ReplyOf } from '@/shared/wire/api'
import { $service } from './service'
import { during, type BoxTarget } from '../connection/connection'

/** Asks the connection's backend; what was refused has been shown and rejects. It ends with the connection. */
export const get = <Path extends string>(
  connection: BoxTarget,
  path: Path,
  query?: BodyOf<'get', Path>,
): Promise<ReplyOf<'get', Path>> => {
  const { address: ip, signal } = connection
  return during(connection, $service(path, 'get', query, undefined, { ip }, false, signal))
}

export const post = <Path extends string>(
  connection: BoxTarget,
  path: Path,
  body?: BodyOf<'post', Path>,
): Promise<ReplyOf<'post', Path>> => {
  const { address: ip, signal } = connection
  return during(connection, $service(path, 'post', body, undefined, { ip }, false, signal))
}
