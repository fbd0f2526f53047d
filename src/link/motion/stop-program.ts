import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import type { RuntimeState } from '@/shared/robot/constants'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { getRobotProxy } from '../sdk/sdk'

const machine = () => getRobotProxy().getRuntimeMachine()
const ENDING: RuntimeState[] = ['Stopped', 'Stopping', 'Aborting']

/** Ends the running program. False: it may still run, and the operator was told. Only who moves the arm next waits. */
export async function stopProgram(reason: string, { mayHaveBegun = false } = {}) {
  if (state.data.runStatusNow === 'Stopped' && !mayHaveBegun) return true
  const order = machine().abort()
  writeLog(`Program termination evaluated via "StopProgram()" function. Reason: ${reason}`)
  return isObeyed(order, ENDING, t('The program could not be stopped. It may still be running.'))
}

export const pauseProgram = () =>
  isObeyed(
    machine().pause(),
    [...ENDING, 'Pausing', 'Paused'],
    t('The program could not be paused. It may still be running.'),
  )

/** A refusal is no failure while the program is in one of the `wanted` states anyway. */
async function isObeyed(order: Promise<Code>, wanted: RuntimeState[], warning: string) {
  const failure = await order.then(
    (code) => code && !wanted.includes(state.data.runStatusNow) && `code ${code}`,
    String,
  )
  if (!failure) return true
  writeLog(`The program goes on: ${failure}`, { level: 'ERROR', module: 'SDK' })
  toast(warning, 'error', 10_000)
  return false
}
