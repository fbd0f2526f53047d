import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { pause } from '@/shared/waiting/pause'
import { MoveStatusEnum, type MoveHeart } from '@/shared/wire/socket'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { currentArm, type BoxTarget } from '../connection/connection'
import { getRobotProxy } from '../sdk/sdk'
import { backendWs } from '../socket/backend-socket'
import { kindOf, type MoveOrder } from './move-orders'
import { stopBothWays, stopKind } from './stop-by-kind'
import { mayStillStop, untilConfirmed } from './until-confirmed'

const ATTEMPTS = 11
const RETRY_AFTER = 100 // ms

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

/** Ends what `startMoving` has begun. It throws while the backend can't be told: then the arm brakes by itself. */
export function stopMoving(order: MoveOrder) {
  if (has.moveOrders) backendWs.sendMoveMonitor(MoveStatusEnum.STOP, kindOf(order))
  else void stopForSure(order, currentArm())
}

/** Ends what `moveNow` has begun. */
export const stopNow = (order: MoveOrder) => stopKind(getRobotProxy(), kindOf(order))

/**
 * Stops a move that nobody keeps alive, and insists. False: the arm may still be moving, which the operator was told.
 * Until the controller has answered, the stop is sent again with each link that comes back, for a minute at most.
 */
export const stopForSure = (order: MoveOrder, connection: BoxTarget) =>
  stopMoveForSure(kindOf(order), connection)

/** The same for a page that was loaded anew, and knows only the kind of the move. */
export function stopMoveForSure(move: MoveHeart['moveType'], connection: BoxTarget) {
  return new Promise<boolean>((tell) => {
    async function stop(turn: AbortSignal) {
      const isStopped = await insist(move, turn)
      tell(isStopped)
      const isRefused = !isStopped && mayStillStop() && state.ipConnect.controlWsRes
      if (isRefused) tellRefusal()
      return isStopped || isRefused
    }
    untilConfirmed(stop, connection, { name: 'move', move }).catch(() => tell(false))
  })
}

/** An arm whose brakes are closed moves nothing. */
function tellRefusal() {
  if (state.data.robotStatusNow !== 'Running') return
  toast(
    t('The robot may still be moving. Press the emergency stop button at the robot!'),
    'error',
    10_000,
  )
}

/** Rejects when the turn is over: one more stop would end what has begun since. */
async function insist(move: MoveHeart['moveType'], turn: AbortSignal) {
  for (let attempt = 0; attempt < ATTEMPTS && mayStillStop(); attempt++) {
    if (attempt) await pause(RETRY_AFTER, turn)
    const failure = await stopBothWays(getRobotProxy(), move).catch(String)
    if (!failure) return true
    log(`rpc_stopJoint failed, No.${attempt} retry. error: ${failure}`)
  }
  turn.throwIfAborted()
  log('stop robot arm failed, retry num already is max.')
  return false
}
