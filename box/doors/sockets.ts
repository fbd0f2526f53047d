import { once } from 'node:events'
import { setImmediate as arrivals, setTimeout as wait } from 'node:timers/promises'
import type { IncomingMessage } from 'node:http'
import { WebSocketServer, type ServerOptions, type WebSocket } from 'ws'
import type { Door } from '../box'
import { isWelcome } from './origin'

const LARGEST_FRAME = 16 * 2 ** 20 // bytes

export type SocketListener = (socket: WebSocket, from: string, path: string) => void

let pings = 0

/** Acts once the other end has all that was sent until now: a dead link takes whatever is sent, and closes nothing. */
export function whenArrived(socket: WebSocket, act: () => void) {
  if (socket.readyState !== socket.OPEN) return
  const own = ++pings
  const hear = (answered: Buffer) => {
    if (Number(answered) < own) return // the answer to one before
    socket.off('pong', hear)
    act()
  }
  socket.on('pong', hear)
  socket.ping(own)
}

const PROMPT = 300 // ms in which whoever is there answers, and a newcomer still waits for a refusal

/** Whether somebody is still at the other end. */
export async function answers(socket: WebSocket) {
  let isThere = false
  whenArrived(socket, () => (isThere = true))
  for (let waited = 0; waited < PROMPT && !isThere; waited += 20) await wait(20)
  await arrivals() // the box itself may have been busy
  return isThere
}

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
