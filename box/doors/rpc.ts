import { PORTS } from '@/shared/wire/ports'
import { applyCalls, type SdkReply, type SdkRequest } from '@/shared/wire/sdk'
import type { Box } from '../box'
import { createRobotProxy } from '../controller/robot-proxy'
import { openSockets } from './sockets'

/** A port that takes the SDK's chains of calls, once the client has logged in. */
const openCalls = (port: number) => (box: Box) => {
  const robot = createRobotProxy(box)
  return openSockets(box.options.address, port, (socket) => {
    let isLoggedIn = false
    const entrance = {
      login: async (user: string, password: string) =>
        (isLoggedIn = await robot.login(user, password)),
    }
    const answer = async (text: string) => {
      const { id, data }: SdkRequest = JSON.parse(text)
      const root = isLoggedIn && data[0]?.name !== 'login' ? robot : entrance
      const reply: SdkReply = { id, ...(await applyCalls(root, data)) }
      socket.send(JSON.stringify(reply))
    }
    socket.on('message', (text) => answer(String(text)).catch(() => socket.close()))
  })
}

export const openRpc = openCalls(PORTS.rpc)
/** Scripts can travel beside the calls. */
export const openScripts = openCalls(PORTS.script)
