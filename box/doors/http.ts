/*
 * Turns a table of routes into a listener for HTTP requests: it finds the route of a call, has the
 * argument read and checked against the declared type, and sends the result as JSON or as a
 * download. Troubles set in `faults` take effect on the way, before a route runs. The box's main
 * port is opened here, and `serveRoutes` takes the table, types and manners of other ports as
 * well.
 */
import type { IncomingMessage, RequestListener, ServerResponse } from 'node:http'
import type { ApiReply } from '@/shared/wire/api'
import { PORTS } from '@/shared/wire/ports'
import type { Box } from '../box'
import { fieldOf, type Type } from '../types/declared'
import { describedAt } from './description'
import type { Faults, Trouble } from './faults'
import { Refusal, withoutMachinePaths } from './refusal'
import { argumentOf } from './request'
import { openServer } from './server'
import { isKnown } from './versions'

/**
 * The allowed origin is missing here because `openServer` has already set it on the response.
 */
const PREFLIGHT = {
  'access-control-allow-headers': 'content-type, authorization',
  'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
  'access-control-max-age': '600',
}

type Route = (body: unknown, rest?: string) => unknown
export type RouteTable = Record<string, Route | undefined>

/** How a port differs from the others, beside its routes. */
export interface Manners {
  /** Puts a reply, or a refusal, into the form in which this port answers. Bytes are sent as they are. */
  envelope?(reply: ApiReply, path: string): unknown
  /** What lies at a path that is no route's. */
  file?(path: string): { content: string | Uint8Array; type?: string } | undefined
  /** While this is false of a path, it answers 404. */
  knows?(path: string): boolean
}

export function openHttp(box: Box) {
  const serve = serveRoutes(box.faults, box.routes, box.types.routes, {
    knows: (path) => isKnown(path, box),
    file: (path) => describedAt(path, box), // a host's page asks for the arm here too
  })
  return openServer(box.options.address, PORTS.http, serve)
}

export function serveRoutes(
  faults: Faults,
  routes: RouteTable,
  types: Type | undefined,
  { envelope = (reply) => reply, file, knows = () => true }: Manners,
): RequestListener {
  const serve = async (request: IncomingMessage, response: ServerResponse) => {
    const { method, url } = request
    if (method === 'OPTIONS') return response.writeHead(204, PREFLIGHT).end()

    // `url` is just a path with its query, so a host is put before it to make an address that
    // `URL` accepts.
    const { pathname, searchParams } = new URL(`http://box${url}`)
    const path = decodeURIComponent(pathname)
    const query = Object.fromEntries(searchParams)
    // Looked up before the wait, so removing or replacing the trouble while the call is held
    // doesn't change what happens to it.
    const trouble = faults.calls[path] ?? {}
    await faults.waitOf(path)
    if (trouble.drop) return response.destroy()
    if (!knows(path)) return response.writeHead(404).end()

    // The path goes in undecoded, or an encoded slash within a name would pass for a separator.
    const route = find(routes, types, `${method} ${pathname}`)
    if (!route) {
      const found = file?.(path)
      if (found?.type) response.setHeader('content-type', found.type)
      return found ? response.end(found.content) : response.writeHead(404).end()
    }
    // A refusal replaces the call, so the route doesn't run. The argument is read inside `answer`,
    // which turns a body of the wrong type into a reply instead of a broken connection.
    const reply =
      refusalOf(trouble) ??
      (await answer(async () => route.serve(await argumentOf(request, query, route.takes))))
    if (!(reply.data instanceof Uint8Array))
      return response.end(JSON.stringify(envelope(reply, path)))
    const name = encodeURIComponent(query.name ?? path.split('/').pop())
    response.setHeader('content-disposition', `attachment; filename*=UTF-8''${name}`)
    response.end(reply.data)
  }

  // What fails outside `answer`, such as a path with a stray percent sign, ends here and breaks
  // the connection.
  return (request, response) => void serve(request, response).catch(() => response.destroy())
}

const refusalOf = ({ refuse }: Trouble = {}): ApiReply | undefined =>
  typeof refuse === 'number' ? { code: refuse, success: false, message: 'Refused' } : refuse

/** A path that ends with "/" takes the name that follows it, which may hold an encoded slash. */
function find(routes: RouteTable, types: Type | undefined, call: string) {
  // Without an exact match, `GET /names/a%2Fb` is looked up as `GET /names/` and the route gets
  // `a/b` as its second argument. After an exact match that argument is an empty string.
  const name = routes[call] ? call : call.slice(0, call.lastIndexOf('/') + 1)
  const route = routes[name]
  const type = fieldOf(types, name) ?? fieldOf(types, `${name} `)
  // A route with no declared function type counts as absent, and the request goes on to the files.
  if (!route || type?.is !== 'function') return undefined
  return {
    takes: type.takes[0],
    serve: (body: unknown) => route(body, decodeURIComponent(call.slice(name.length))),
  }
}

/**
 * Failures become replies too, and the HTTP status stays 200: the code stands in the body. A
 * `Refusal` keeps its code and both messages, while other errors get 500.
 */
async function answer(route: () => unknown): Promise<ApiReply> {
  try {
    return { code: 200, success: true, message: '', data: await route() }
  } catch (error) {
    if (!(error instanceof Refusal))
      return { code: 500, success: false, message: withoutMachinePaths((error as Error).message) }
    return {
      code: error.code,
      success: false,
      message: error.message,
      message_cn: error.message_cn,
    }
  }
}
