import { writeLog, type LogLevel } from '@/host/log'
import { programTreeApi, requestUrlLists } from '@/shared/paths'
import { Handled, Unanswered } from '@/shared/waiting/handled'
import type { Method } from '@/shared/wire/api'
import { PORTS } from '@/shared/wire/ports'
import { state } from '@/store'
import { currentArm, unlessAborted } from '../connection/connection'
import { tellIfLate, untilHeard } from '../sdk/until-heard'
import { departuresNow, whileSending } from './departures'
import { HttpError, sendHttp } from './http'
import { duringLongRequest } from './long-requests'
import type { AskOptions } from './options'
import { isOrder } from './orders'
import { countNotAvailable, showFailure, showRefusal, type Layer } from './replies'

const { longRequestUrls, patientUrls, agvDashboardUrls, agvMapUrls } = requestUrlLists

/** Nobody waits any more. A request that had left is still carried out, and `reply` tells when it was. */
class GivenUp extends Handled {
  constructor(readonly reply: Promise<unknown> = Promise.resolve()) {
    super('The request was given up, or its control box was left')
  }
}

/** Whether a request that has failed can't take effect any more: the box has replied, or was never asked. */
export async function isSettled(failure: unknown) {
  if (!(failure instanceof GivenUp)) return !(failure instanceof Unanswered)
  return failure.reply.then(
    () => true,
    (error) => error instanceof HttpError,
  )
}

/** Gives false for a refusal, and rejects while the request may still take effect. */
export const ifSettled = (request: Promise<boolean>) =>
  request.catch(async (error) => {
    if (await isSettled(error)) return false
    throw error
  })

/** The mobile base's services live beside the backend's. */
function portOf(path: string) {
  if (agvDashboardUrls.includes(path)) return PORTS.agvDashboard
  return agvMapUrls.includes(path) ? PORTS.agvMap : PORTS.http
}

const anyOf = (signals: (AbortSignal | undefined)[]) =>
  AbortSignal.any(signals.filter((each) => !!each))

/** What `$service` and `$request` have in common: it asks, and logs and shows what fails or is refused. */
export async function askBackend(
  layer: Layer,
  service: string,
  method: Method,
  data?: unknown,
  options: AskOptions & { name?: string | number } = {},
) {
  const { name = '', timeout, signal, silent, onUploadProgress } = options
  const ip = options.ip || state.ipConnect.backendIP
  if (!ip) throw new Handled('No URL')
  const path = service + encodeURIComponent(name)
  const port = portOf(path)
  const log = (level: LogLevel, code: unknown, outcome: unknown) => {
    const facts = [`${ip}:${port}${path}`, code, JSON.stringify(data), method, timeout, outcome]
    writeLog(facts.join(' '), { level, caller: layer === 'service' ? 'serviceFn' : 'ajaxFn' })
  }

  const connection = options.ip || options.outlastsConnection ? undefined : currentArm()
  const ends = anyOf([signal, connection?.signal])
  function throwIfGivenUp(reply?: Promise<unknown>) {
    if (ends.aborted || (connection && ip !== state.ipConnect.backendIP)) throw new GivenUp(reply)
  }

  throwIfGivenUp()
  const isNow = isOrder(path, method, data)
  if (isNow) {
    await untilHeard()
    throwIfGivenUp()
  }
  const isUpload = !!onUploadProgress || data instanceof FormData || data instanceof Blob
  const mayBeLost = !options.ip && !isUpload // a long one goes on sending after a gap
  const departures = mayBeLost ? departuresNow() : undefined
  const sending = onUploadProgress && whileSending(onUploadProgress)
  // An order that was given just before a disconnect still arrives: only the wait for its answer ends.
  const cancel = [method === 'get' ? ends : signal, departures?.life.signal, sending?.signal]
  const call = { ...options, ...sending, ip, port, path, method, data, signal: anyOf(cancel) }
  const request = sendHttp({ ...call, priority: patientUrls.includes(path) ? 'low' : 'auto' })
  const answer = longRequestUrls.includes(path) ? duringLongRequest(request, departures) : request
  answer.catch(() => {}) // it may fail when nobody waits any more
  if (isNow && path !== programTreeApi.executeScript) void tellIfLate(answer, Infinity) // a run is called off
  const reply = await unlessAborted({ signal: ends }, answer).catch((error: Error) => {
    throwIfGivenUp(answer)
    const { status, reply } = error instanceof HttpError ? error : {}
    log('ERROR', status, reply ? JSON.stringify(reply) : error)
    if (silent !== true) showFailure(error, layer)
    throw new (status ? Handled : Unanswered)(error.message, { cause: error })
  })
  throwIfGivenUp()

  const isDone = options.isDone?.(reply) ?? reply.code === 200
  if (!isDone) log(reply.code === 5106 ? 'ERROR' : 'WARN', reply.code, JSON.stringify(reply))
  if (isDone || silent !== 'refusal') countNotAvailable(reply)
  if (!isDone && !silent) showRefusal(reply, layer)
  return { reply, isDone }
}
