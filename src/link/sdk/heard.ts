import { incoming } from '@/host/bridge'
import { ended, inTime, type Told } from '@/shared/waiting/pause'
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

/** An answer of the controller. It may take its time while the controller is heard; a silence of a second ends the wait. */
export function whileHeard<Answer extends Told>(
  answer: Promise<Answer>,
  longest: number = WAITS.order,
) {
  let [before, silence] = [heardAt(), 0]
  return inTime(longest, answer, (step) => {
    silence = heardAt() === before ? silence + step : 0
    before = heardAt()
    return silence < WAITS.silence
  })
}
