/*
 * Opens an HTTP server that answers 403 when `isWelcome` turns the headers down, and hands other
 * requests to the given listener. The promise resolves once the port is listening, with a door
 * that closes the server and its sockets.
 */
import { once } from 'node:events'
import { createServer, type RequestListener } from 'node:http'
import type { Door } from '../box'
import { isWelcome } from './origin'
import { socketServer, type SocketListener } from './sockets'

/** A web server for pages of this machine. With `welcome` it takes their sockets too. */
export async function openServer(
  host: string,
  port: number,
  serve: RequestListener,
  welcome?: SocketListener,
): Promise<Door> {
  const server = createServer((request, response) => {
    if (!isWelcome(request.headers)) return response.writeHead(403).end()
    response.setHeader('access-control-allow-origin', '*')
    serve(request, response)
  })
  server.listen(port, host)
  // `once` rejects if `error` comes first, so a port already in use makes the opening fail.
  await once(server, 'listening')
  const sockets = welcome && socketServer({ server }, welcome)
  return {
    close() {
      sockets?.close()
      server.close()
      // `close` only stops new connections, and those still busy would keep the server alive.
      server.closeAllConnections()
    },
  }
}
