declare global {
  /** Events that reach whoever listens: their names and what they carry. The listener's file adds them. */
  interface BusEvents {}
}

type Name = keyof BusEvents
type Payload<N extends Name> = BusEvents[N] extends undefined ? [] : [payload: BusEvents[N]]
type Listener = (payload: unknown) => void

const listeners = new Map<string, Set<Listener>>()

/** Tells all listeners. One that fails doesn't keep it from the others. */
export function emit<N extends Name>(name: N, ...[payload]: Payload<N>) {
  const now = Array.from(listeners.get(name) ?? []) // who joins meanwhile hears the next one
  for (const listener of now) {
    try {
      listener(payload)
    } catch (error) {
      reportError(error)
    }
  }
}

/** Gives the way to stop listening. In a component use `useScope().on`, which stops by itself. */
export function on<N extends Name>(name: N, listener: (payload: BusEvents[N]) => void) {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener as Listener))
  return () => void all.delete(listener as Listener)
}
