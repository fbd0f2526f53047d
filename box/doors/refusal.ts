import { NAME_TAKEN } from '@/shared/wire/io-setup'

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
export const noPose = () => new Refusal(400, 'A pose has six values', '位姿应有六个值')
export const noAddress = () => new Refusal(400, 'That is no IP address', 'IP 地址无效')
export const emptyName = () => new Refusal(400, 'The name is empty', '名称不能为空')
export const nameUsed = () => new Refusal(NAME_TAKEN, 'The name is already used', '名称已被使用')

/** The system's errors go on to name a file of this machine, in quotes. */
export const withoutMachinePaths = (message: string) =>
  message.replace(/\s*['"`](file:|\/|[A-Z]:\\)[^]*/, '')
