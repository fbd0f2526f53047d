import { incoming } from '@/host/bridge'
import { ended, inTime, type Told } from '@/shared/waiting/pause'
import { isHostLinked } from '@/store/web-config'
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

let isStreaming = true
/** Whether live values come. None do while a host hides the page, nor right after that. */
export const noteStreaming = (isSo: boolean) => void (isStreaming = isSo)
/** Not every host tells that it hides the page. */
const isStreamed = () => isStreaming && !globalThis.document?.hidden

/** An answer takes a round trip, which live values don't wait for. */
const longestSilence = () => (isStreamed() ? WAITS.silence : WAITS.answer)

/**
 * Whether the controller is heard within `ms`, be it only a topic. It is asked something, since nothing is streamed
 * while the page is hidden. A network that falls silent closes no link.
 */
export async function willBeHeard(ms = longestSilence()) {
  const { signal } = next
  const isAnswered = sdkCarrier()
    .ping(ms)
    .then(
      () => (noteHeard(), true),
      () => false,
    )
  return !!(await inTime(ms, Promise.race([ended(signal), isAnswered])))
}

/** For who waits in steps, and tells how long each was: false once the controller has been silent for too long. */
export function hearing() {
  let [before, silence] = [heardAt(), 0]
  return (step: number) => {
    silence = heardAt() === before ? silence + step : 0
    before = heardAt()
    const mustAsk = !isStreamed() || isHostLinked() // a host that holds the links doesn't tell
    if (mustAsk && silence === step) void willBeHeard()
    return silence < longestSilence()
  }
}

/** An answer of the controller. It may take its time while the controller is heard; a silence of a second ends the wait. */
export const whileHeard = <Answer extends Told>(
  answer: Promise<Answer>,
  longest: number = WAITS.order,
) => inTime(longest, answer, hearing())
