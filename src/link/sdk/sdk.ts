import { writeLog } from '@/host/log'
import { PORTS } from '@/shared/wire/ports'
import type { RobotProxy } from '@/shared/wire/robot'
import type { SdkCall } from '@/shared/wire/sdk'
import { sdkCarrier } from '../carriers'
import { isFit } from '../fit'
import { noteHeard } from './heard'
import { giveOrder } from './orders'
import { Refused } from './refused'
import { answerShapes } from './shapes'
import { forgetTopics } from './topics'

/** Opens the link to the controller anew. Topics flow from `listenToArm` on. */
export async function connectSdk(ip: string, ports = PORTS) {
  forgetTopics()
  const isOpen = await orFalse(sdkCarrier().connect(ip, ports), 'connectSdk')
  if (isOpen) noteHeard()
  return isOpen
}

export async function disconnectSdk() {
  forgetTopics()
  return orFalse(sdkCarrier().disconnect(), 'disconnectSdk')
}

export const isSdkClosed = () => sdkCarrier().isClosed()

async function orFalse(outcome: Promise<boolean>, caller: string) {
  try {
    return await outcome
  } catch (error) {
    writeLog((error as Error).message, { level: 'WARN', module: 'SDK', caller })
    return false
  }
}

/**
 * The way to the robot: `getRobotProxy().getMotionControl().setSpeedFraction(1)`.
 * Awaited or not, chains leave in the order in which they were written: nothing overtakes a stop.
 */
export const getRobotProxy = () => chain([]) as RobotProxy

/** A chain of calls is the promise of its answer, and any other name makes it longer. */
function chain(calls: SdkCall[]): unknown {
  let isEnd = calls.length > 0
  const answer = Promise.resolve().then(() => (isEnd ? send(calls) : undefined))
  answer.catch(() => {}) // a failure concerns only those who wait for the answer

  return new Proxy(answer, {
    get(promise, name) {
      if (typeof name === 'symbol') return Reflect.get(promise, name)
      if (name in promise) return Reflect.get(promise, name).bind(promise) // then, catch, finally
      return (...args: unknown[]) => {
        isEnd = false
        return chain([...calls, { name, args }])
      }
    },
  })
}

async function send(calls: SdkCall[]) {
  const answer = await giveOrder(calls.at(-1)!, (ms) => sdkCarrier().call(calls, ms), getRobotProxy)
  if (!answer.success) throw new Refused(answer.error)
  noteHeard()
  const { name } = calls.at(-1)!
  const shape = answerShapes.get(name)
  if (shape && !isFit(name, answer.params, shape)) throw new Error(`Malformed answer to ${name}`)
  return answer.params
}
