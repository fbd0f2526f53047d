import { PORTS } from '../shared/wire/ports'
import type { SdkCallBatch, SdkReply, SdkRequest } from '../shared/wire/sdk'

let socket: WebSocket | undefined
let lastId = 0
const waiting = new Map<number, (reply: SdkReply) => void>()

export function openSdk(ip: string) {
  socket = new WebSocket(`ws://${ip}:${PORTS.rpc}`)
  socket.onmessage = ({ data }) => {
    const reply: SdkReply = JSON.parse(data)
    waiting.get(reply.id)?.(reply)
    waiting.delete(reply.id)
  }
}

/** Makes a chain of calls in the box, and gives what the last one gave. */
export async function sendBatch(batch: SdkCallBatch) {
  if (socket?.readyState !== WebSocket.OPEN) throw new Error('No link to the controller')
  const request: SdkRequest = { id: ++lastId, ...batch }
  socket.send(JSON.stringify(request))

  const reply = await new Promise<SdkReply>((resolve) => waiting.set(request.id, resolve))
  if (!reply.success) throw new Error(reply.error)
  return reply.params
}
