import { onActivated, onDeactivated, onUnmounted } from 'vue'
import { poll } from '@/shared/waiting/pause'
import { on } from '@/store/bus'

type Stop = () => void
interface Options {
  /** What must go on while a kept-alive screen is hidden. */
  whileHidden?: boolean
}

/**
 * Owns what a component starts: it rests while the component is hidden, starts again when it is shown and
 * ends with it. Call it in `setup`.
 */
export function useScope() {
  const life = new AbortController()
  const owned = new Set<{ start: () => Stop; stop?: Stop; whileHidden: boolean }>()
  let isShown = true

  const rest = (all: boolean) => {
    for (const thing of owned) {
      if (thing.whileHidden && !all) continue
      thing.stop?.()
      thing.stop = undefined
    }
  }

  onActivated(() => {
    isShown = true
    for (const thing of owned) thing.stop ??= thing.start()
  })
  onDeactivated(() => {
    isShown = false
    rest(false)
  })
  onUnmounted(() => {
    rest(true)
    owned.clear()
    life.abort()
  })

  /** `start` gives the way to stop. The result gives the thing up early. */
  function own(start: () => Stop, { whileHidden = false }: Options = {}): Stop {
    if (life.signal.aborted) return () => {}
    const thing: { start: () => Stop; stop?: Stop; whileHidden: boolean } = { start, whileHidden }
    owned.add(thing)
    if (isShown || whileHidden) thing.stop = start()
    return () => {
      owned.delete(thing)
      thing.stop?.()
    }
  }

  return {
    /** Ends with the component. */
    signal: life.signal,
    own,

    every(ms: number, act: () => void, options?: Options) {
      return own(() => {
        const timer = setInterval(act, ms)
        return () => clearInterval(timer)
      }, options)
    },

    after(ms: number, act: () => void, options?: Options) {
      const giveUp = own(() => {
        const timer = setTimeout(() => {
          giveUp()
          act()
        }, ms)
        return () => clearTimeout(timer)
      }, options)
      return giveUp
    },

    on<Name extends keyof BusEvents>(
      name: Name,
      listener: (payload: BusEvents[Name]) => void,
      options?: Options,
    ) {
      return own(() => on(name, listener), options)
    },

    /** Waits for each answer before it asks again, and ends when one will do. */
    poll<Answer>(
      ask: (signal: AbortSignal) => Promise<Answer>,
      every: number,
      isEnough: (answer: Answer) => boolean = () => false,
      options?: Options,
    ) {
      const giveUp = own(() => {
        const turn = new AbortController()
        poll(() => ask(turn.signal), every, isEnough, turn.signal).then(
          () => giveUp(),
          () => {}, // it was stopped
        )
        return () => turn.abort()
      }, options)
      return giveUp
    },
  }
}
export type Scope = ReturnType<typeof useScope>
