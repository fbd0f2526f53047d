import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { isHandled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { t } from '@/texts'
import { currentArm } from '../connection/connection'
import { getRobotProxy } from '../sdk/sdk'
import { WAITS } from '../waits'

const machine = () => getRobotProxy().getRuntimeMachine()

/** The orders that let a program run give false when it doesn't, and the operator was told. */
export const startScript = (script: string) => mustRun(getRobotProxy().sendScriptStrByWs(script))
export const resumeProgram = () => mustRun(machine().resume())
export const stepProgram = () => mustRun(machine().step())

async function mustRun(order: Promise<Code>) {
  const { signal } = currentArm()
  let isTold = false
  const failure = await order.then(
    (code) => code && `code ${code}`,
    (error) => {
      isTold = isHandled(error)
      return String(error)
    },
  )
  if (!failure || isTold) return !failure
  await pause(WAITS.answer, signal) // it may run all the same, and only the answer be lost
  if (isProgramRunning.value && state.data.runStatusNow !== 'Paused') return true
  writeLog(`The program does not run: ${failure}`, { level: 'ERROR', module: 'SDK' })
  toast(t('The controller did not let the program run. Please try again.'), 'error', 5000)
  return false
}
