/*
 * Answers chains of calls over sockets, each reply carrying the `id` of its request. All sockets
 * of the port share one robot proxy.
 */
import { PORTS } from '../src/shared/wire/ports'
import { applyCalls, type SdkReply, type SdkRequest } from '../src/shared/wire/sdk'
import type { Box } from './box'
import { createRobotProxy } from './robot-proxy'
import { openSockets } from './sockets'

/** The port that takes the SDK's chains of calls. */
export function openRpc(box: Box) {
  const robot = createRobotProxy(box)
  return openSockets(box.options.address, PORTS.rpc, (socket) => {
    // Being async, it turns a JSON error into a rejection, for which the handler below closes the
    // socket.
    const answer = async (text: string) => {
      const { id, data }: SdkRequest = JSON.parse(text)
      const reply: SdkReply = { id, ...(await applyCalls(robot, data)) }
      socket.send(JSON.stringify(reply))
    }
    socket.on('message', (text) => answer(String(text)).catch(() => socket.close()))
  })
}
