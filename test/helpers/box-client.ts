import { once } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import { WebSocket } from 'ws'
import { RobotStatus } from '@/shared/robot/constants'
import { PORTS } from '@/shared/wire/ports'
import type { Box } from '../../box/box'

/** Talks to a box as a page would, without one. */
export function clientOf(box: Box) {
  const { address } = box.options

  /** The whole reply, or the HTTP status where there is none. */
  async function call(method: string, path: string, data?: unknown, headers = {}): Promise<any> {
    const body = data instanceof FormData || typeof data === 'string' ? data : JSON.stringify(data)
    const response = await fetch(`http://${address}:${PORTS.http}${path}`, {
      method,
      body,
      headers: { connection: 'close', ...headers }, // one that is kept would be dead after a restart
    })
    return response.ok ? response.json() : response.status
  }

  /** A page's socket, and what it hears. */
  async function connect() {
    const socket = new WebSocket(`ws://${address}:${PORTS.socket}`)
    const heard: { type: number; data: any }[] = []
    socket.on('message', (text) => heard.push(JSON.parse(String(text))))
    const closed = once(socket, 'close').then(([code]) => code as number)
    await once(socket, 'open')
    return {
      closed,
      say: (type: number, data: unknown) => socket.send(JSON.stringify({ type, data })),
      async hear(type: number) {
        while (!heard.some((message) => message.type === type)) await wait(5)
        return heard.find((message) => message.type === type)!.data
      },
      /** Out of reach: nothing is closed, and nothing answers. */
      fallSilent: () => socket.pause(),
      async leave() {
        socket.close()
        await closed
        while (box.clients.statusFor().status !== RobotStatus.IDLE) await wait(5)
      },
    }
  }

  return { call, connect }
}
