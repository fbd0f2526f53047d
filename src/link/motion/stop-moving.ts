import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { MoveStatusEnum, MoveTypeEnum } from '@/shared/wire/socket'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { currentConnection, type BoxTarget } from '../connection/connection'
import { getRobotProxy } from '../sdk/sdk'
import { backendWs } from '../socket/backend-socket'
import { isPaused, kindOf, type MoveOrder } from './move-orders'

const ATTEMPTS = 11
const RETRY_AFTER = 100 // ms

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

/** Ends what `startMoving` has begun. It throws while the backend can't be told: then the arm brakes by itself. */
export function stopMoving(order: MoveOrder) {
  if (has.moveOrders) backendWs.sendMoveMonitor(MoveStatusEnum.STOP, kindOf(order))
  else void stopHeld(order, currentConnection())
}

/** For a held move that only the controller can end. Nobody waits for its stop, so the operator hears of a failure here. */
export async function stopHeld(order: MoveOrder, target: BoxTarget) {
  if ((await stopForSure(order, target)) || target.signal.aborted) return
  toast(t('The robot may still be moving. Use the emergency stop button!'), 'error', 10_000)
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

/** Stops a move that nobody holds, and insists. False: the arm may still be moving. */
export async function stopForSure(order: MoveOrder, target: BoxTarget) {
  const { signal } = target
  for (let attempt = 0; attempt < ATTEMPTS && !signal.aborted; attempt++) {
    const failure = await stopNow(order).catch(String)
    if (!failure) return true
    log(`rpc_stopJoint failed, No.${attempt} retry. error: ${failure}`)
    await pause(RETRY_AFTER)
  }
  log('stop robot arm failed, retry num already is max.')
  if (!state.ipConnect.controlWsRes && !signal.aborted) stopWhenLinked(order, target)
  return false
}

/** A slow move outlasts a short gap in the link. */
function stopWhenLinked(order: MoveOrder, target: BoxTarget) {
  const giveUp = watch(
    () => state.ipConnect.controlWsRes,
    () => void stopForSure(order, target),
    { once: true },
  )
  target.signal.addEventListener('abort', giveUp, { once: true })
}
