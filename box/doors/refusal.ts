/** Thrown by a service that can't do what it is asked. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly message_cn = message,
  ) {
    super(message)
  }
}
