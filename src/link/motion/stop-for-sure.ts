import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import type { BoxTarget } from '../connection/connection'
import { stopNow, type MoveOrder } from './move-orders'

const ATTEMPTS = 11
const RETRY_AFTER = 100 // ms

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

/** Stops a move that nobody holds, and insists. False: the arm may still be moving. */
export async function stopForSure(order: MoveOrder, { signal }: BoxTarget) {
  for (let attempt = 0; attempt < ATTEMPTS && !signal.aborted; attempt++) {
    const failure = await stopNow(order).catch(String)
    if (!failure) return true
    log(`rpc_stopJoint failed, No.${attempt} retry. error: ${failure}`)
    await pause(RETRY_AFTER)
  }
  log('stop robot arm failed, retry num already is max.')
  if (!state.ipConnect.controlWsRes && !signal.aborted) stopWhenLinked(order, signal)
  return false
}

/** A slow move outlasts a short gap in the link. */
function stopWhenLinked(order: MoveOrder, signal: AbortSignal) {
  const giveUp = watch(
    () => state.ipConnect.controlWsRes,
    () => void stopNow(order),
    { once: true },
  )
  signal.addEventListener('abort', giveUp, { once: true })
}
