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

export const outOfRange = () => new Refusal(400, 'A value is out of range', '数值超出范围')

/** The system's errors go on to name a file of this machine, in quotes. */
export const withoutMachinePaths = (message: string) =>
  message.replace(/\s*['"`](file:|\/|[A-Z]:\\)[^]*/, '')
