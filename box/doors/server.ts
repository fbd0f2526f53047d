import { once } from 'node:events'
import { createServer, type RequestListener } from 'node:http'
import type { Door } from '../box'
import { isWelcome } from './origin'

/** A web server for pages of this machine. */
export async function openServer(
  host: string,
  port: number,
  serve: RequestListener,
): Promise<Door> {
  const server = createServer((request, response) => {
    if (!isWelcome(request.headers)) return response.writeHead(403).end()
    response.setHeader('access-control-allow-origin', '*')
    serve(request, response)
  })
  server.listen(port, host)
  await once(server, 'listening')
  return {
    close() {
      server.close()
      server.closeAllConnections()
    },
  }
}
