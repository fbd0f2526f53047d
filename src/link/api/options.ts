import type { ApiReply, BodyOf, Method } from '@/shared/wire/api'
import type { HttpOptions } from './http'

/** A connection or a scope will do as options: its `signal` ends the call. */
export interface AskOptions extends HttpOptions {
  /** A control box other than the connected one. Such a call doesn't end with the connection. */
  ip?: string
  /** The answer is of use after a disconnect or a change of arm as well. */
  outlastsConnection?: boolean
  /** True: nothing is shown. "refusal": the caller deals with a refusal; what fails on the way is shown. */
  silent?: boolean | 'refusal'
  /** For the few services that say "done" otherwise than by code 200. */
  isDone?: (reply: ApiReply) => boolean
}

/** What follows path and method. A path that ends with "/" wants a `name` behind it. */
export type DataAndOptions<M extends Method, Path extends string> = [Path] extends [`${string}/`]
  ? [data: BodyOf<M, Path>, options: AskOptions & { name: string | number }]
  : undefined extends BodyOf<M, Path>
    ? [data?: BodyOf<M, Path>, options?: AskOptions]
    : [data: BodyOf<M, Path>, options?: AskOptions]

/** The options of work on a file, which takes its time. A refusal is for `showProgress` to tell. */
export const fileWork = (minutes: number): AskOptions => ({
  timeout: minutes * 60_000,
  silent: 'refusal',
  isDone: ({ code, success }) => (code === 200 || code === 201) && success !== false,
})
