import { writeLog } from '../host/log'
import { state } from '../store'
import { getRobotProxy } from './sdk'

/** Ends the running program; nothing waits for it. */
export function stopProgram(reason: string) {
  if (state.data.runStatusNow === 'Stopped') return
  void getRobotProxy().getRuntimeMachine().abort()
  writeLog(`Program termination evaluated via "StopProgram()" function. Reason: ${reason}`)
}
