import { inTime } from '@/shared/waiting/pause'
import { isHostLinked } from '@/store/web-config'
import { sdkCarrier } from '../carriers'

const JUST_NOW = 300 // ms: live values come every 100
const PATIENCE = 1000 // ms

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

export const isJustHeard = (within = JUST_NOW) =>
  !sdkCarrier().isClosed() && performance.now() - lastWord < within

/** Whether the controller is heard within a second. A network that falls silent closes no link. */
export async function willBeHeard() {
  const { signal } = next
  // While the page is hidden nothing is streamed. What a host says of its link is no word of the controller.
  if (!isHostLinked())
    void sdkCarrier()
      .isAlive(PATIENCE)
      .then((isAlive) => isAlive && noteHeard())
  const word = new Promise<true>((hear) => signal.addEventListener('abort', () => hear(true)))
  return !!(await inTime(PATIENCE, word))
}
