import { poll } from '@/shared/waiting/pause'
import type { BoxTarget } from '../connection/connection'

const RESEND_AFTER = 250 // ms

const unconfirmed = new Set<() => void>()

/** While a stop is under way, nothing that it could end may begin. */
export const isStopping = () => unconfirmed.size > 0

/** Stops are the first orders on a link that has come up. */
export const resendStops = () => unconfirmed.forEach((send) => send())

/** Sends a stop until the controller confirms it, which `stop` tells. Rejects when its control box is left. */
export function untilConfirmed(
  stop: () => Promise<boolean>,
  { signal }: Pick<BoxTarget, 'signal'>,
) {
  return new Promise<void>((resolve, reject) => {
    let link = new AbortController()

    function send() {
      link.abort()
      link = new AbortController()
      const ends = AbortSignal.any([signal, link.signal])
      poll(stop, RESEND_AFTER, Boolean, ends).then(
        () => end(resolve),
        () => signal.aborted && end(() => reject(signal.reason)),
      )
    }
    function end(tell: () => void) {
      unconfirmed.delete(send)
      tell()
    }

    unconfirmed.add(send)
    send()
  })
}
