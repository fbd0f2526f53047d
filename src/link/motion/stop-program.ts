import { writeLog } from '@/host/log'
import { state } from '@/store'
import { getRobotProxy } from '../sdk/sdk'

/** Ends the running program. Only who moves the arm next has to wait for it. */
export function stopProgram(reason: string) {
  if (state.data.runStatusNow === 'Stopped') return
  const isOver = getRobotProxy().getRuntimeMachine().abort()
  writeLog(`Program termination evaluated via "StopProgram()" function. Reason: ${reason}`)
  return isOver
}
