import { shallowReactive } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import type { TopicName } from '@/shared/wire/topics'
import { listen } from '../sdk/topics'

/** The first after the answer may have left the controller before the write arrived. */
const DELIVERIES_TO_WAIT = 2

interface Written<Value> {
  value: Value
  /** Since the answer. Not set before. */
  deliveries?: number
}

/**
 * A written value lies over the live one until the controller refuses it or, once it has taken it, until the two agree
 * or two deliveries have passed. `live` gives nothing for an output whose state isn't known. Components take
 * `useWrittenValues`.
 */
export function writtenValues<Key, Value>(live: (key: Key) => Value | undefined) {
  const written = shallowReactive(new Map<Key, Written<Value>>())

  return {
    shown(key: Key) {
      const now = live(key)
      return now === undefined ? now : (written.get(key)?.value ?? now)
    },

    /** `send` gives the controller's code. The result says whether it took the value, and never rejects. */
    async write(key: Key, value: Value, send: () => Promise<number>) {
      const own: Written<Value> = { value }
      written.set(key, own)
      const code = await send().catch((error: Error) => error.message)
      if (code === 0) {
        own.deliveries = 0
        return true
      }
      writeLog(`Output ${key} was not set: ${code}`, { level: 'WARN', module: 'SDK' })
      if (written.get(key) === own) written.delete(key)
      return false
    },

    /** After each delivery, also one that changed nothing. */
    delivered() {
      for (const [key, one] of written) {
        if (one.deliveries === undefined) continue
        if (++one.deliveries >= DELIVERIES_TO_WAIT || live(key) === one.value) written.delete(key)
      }
    },

    forget: () => written.clear(),
  }
}

/** For the outputs that one topic reports. Call it in `setup`, after whatever stores that topic. */
export function useWrittenValues<Key, Value>(source: {
  topic: TopicName
  /** ms, as the topic's other listeners have it */
  interval: number
  live(key: Key): Value | undefined
}) {
  const { shown, write, delivered, forget } = writtenValues(source.live)
  useScope().own(() => {
    const stop = listen(source.topic, delivered, source.interval)
    return () => {
      stop()
      forget()
    }
  })
  return { shown, write }
}
