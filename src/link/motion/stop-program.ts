import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { RuntimeSleepState, type RuntimeState } from '@/shared/robot/constants'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import type { BoxTarget } from '../connection/connection'
import { getRobotProxy } from '../sdk/sdk'
import { endForSure } from './until-confirmed'

const machine = () => getRobotProxy().getRuntimeMachine()

/** Ends the running program. False: it may still run, and the operator was told. Only who moves the arm next waits. */
export async function stopProgram(reason: string, { mayHaveBegun = false } = {}) {
  if (state.data.runStatusNow === 'Stopped' && !mayHaveBegun) return true
  const stopping = endProgram()
  writeLog(`Program termination evaluated via "StopProgram()" function. Reason: ${reason}`)
  return stopping
}

export const endProgram = (connection?: BoxTarget) =>
  isObeyed(
    () => machine().abort(),
    RuntimeSleepState,
    t('The program could not be stopped. It may still be running.'),
    { connection, name: 'program' },
  )

export const pauseProgram = (connection?: BoxTarget) =>
  isObeyed(
    () => machine().pause(),
    [...RuntimeSleepState, 'Pausing', 'Paused'],
    t('The program could not be paused. It may still be running.'),
    { connection, name: 'pause' },
  )

/**
 * A refusal is no failure while the program is in one of the `wanted` states anyway. An order that is late is told of
 * as a late STOP is, and sent until it has arrived.
 */
const isObeyed = (
  order: () => Promise<Code>,
  wanted: readonly RuntimeState[],
  warning: string,
  stop: Parameters<typeof endForSure>[2],
) =>
  endForSure(
    async () => !(await order()) || wanted.includes(state.data.runStatusNow),
    () => {
      writeLog('The program goes on: the controller refuses', { level: 'ERROR', module: 'SDK' })
      toast(warning, 'error', 10_000)
    },
    stop,
  )
