import { writeLog } from '@/host/log'
import { getWifiInfo } from '@/host/wifi'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { WAITS } from '../waits'
import { unlessAborted, type Connection } from './connection'

/** How a link is opened again: while a connection is being made, or after the link was lost. */
export interface Retry {
  /** Stands at the head of the log lines. */
  code: number
  /** What the operator sees, and from which attempt on. */
  mask?: { type: '9102' | '9103' | '9113'; from: number }
  /** Where the attempts are counted for the operator. */
  count?: 'ipConnect/hbBkndRenum' | 'ipConnect/hbCtrlRenum'
  /** ms before an attempt, the first of which is 1. */
  wait(attempt: number): number
}

/** A connection has two links. */
export interface Link {
  /** Until then an attempt would be in vain. */
  canOpen(): boolean
  /** Something can't wait for this link: it is tried again without the usual waits. */
  isUrgent?(): boolean
  /** Before the other end lets us in again, it may have to notice that we have left. */
  hangUp?(): void
  open(connection: Connection): Promise<boolean>
  /** The link's socket has ended: nobody needs to ask the other end. */
  isClosed(): boolean
  /** For now the link's silence proves nothing. */
  isBusy?(): boolean
  /** When it last spoke, if it always does. */
  heardAt?(): number | undefined
  /** Whether the other end answers. */
  isAlive(connection: Connection): Promise<boolean>
  /** Whether the operator and the screens count on it. */
  isUp(): boolean
  /** Tells them that it is lost, or that it is open again. One that turns out to be of no use isn't up. */
  down(): void
  up(connection: Connection): Promise<void>
  connecting: Retry
  lost: Retry & Required<Pick<Retry, 'mask' | 'count'>>
}

const DELAYS = [
  { from: 50, delay: 30_000 },
  { from: 30, delay: 15_000 },
  { from: 10, delay: 5000 },
  { from: 5, delay: 1000 },
  { from: 1, delay: 0 },
]
export const reconnectDelaySchedule = (attempt: number) =>
  DELAYS.find(({ from }) => attempt >= from)!.delay

/** Shows the operator how often a link has been tried, and from the attempt `from` on that the page waits for it. */
export function showAttempt({ count, mask }: Retry, attempt: number, from = mask?.from ?? 0) {
  if (count) dispatch(count, attempt)
  const { connectMaskType } = state.ipConnect
  if (mask && attempt >= from) dispatch('ipConnect/connectMaskType', mask.type)
  else if (connectMaskType === mask?.type) dispatch('ipConnect/connectMaskType', '')
}

/** Tries until the link is open and `use` has found it to be of use. Only the end of the connection ends that. */
export async function reopen(
  link: Link,
  retry: Retry,
  connection: Connection,
  use: () => Promise<boolean> = async () => true,
) {
  const { code, wait } = retry

  try {
    for (let attempt = 1; ; attempt++) {
      while (!link.canOpen()) {
        attempt = 1
        showAttempt(retry, 0)
        await pause(100, connection.signal)
      }
      showAttempt(retry, attempt)
      link.hangUp?.()
      await rest(link, wait(attempt), connection)
      writeLog(`code: ${code}; ${connection.address}, attempt ${attempt}`, { module: 'HRTB' })
      if ((await unlessAborted(connection, link.open(connection))) && (await use())) return
    }
  } finally {
    showAttempt(retry, 0)
  }
}

const URGENT_WAIT = 200 // ms

/** Waits before an attempt, in short spans: the link may become urgent meanwhile. */
export async function rest(link: Link, ms: number, { signal }: Connection) {
  let left = ms
  do {
    await pause(Math.min(left, URGENT_WAIT), signal)
    left -= URGENT_WAIT
  } while (left > 0 && !link.isUrgent?.())
}

const LOOK_EVERY = 8000 // ms
const STEP = 500 // ms

/** Looks at an open link now and then, and opens it again when it is lost. */
export async function watchOver(link: Link, connection: Connection) {
  for (;;) {
    if (!isGone(link)) await nextLook(link, connection)
    while (await isLost(link, connection)) {
      link.down()
      void logWifi()
      await reopen(link, link.lost, connection, async () => {
        await link.up(connection)
        return link.isUp()
      })
    }
  }
}

/** Nobody needs to ask the other end: the socket has ended, or it was opened again in vain. */
const isGone = (link: Link) => link.isClosed() || !link.isUp()

async function isLost(link: Link, connection: Connection) {
  connection.signal.throwIfAborted()
  if (isGone(link)) return true
  if (link.isBusy?.()) return false
  return !(await unlessAborted(connection, link.isAlive(connection)))
}

/** Weak radio is the usual reason. */
async function logWifi() {
  if (state.data.networkModel !== 'wifi') return
  writeLog(JSON.stringify(await getWifiInfo()), { module: 'HRTB' })
}

let nap = new AbortController()
on('linkLost', checkConnect)

/** Looks at both links at once instead of at the next turn. */
export function checkConnect() {
  nap.abort()
  nap = new AbortController()
}

/** Silence counts only in steps that this page was awake for: what came while it was busy has yet to be heard. */
export async function nextLook(link: Link, { signal }: Connection) {
  const wake = AbortSignal.any([signal, nap.signal])
  let silence = 0
  for (
    let waited = 0;
    waited < LOOK_EVERY && silence < WAITS.doubt && !wake.aborted;
    waited += STEP
  ) {
    const before = link.heardAt?.()
    await pause(STEP, wake).catch(() => {})
    silence = before !== undefined && link.heardAt!() === before ? silence + STEP : 0
  }
  signal.throwIfAborted()
}
