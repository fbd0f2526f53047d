import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import { state } from '@/store'
import { currentConnection, type BoxTarget } from '../connection/connection'
import { whileHeard } from '../sdk/heard'
import { ifRefused } from '../sdk/refused'
import { WAITS } from '../waits'
import { warnOfLateStop } from './late-stop'

const RESEND_AFTER = 250 // ms

interface Stop {
  /** Of the control box for which it was given. */
  address: string
  send(connection: BoxTarget): void
  forget(): void
}
const unconfirmed = new Set<Stop>()

/** While a stop is under way, nothing that it could end may begin. */
export const isStopping = (address = currentConnection().address) =>
  [...unconfirmed].some((stop) => stop.address === address)

/** Stops are the first orders on a link that has come up. Another control box has nothing to do with those of this one. */
export function resendStops(connection: BoxTarget = currentConnection()) {
  for (const stop of unconfirmed)
    if (stop.address === connection.address) stop.send(connection)
    else stop.forget()
}

/**
 * Sends a stop until the controller confirms it, which `stop` tells. Who leaves the control box doesn't take it back: it
 * goes out again with the next connection there. Rejects when that leads to another one. While it is late the operator is
 * warned.
 */
export function untilConfirmed(
  stop: () => Promise<boolean>,
  connection: BoxTarget,
  warning?: string,
) {
  const over = new AbortController()
  void warnOfLateStop(over.signal, warning)
  return new Promise<void>((resolve, reject) => {
    let link = new AbortController()
    const mine: Stop = {
      address: connection.address,
      send({ signal }) {
        link.abort()
        link = new AbortController()
        const ends = AbortSignal.any([signal, link.signal])
        poll(stop, RESEND_AFTER, Boolean, ends).then(
          () => end(resolve),
          () => {}, // the next link gets it
        )
      },
      forget: () => end(() => reject(new Handled('Another control box was chosen'))),
    }
    function end(tell: () => void) {
      over.abort()
      link.abort()
      unconfirmed.delete(mine)
      tell()
    }
    unconfirmed.add(mine)
    const now = currentConnection() // another arm of that control box may have been chosen since
    mine.send(now.address === connection.address ? now : connection)
  })
}

/**
 * Ends something for sure, and gives whether the other end obeys, which `end` tells; a refusal is told once. Who waits
 * for it hears "no" after a second of silence, and does nothing later: the order still goes out until it is answered.
 */
export async function endForSure(
  end: () => Promise<boolean>,
  tellRefusal?: () => void,
  connection: BoxTarget = currentConnection(),
) {
  let isDone = false
  async function isAnswered() {
    isDone = !!(await end().catch(ifRefused))
    // Until the link is up again, the page doesn't know what there is to end.
    return isDone || state.ipConnect.controlWsRes
  }
  const arrival = untilConfirmed(isAnswered, connection).then(() => {
    if (!isDone) tellRefusal?.()
    return isDone
  })
  return !!(await whileHeard(
    arrival.catch(() => false),
    WAITS.call,
  ))
}
