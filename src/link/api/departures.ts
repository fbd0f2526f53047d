import { pause } from '@/shared/waiting/pause'
import { WAITS } from '../waits'

/** The requests that left between two losses of a link. */
export interface Departures {
  /** Ends those that wait for an answer on a dead connection, which nothing closes. */
  readonly life: AbortController
  /** A link was lost since, and nobody knows yet whether their connections have outlived that. */
  areInDoubt: boolean
}

const begin = (): Departures => ({ life: new AbortController(), areInDoubt: false })
let now = begin()
let before: Departures[] = []

/** Those that a request belongs to which leaves now. */
export const departuresNow = () => now

/**
 * An upload may go on sending after a gap. Its signal ends one from which nothing more leaves once all others have ended
 * that left with it.
 */
export function whileSending(hear: (percent: number) => void) {
  const { life } = now
  const stuck = new AbortController()
  let signs = 0
  life.signal.addEventListener('abort', async () => {
    const before = signs
    await pause(WAITS.call)
    if (signs === before) stuck.abort(life.signal.reason)
  })
  return { signal: stuck.signal, onUploadProgress: (percent: number) => (signs++, hear(percent)) }
}

/** A link is lost. */
export function doubtDepartures() {
  before = [...before, now]
  for (const departures of before) departures.areInDoubt = true
  now = begin()
}

/** Those that left before the last loss. */
export const departuresBefore = () => before

export const areDeparturesInDoubt = () => before.some(({ areInDoubt }) => areInDoubt)

/** Their connections work. */
export function trustDepartures() {
  for (const departures of before) departures.areInDoubt = false
}

/** They get no answer any more. */
export function endDepartures(lost = before) {
  for (const { life } of lost) life.abort(new Error('Its connection was lost'))
  before = before.filter((departures) => !lost.includes(departures))
}
