import { tell } from '@/kit/ask'
import { fetchFromBox, HttpError } from '@/link/api/http'
import { failureText } from '@/link/api/replies'
import { currentArm } from '@/link/connection/connection'
import { Handled } from '@/shared/waiting/handled'
import { PORTS } from '@/shared/wire/ports'
import { isRecord } from '@/shared/wire/shape'
import {
  resultNameOf,
  WelderRpcResultCode,
  type WelderMethods,
  type WelderRpcReply,
  type WelderRpcRequest,
} from '@/shared/wire/welder'
import { t } from '@/texts'

export interface RpcOptions {
  /** False: a result code other than 0 isn't shown. */
  errorMsg?: boolean
  /** False for a method that gives a plain value. */
  hasResultCode?: boolean
  /** A call that fails rejects with the words for it, and isn't shown. */
  silent?: boolean
  /** The box to ask, also when the page has left it. Otherwise the call ends with the connection. */
  ip?: string
  signal?: AbortSignal
  timeout?: number
  /** Is called once the request has left the page. */
  onSent?: () => void
}

export const tellWelderTrouble = (text: string) => void tell(text, { type: 'error' })

function codeOf(result: unknown) {
  const first: unknown = Array.isArray(result) ? result[0] : result
  return typeof first === 'number' ? first : WelderRpcResultCode.UnknownRpcError
}

const resultText = (code: number) =>
  `[${code}] ${t(`weldingNameSpace.wsErrorCode.${resultNameOf(code) ?? 'UnknownRpcError'}`)}`

async function exchange(request: WelderRpcRequest, { ip, onSent, signal, timeout }: RpcOptions) {
  if (!ip) throw new Error('No control box is chosen')
  const place = { ip, port: PORTS.welder, path: '/jsonrpc', method: 'post' } as const
  const onUploadProgress = onSent && ((percent: number) => void (percent === 100 && onSent()))
  const call = { ...place, data: request, signal, timeout, onUploadProgress }
  const response = await fetchFromBox(call)
  if (!response.ok) throw new HttpError(response.status)
  return (await response.json()) as unknown
}

async function send(request: WelderRpcRequest, options: RpcOptions) {
  const body = await exchange(request, options).catch((error: Error) => {
    const what = t('weldingNameSpace.wsErrorCode.WelderConnectionFailure')
    throw new Error(`${what}\n${failureText(error)}`)
  })
  const reply: WelderRpcReply = isRecord(body) ? body : {}
  if (reply.error) throw new Error(reply.error.message_cn || reply.error.message || t('Error'))
  return reply
}

/**
 * Calls the welder's service. A result code other than 0 is shown, and given all the same; a call that fails is shown
 * and rejects. The result is as the service sent it: check what you read of it.
 */
export async function weldingRpcCall<Method extends keyof WelderMethods>(
  method: Method,
  params: Parameters<WelderMethods[Method]>,
  { errorMsg = true, hasResultCode = true, silent, ...options }: RpcOptions = {},
): Promise<WelderRpcReply & { resultCode?: number }> {
  const connection = options.ip ? undefined : currentArm()
  const ip = options.ip ?? connection?.address
  const signal = AbortSignal.any([connection?.signal, options.signal].filter((one) => !!one))
  const request = {
    jsonrpc: '2.0',
    method,
    params,
    id: Date.now(),
    errorMsg,
    hasResultCode,
  } as const

  const reply = await send(request, { ...options, ip, signal }).catch((error: Error) => {
    if (signal.aborted) throw new Handled('The call was given up')
    if (silent) throw error
    tellWelderTrouble(error.message)
    throw new Handled(error.message)
  })
  if (!hasResultCode) return reply

  const resultCode = codeOf(reply.result)
  if (resultCode && errorMsg) tellWelderTrouble(resultText(resultCode))
  return { ...reply, resultCode }
}
