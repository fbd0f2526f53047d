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

type PathIn<Name> = Name extends `${string} ${infer Path}` ? Path : never

/** A path that the wire types describe, and the ways in which it may be asked. */
export type ApiPath = PathIn<keyof BoxApi>
export type MethodOf<Path extends string> = {
  [M in Method]: `${(typeof VERBS)[M]} ${Path}` extends keyof BoxApi ? M : never
}[Method]
export type PathOf<M extends Method> = PathIn<keyof BoxApi & `${(typeof VERBS)[M]} ${string}`>

type Service<M extends Method, Path extends string> = BoxApi[`${(typeof VERBS)[M]} ${Path}` &
  keyof BoxApi]

/** What a service takes and gives. */
export type BodyOf<M extends Method, Path extends string> =
  Service<M, Path> extends (...args: infer Args) => unknown ? Args[0] : never
export type ReplyOf<M extends Method, Path extends string> =
  Service<M, Path> extends (...args: never[]) => infer Reply ? Awaited<Reply> : never
