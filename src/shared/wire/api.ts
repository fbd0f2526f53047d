declare global {
  /**
   * The HTTP services of the control box, typed once for both ends: `'GET /api/health': () => string`.
   * Each file of this folder adds the services of its subject. A name that ends with "/" takes what follows it
   * as a second argument.
   */
  interface BoxApi {}
}

export interface ApiReply<Data = unknown> {
  /** 200: done. */
  code: number
  success?: boolean
  message: string
  message_cn?: string
  data?: Data
}

/** `deleteBatch` is a DELETE whose parameters travel as a body. */
export const VERBS = {
  get: 'GET',
  post: 'POST',
  put: 'PUT',
  patch: 'PATCH',
  delete: 'DELETE',
  deleteBatch: 'DELETE',
} as const
export type Method = keyof typeof VERBS

type Service<M extends Method, Path extends string> = string extends Path
  ? unknown
  : BoxApi[`${(typeof VERBS)[M]} ${Path}` & keyof BoxApi]

/** What a service takes and gives. One that no file of this folder describes is open. */
export type BodyOf<M extends Method, Path extends string> =
  Service<M, Path> extends (...args: infer Args) => unknown ? Args[0] : unknown
export type ReplyOf<M extends Method, Path extends string> =
  Service<M, Path> extends (...args: never[]) => infer Reply ? Awaited<Reply> : unknown
