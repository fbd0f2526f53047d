import { watch } from 'vue'
import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import type { UnconfirmedStop } from '@/store/data/mode'
import { currentArm, type BoxTarget } from '../connection/connection'
import { whileHeard } from '../sdk/heard'
import { ifRefused } from '../sdk/refused'
import { WAITS } from '../waits'
import { warnOfLateStop } from './late-stop'

export type StopName = NonNullable<UnconfirmedStop['name']>
/** By which a page that is loaded anew begins it again. */
export type KnownStop = Pick<UnconfirmedStop, 'name' | 'move'>

interface Sender {
  send(connection: BoxTarget): void
  forget(): void
}
/** Those of a page that was loaded anew have none. */
const senders = new Map<UnconfirmedStop, Sender>()

/** By the clock, which goes on while the tablet sleeps. It may have been put back since. */
const sinceTap = () => Math.abs(Date.now() - state.data.stoppedAt)

/** Later than that a stop would end what others run. */
export const mayStillStop = () => sinceTap() < WAITS.stop

/** Those that still go out. */
export const stopsUnderWay = () => (mayStillStop() ? state.data.unconfirmedStops : [])

/** While a stop is under way, nothing that it could end may begin. */
export const isStopping = (address = currentArm().address) =>
  stopsUnderWay().some((stop) => stop.address === address)

/** Who comes back to a control box that is being stopped comes back to this arm of it. */
export const armBeingStopped = (address: string) =>
  stopsUnderWay().find((stop) => stop.address === address)?.arm

const note = (stop: UnconfirmedStop) =>
  dispatch('data/unconfirmedStops', [...state.data.unconfirmedStops, stop])

function remove(stop: UnconfirmedStop) {
  senders.delete(stop)
  const others = state.data.unconfirmedStops.filter((other) => other !== stop)
  dispatch('data/unconfirmedStops', others)
}

/** Nobody sends it any more, and the operator reads so: see `tellOfLostStops`. */
function giveUp(stop: UnconfirmedStop) {
  const { lostStops } = state.data
  if (!lostStops.includes(stop.address)) dispatch('data/lostStops', [...lostStops, stop.address])
  const sender = senders.get(stop)
  if (sender) sender.forget()
  else remove(stop)
}

watch(
  () => state.data.unconfirmedStops.length > 0,
  (isAny, _before, onCleanup) => {
    if (!isAny) return
    // The last one sent may still be answered.
    const isOver = () => sinceTap() > WAITS.stop + WAITS.answer
    const look = setInterval(() => isOver() && state.data.unconfirmedStops.forEach(giveUp), 500)
    onCleanup(() => clearInterval(look))
  },
  { flush: 'sync' },
)

/**
 * Stops are the first orders on a link that has come up. Another control box has nothing to do with those of this one.
 * Gives those that the page had sent before it was loaded anew: they must begin again.
 */
export function resendStops(connection: BoxTarget = currentArm()) {
  const begun: (UnconfirmedStop & { name: StopName })[] = []
  for (const stop of state.data.unconfirmedStops) {
    const sender = senders.get(stop)
    if (stop.address !== connection.address || !mayStillStop()) giveUp(stop)
    else if (sender) sender.send(connection)
    else if (stop.name) {
      remove(stop)
      begun.push({ ...stop, name: stop.name })
    } else giveUp(stop)
  }
  return begun
}

/**
 * Sends a stop until the controller confirms it, which `stop` tells, for a minute at most. Who leaves the control box
 * doesn't take it back: it goes out again with the next connection there. While it is late the operator is warned.
 * Rejects when it is given up: the minute is over, or the next connection leads to another control box. A `stop` that
 * insists by itself ends with its signal: by then it goes out anew, or is over.
 */
export function untilConfirmed(
  stop: (turn: AbortSignal) => Promise<boolean>,
  connection: BoxTarget,
  known: KnownStop = {},
) {
  const over = new AbortController()
  void warnOfLateStop(over.signal)
  dispatch('data/stoppedAt', Date.now())
  return new Promise<void>((resolve, reject) => {
    let link = new AbortController()
    const arm = state.ipConnect.selectRobotArmIndex
    const mine: UnconfirmedStop = { address: connection.address, arm, ...known }
    const sender: Sender = {
      send({ signal }) {
        link.abort()
        link = new AbortController()
        const ends = AbortSignal.any([signal, link.signal])
        const isElsewhere = () => !['', mine.address].includes(currentArm().address)
        const inTime = async () => mayStillStop() && !isElsewhere() && stop(ends)
        poll(inTime, WAITS.resendStop, Boolean, ends).then(
          () => end(resolve),
          () => {}, // the next link gets it
        )
      },
      forget: () => end(() => reject(new Handled('The stop was given up'))),
    }
    function end(tell: () => void) {
      over.abort()
      link.abort()
      remove(mine)
      tell()
    }
    senders.set(mine, sender)
    note(mine)
    const now = currentArm() // another arm of that control box may have been chosen since
    sender.send(now.address === connection.address ? now : connection)
  })
}

/**
 * Ends something for sure, and gives whether the other end obeys, which `end` tells; a refusal is told once. Who waits
 * for it hears "no" after a second of silence, and does nothing later: the order still goes out until it is answered.
 */
export async function endForSure(
  end: () => Promise<boolean>,
  tellRefusal?: () => void,
  { connection = currentArm(), name }: { connection?: BoxTarget; name?: StopName } = {},
) {
  let isDone = false
  async function isAnswered() {
    isDone = !!(await end().catch(ifRefused))
    // Until the link is up again, the page doesn't know what there is to end.
    return isDone || state.ipConnect.controlWsRes
  }
  const arrival = untilConfirmed(isAnswered, connection, { name }).then(() => {
    if (!isDone) tellRefusal?.()
    return isDone
  })
  return !!(await whileHeard(
    arrival.catch(() => false),
    WAITS.call,
  ))
}
