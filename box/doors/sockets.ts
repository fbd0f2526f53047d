import { once } from 'node:events'
import type { IncomingMessage } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Door } from '../box'
import { isWelcome } from './origin'

const LARGEST_FRAME = 16 * 2 ** 20 // bytes

/** A socket server for pages of this machine. */
export async function openSockets(
  host: string,
  port: number,
  welcome: (socket: WebSocket, from: string) => void,
): Promise<Door> {
  const server = new WebSocketServer({
    host,
    port,
    maxPayload: LARGEST_FRAME,
    verifyClient: ({ req }: { req: IncomingMessage }) => isWelcome(req.headers),
  })
  server.on('connection', (socket, { socket: { remoteAddress = '' } }) => {
    socket.on('error', () => socket.terminate()) // a frame that breaks the protocol
    welcome(socket, remoteAddress)
  })
  await once(server, 'listening')
  return {
    close() {
      server.close()
      for (const socket of server.clients) socket.terminate()
    },
  }
}
