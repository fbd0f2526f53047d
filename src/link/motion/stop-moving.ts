import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { MoveStatusEnum, MoveTypeEnum, type MoveHeart } from '@/shared/wire/socket'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { currentConnection, type BoxTarget } from '../connection/connection'
import { getRobotProxy } from '../sdk/sdk'
import { backendWs } from '../socket/backend-socket'
import { warnOfLateStop } from './late-stop'
import { isPaused, kindOf, type MoveOrder } from './move-orders'
import { untilConfirmed } from './until-confirmed'

const ATTEMPTS = 11
const RETRY_AFTER = 100 // ms

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

/** Ends what `startMoving` has begun. It throws while the backend can't be told: then the arm brakes by itself. */
export function stopMoving(order: MoveOrder) {
  if (has.moveOrders) backendWs.sendMoveMonitor(MoveStatusEnum.STOP, kindOf(order))
  else void stopForSure(order, currentConnection())
}

/** Ends what `moveNow` has begun. */
export function stopNow(order: MoveOrder): Promise<Code> {
  const control = getRobotProxy().getMotionControl()
  const { jointMaxAcc = 20 } = state.data.robotDefaultUpdate
  const tool = state.data.robotDefault.Tool.a_tool_limit || 2
  if (kindOf(order) === MoveTypeEnum.MOVE_LINE)
    return isPaused() ? control.resumeStopLine(tool, tool) : control.stopLine(tool, tool)
  return isPaused() ? control.resumeStopJoint(jointMaxAcc) : control.stopJoint(jointMaxAcc)
}

/**
 * Stops a move that nobody keeps alive, and insists. False: the arm may still be moving. The operator is told so until
 * the controller has answered the stop, which is sent again with each link that comes back.
 */
export function stopForSure(order: MoveOrder, connection: BoxTarget) {
  const over = new AbortController()
  void warnOfLateStop(over.signal)

  return new Promise<boolean>((tell) => {
    let isFirst = true
    let isStopped = false
    async function stop() {
      isStopped = isFirst ? await insist(order, connection) : !(await stopBothWays(order))
      isFirst = false
      tell(isStopped)
      return isStopped || state.ipConnect.controlWsRes // it has refused
    }
    untilConfirmed(stop, connection)
      .then(
        () => isStopped || tellRefusal(),
        () => tell(false),
      )
      .finally(() => over.abort())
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

async function insist(order: MoveOrder, { address }: BoxTarget) {
  const isElsewhere = () => !['', address].includes(currentConnection().address)
  for (let attempt = 0; attempt < ATTEMPTS && !isElsewhere(); attempt++) {
    if (attempt) await pause(RETRY_AFTER)
    const failure = await stopBothWays(order).catch(String)
    if (!failure) return true
    log(`rpc_stopJoint failed, No.${attempt} retry. error: ${failure}`)
  }
  log('stop robot arm failed, retry num already is max.')
  return false
}

/** The controller's answer tells what came of it. */
export function stopBothWays(order: MoveOrder) {
  stopByBackend(kindOf(order))
  return stopNow(order)
}

/** A second way: the backend has a link of its own to the controller, but doesn't tell what came of the order. */
export function stopByBackend(kind: MoveHeart['moveType']) {
  try {
    backendWs.sendMoveMonitor(MoveStatusEnum.STOP, kind)
  } catch {
    // this link is cut as well
  }
}
