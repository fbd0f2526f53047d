import { PORTS } from '@/shared/wire/ports'
import {
  applyCalls,
  type SdkAnswer,
  type SdkCall,
  type SdkReply,
  type SdkRequest,
} from '@/shared/wire/sdk'
import type { Box } from '../box'
import { checkCalls } from '../types/check'
import type { Type } from '../types/declared'
import { withoutMachinePaths } from './refusal'
import { openSockets } from './sockets'

/** A stop always stops, however wrong its deceleration is. */
const isStop = (calls: SdkCall[]) =>
  /^getMotionControl,(stop|resumeStop)(Joint|Line)$/.test(String(calls.map(({ name }) => name)))

/** Makes a chain of calls, with the trouble that is set for its last. Undefined: it was dropped. */
export async function callSdk(
  { sdk, faults, types }: Box,
  calls: SdkCall[],
): Promise<SdkAnswer | undefined> {
  const name = calls.at(-1)?.name ?? ''
  const { drop, refuse } = faults.calls[name] ?? {}
  const waiting = faults.waitOf(name)
  if (waiting) await waiting
  if (drop) return undefined
  if (typeof refuse === 'number') return { success: true, params: refuse }
  if (refuse) return { success: false, error: refuse.message }
  return isStop(calls) ? applyCalls(sdk, calls) : applyChecked(sdk, types.sdk, calls)
}

/** Makes calls whose arguments are of their types. */
export async function applyChecked(root: object, type: Type, calls: SdkCall[]): Promise<SdkAnswer> {
  const fail = (message: string) =>
    ({ success: false, error: withoutMachinePaths(message) }) as const
  try {
    const answer = await applyCalls(root, checkCalls(calls, type))
    return answer.success ? answer : fail(answer.error)
  } catch (error) {
    return fail((error as Error).message)
  }
}

/** A port that takes the SDK's chains of calls, once the client has logged in. */
const openCalls = (port: number) => (box: Box) =>
  openSockets(box.options.address, port, (socket) => {
    let isLoggedIn = Promise.resolve(false)
    const take = async (calls: SdkCall[]): Promise<SdkAnswer | undefined> => {
      if (calls[0]?.name === 'login') {
        const answer = callSdk(box, calls)
        isLoggedIn = answer.then((reply) => !!reply?.success && reply.params === true)
        return answer
      }
      // What comes right behind a login is taken after it.
      if (await isLoggedIn) return callSdk(box, calls)
      return { success: false, error: 'Log in first' }
    }
    const reply = async (text: string) => {
      const { id, data }: SdkRequest = JSON.parse(text)
      const answer = await take(data)
      if (answer) socket.send(JSON.stringify({ id, ...answer } satisfies SdkReply))
    }
    socket.on('message', (text) => reply(String(text)).catch(() => socket.close()))
  })

export const openRpc = openCalls(PORTS.rpc)
/** Scripts can travel beside the calls. */
export const openScripts = openCalls(PORTS.script)
