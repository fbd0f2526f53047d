import { writeLog, type LogLevel } from '@/host/log'
import { requestUrlLists } from '@/shared/paths'
import type { Method } from '@/shared/wire/api'
import { PORTS } from '@/shared/wire/ports'
import { state } from '@/store'
import { http, HttpError, type HttpCall } from './http'
import { duringLongRequest } from './long-requests'
import { showFailure, type Layer } from './replies'

const { longRequestUrls, agvDashboardUrls, agvMapUrls } = requestUrlLists

/** The mobile base's services live beside the backend's. */
function portOf(path: string) {
  if (agvDashboardUrls.includes(path)) return PORTS.agvDashboard
  return agvMapUrls.includes(path) ? PORTS.agvMap : PORTS.http
}

interface BackendCall<Path extends string, M extends Method> extends Omit<HttpCall<Path, M>, 'ip'> {
  /** The connected control box, unless another one is named. */
  ip?: string
  layer: Layer
  silent?: boolean
}

/** A request of either layer. What fails or is refused leaves a line in the log. */
export async function askBackend<Path extends string, M extends Method>(
  call: BackendCall<Path, M>,
) {
  const { path, method, data, timeout, signal, layer, silent } = call
  const ip = call.ip || state.ipConnect.backendIP
  if (!ip) throw new Error('No URL')
  const port = portOf(path)
  const log = (level: LogLevel, code: unknown, outcome: unknown) => {
    const facts = [`${ip}:${port}${path}`, code, JSON.stringify(data), method, timeout, outcome]
    writeLog(facts.join(' '), { level, caller: layer === 'service' ? 'serviceFn' : 'ajaxFn' })
  }

  const request = http({ path, method, data, timeout, signal, ip, port })
  const isGivenUp = () => signal?.aborted || (!call.ip && ip !== state.ipConnect.backendIP)
  try {
    const reply = await (longRequestUrls.includes(path) ? duringLongRequest(request) : request)
    if (isGivenUp()) throw new Error('An answer of a control box that was left')
    const { code } = reply
    if (code !== 200) log(code === 5106 ? 'ERROR' : 'WARN', code, JSON.stringify(reply))
    return reply
  } catch (error) {
    if (isGivenUp()) throw error // nobody wants to hear of it
    const { status, reply } = error instanceof HttpError ? error : {}
    log('ERROR', status, reply ? JSON.stringify(reply) : error)
    if (!silent) showFailure(error as Error, layer)
    throw error
  }
}
