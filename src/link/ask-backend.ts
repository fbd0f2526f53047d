import { writeLog, type LogLevel } from '../host/log'
import { requestUrlLists } from '../shared/paths'
import type { Method } from '../shared/wire/api'
import { PORTS } from '../shared/wire/ports'
import { state } from '../store'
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
  const log = (level: LogLevel, outcome: unknown) => {
    const facts = [path, JSON.stringify(data), method, timeout, JSON.stringify(outcome)]
    writeLog(facts.join(' '), { level, caller: layer === 'service' ? 'serviceFn' : 'ajaxFn' })
  }

  const request = http({ path, method, data, timeout, signal, ip, port: portOf(path) })
  try {
    const reply = await (longRequestUrls.includes(path) ? duringLongRequest(request) : request)
    if (reply.code !== 200) log(reply.code === 5106 ? 'ERROR' : 'WARN', reply)
    return reply
  } catch (error) {
    if (signal?.aborted) throw error // its caller gave it up
    log('ERROR', (error instanceof HttpError && error.reply) || String(error))
    if (!silent) showFailure(error as Error, layer)
    throw error
  }
}
