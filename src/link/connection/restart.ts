import { writeLog } from '@/host/log'
import { formatDateTime } from '@/shared/formats/times'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { htmlSource } from '@/store/getters'
import { getRobotProxy } from '../sdk/sdk'
import { readControllerClock } from './clocks'
import { unlessAborted, type Connection } from './connection'

const TOLERANCE = 18_000 // ms

/** A clock that nobody can set: a clock put right is no restart. */
const steadyNow = () => performance.timeOrigin + performance.now()

async function readStart(connection: Connection) {
  const answer = getRobotProxy().getSystemInfo().getControlSystemTime()
  const runningTime = Math.trunc((await unlessAborted(connection, answer)) / 1e6)
  return { started: steadyNow() - runningTime, startedAt: Date.now() - runningTime }
}

/** Finds out whether the controller was started anew since the page last saw it. */
export async function noteRestart(connection: Connection) {
  const [{ ahead }, { started, startedAt }] = await Promise.all([
    readControllerClock(connection), // it may take its time
    readStart(connection),
  ])
  const before = state.data.controlStartupStamp
  if (before && started - before <= TOLERANCE) return

  dispatch('data/controlStartupStamp', started)
  const startTime = formatDateTime(startedAt - ahead)
  writeLog(`the controller has run since ${startTime}`, { module: 'CONNECT' })
  if (before) announceRestart(startTime)
}

/** A box that was started anew has read its installation from the file again. */
export function forgetInstallationEdits() {
  dispatch('data/installationDataIsChange', false)
  dispatch('data/installationSafetyIsChange', false)
}

function announceRestart(startTime: string) {
  forgetInstallationEdits()
  emit('callBootstrapFun', { name: 'clearEleMsgBox' })
  emit('closeAppMainAllDialog')
  emit('closeSidebarAllDialog')
  emit('callBootstrapFun', { name: 'ctrlRestartDialogOpen', startTime })
  if (htmlSource.value === 'webview') emit('openScreen', 'Dashboard')
}
