import type { RobotProxy } from '@/shared/wire/robot'
import type { SdkAnswer, SdkCall } from '@/shared/wire/sdk'
import { noteHeard } from './heard'
import { Refused } from './refused'
import { readAnswer } from './shapes'

type Send = (calls: SdkCall[]) => Promise<SdkAnswer>

/** The robot, whose chains of calls `send` takes to it. */
export const robotBy = (send: Send) => chain([], send) as RobotProxy

/** A chain of calls is the promise of its answer, and any other name makes it longer. */
function chain(calls: SdkCall[], send: Send): unknown {
  let isEnd = calls.length > 0
  const answer = Promise.resolve().then(() => (isEnd ? ask(calls, send) : undefined))
  answer.catch(() => {}) // a failure concerns only those who wait for the answer

  return new Proxy(answer, {
    get(promise, name) {
      if (typeof name === 'symbol') return Reflect.get(promise, name)
      if (name in promise) return Reflect.get(promise, name).bind(promise) // then, catch, finally
      return (...args: unknown[]) => {
        isEnd = false
        return chain([...calls, { name, args }], send)
      }
    },
  })
}

async function ask(calls: SdkCall[], send: Send) {
  const answer = await send(calls)
  if (!answer.success) throw new Refused(answer.error)
  noteHeard()
  return readAnswer(calls.at(-1)!.name, answer.params)
}
