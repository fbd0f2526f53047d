import { onDeactivated, onScopeDispose, shallowReadonly, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { endPresses, LONG_PRESS, pressOn } from './press'

const LONGEST_SILENCE = 500 // ms after which whatever moves by our word has stopped

/**
 * Tells a machine, every so many ms, that the finger is still there. When the page was so busy that the machine has
 * stopped, it ends: the next word could set that off again.
 */
export async function keepGoing(every: number, send: () => void, signal: AbortSignal) {
  for (let last = performance.now(); ; last = performance.now()) {
    await pause(every, signal)
    if (performance.now() - last > LONGEST_SILENCE)
      return writeLog('What was held has stopped, as the page was too busy', { level: 'WARN' })
    send()
  }
}

const stops = new Set<Promise<boolean>>()

/** Ends whatever is held. Gives whether the machines have taken their stops, if any of them is being told. */
export function letGoOfAll() {
  endPresses()
  return stops.size ? Promise.all(stops).then((all) => all.every(Boolean)) : undefined
}

export interface HeldWork<Key> {
  /** How long a key must be held before it starts, in ms. With 0 it starts at once. */
  after?: number
  /** False refuses the key. Nothing is repeated before it has answered, nor after it has failed. */
  start: (key: Key) => unknown
  /** Tells the machine, every so many ms, that the finger is still there. */
  keepAlive?: { every: number; send: (key: Key) => void }
  /**
   * Called once for each press, however it ends: also for one that was too short to start, or was refused. The page
   * leaves no control box before it has answered.
   */
  stop: (key: Key, hadStarted: boolean) => unknown
  /** While it is false no press of the key begins, and one that has begun ends. STOP ends each by itself. */
  mayGoOn?: (key: Key) => boolean
}

/**
 * Keys that work a machine other than the arm (which has `hold`) as long as they are held. Call it in `setup` and give
 * each key `@pointerdown="begin($event, key)"`. One works at a time: a second finger takes over, and lifting either
 * stops. Hiding or removing the component stops too.
 */
export function useHeldKeys<Key>(work: HeldWork<Key>) {
  const { after = LONG_PRESS, keepAlive } = work
  const mayGoOn = (key: Key) => !state.data.isStopPressed && (work.mayGoOn?.(key) ?? true)
  const pressed = shallowRef<Key>()
  const held = shallowRef<Key>()
  const fingers = new Set<AbortController>()
  let turn: AbortController | undefined

  function letGo() {
    turn?.abort()
    const lifted = [...fingers]
    fingers.clear()
    for (const finger of lifted) finger.abort()
  }
  onDeactivated(letGo)
  onScopeDispose(letGo)
  const isAllowed = () => pressed.value === undefined || mayGoOn(pressed.value)
  watch(isAllowed, (may) => may || letGo(), { flush: 'sync' })

  async function stop(key: Key) {
    const hadStarted = held.value !== undefined
    held.value = undefined
    try {
      await work.stop(key, hadStarted)
      return true
    } catch (error) {
      writeLog(`The stop of a held key failed: ${error}`, { level: 'WARN' })
      return false
    }
  }

  async function run(key: Key, signal: AbortSignal) {
    signal.addEventListener('abort', () => {
      const answer = stop(key)
      stops.add(answer)
      void answer.then(() => stops.delete(answer))
    })
    if (after) await pause(after, signal)
    held.value = key
    const answer = work.start(key)
    if (answer === false) {
      held.value = undefined
      return
    }
    await answer
    if (!keepAlive) return
    await keepGoing(keepAlive.every, () => keepAlive.send(key), signal)
    letGo()
  }

  return {
    /** The key that works now. */
    held: shallowReadonly(held),
    letGo,

    begin(event: PointerEvent, key: Key) {
      if (event.button !== 0 || !mayGoOn(key)) return
      pressed.value = key
      const finger = pressOn(event, after)
      fingers.add(finger)
      finger.signal.addEventListener('abort', letGo)

      turn?.abort()
      turn = new AbortController()
      const { signal } = turn
      run(key, signal).catch((error) => {
        if (!signal.aborted) writeLog(`A held key does nothing: ${error}`, { level: 'WARN' })
      })
    },
  }
}
