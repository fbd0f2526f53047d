/*
 * Opens a WebSocket server and resolves once it listens, so a port already in use rejects the
 * promise instead. Closing the server leaves open connections alone, hence `close` also terminates
 * each client.
 */
import { once } from 'node:events'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Door } from './box'
import { isWelcome } from './origin'

/** A socket server for pages of this machine. */
export async function openSockets(
  host: string,
  port: number,
  welcome: (socket: WebSocket) => void,
): Promise<Door> {
  const server = new WebSocketServer({
    host,
    port,
    verifyClient: ({ origin }: { origin?: string }) => isWelcome(origin),
  })
  server.on('connection', welcome)
  await once(server, 'listening')
  return {
    close() {
      server.close()
      for (const socket of server.clients) socket.terminate()
    },
  }
}
