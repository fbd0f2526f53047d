import { once } from 'node:events'
import type { IncomingMessage } from 'node:http'
import { WebSocketServer, type ServerOptions, type WebSocket } from 'ws'
import type { Door } from '../box'
import { isWelcome } from './origin'

const LARGEST_FRAME = 16 * 2 ** 20 // bytes

export type SocketListener = (socket: WebSocket, from: string, path: string) => void

/** Takes the sockets of pages of this machine: on a port of its own, or on that of a web server. */
export function socketServer(place: ServerOptions, welcome: SocketListener) {
  const server = new WebSocketServer({
    ...place,
    maxPayload: LARGEST_FRAME,
    verifyClient: ({ req }: { req: IncomingMessage }) => isWelcome(req.headers),
  })
  server.on('connection', (socket, { url = '', socket: { remoteAddress = '' } }) => {
    socket.on('error', () => socket.terminate()) // a frame that breaks the protocol
    welcome(socket, remoteAddress, url)
  })
  return {
    server,
    close() {
      server.close()
      for (const socket of server.clients) socket.terminate()
    },
  }
}

export async function openSockets(
  host: string,
  port: number,
  welcome: SocketListener,
): Promise<Door> {
  const { server, close } = socketServer({ host, port }, welcome)
  await once(server, 'listening')
  return { close }
}
