import { incoming } from '@/host/bridge'
import { ended, inTime, pause } from '@/shared/waiting/pause'
import { sdkCarrier } from '../carriers'
import { WAITS } from '../waits'

let lastWord = -Infinity
/** When the controller was last heard, as `performance.now()` tells it. */
export const heardAt = () => lastWord
let next = new AbortController()

/** Something has come from the controller. */
export function noteHeard() {
  lastWord = performance.now()
  next.abort()
  next = new AbortController()
}
incoming.reply = noteHeard

export const isJustHeard = (within: number = WAITS.heard) =>
  !sdkCarrier().isClosed() && performance.now() - lastWord < within

/**
 * Whether the controller is heard within `ms`, be it only a topic. It is asked something, since nothing is streamed
 * while the page is hidden. A network that falls silent closes no link.
 */
export async function willBeHeard(ms: number = WAITS.silence) {
  const { signal } = next
  const isAnswered = sdkCarrier()
    .ping(ms)
    .then(
      () => (noteHeard(), true),
      () => false,
    )
  return !!(await inTime(ms, Promise.race([ended(signal), isAnswered])))
}

const STEP = 100 // ms

/**
 * An answer of the controller. It may take its time while the controller is heard; a silence of a second ends the wait.
 * In short steps: what came while the page itself was busy is heard before the time is up.
 */
export async function whileHeard<Answer>(answer: Promise<Answer>, longest: number = WAITS.order) {
  for (let waited = 0, silence = 0; waited < longest && silence < WAITS.silence; waited += STEP) {
    const before = heardAt()
    const outcome = await Promise.race([answer, pause(STEP)])
    if (outcome !== undefined) return outcome
    silence = heardAt() === before ? silence + STEP : 0
  }
  return undefined
}
