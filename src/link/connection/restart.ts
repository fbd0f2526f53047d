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

/** Finds out whether the controller was started anew since the page last saw it. */
export async function noteRestart(connection: Connection) {
  const [{ ahead }, running] = await Promise.all([
    readControllerClock(connection),
    unlessAborted(connection, getRobotProxy().getSystemInfo().getControlSystemTime()),
  ])
  const runningTime = Math.trunc(running / 1e6)
  const started = steadyNow() - runningTime
  const before = state.data.controlStartupStamp
  if (before && started - before <= TOLERANCE) return

  dispatch('data/controlStartupStamp', started)
  const startTime = formatDateTime(Date.now() - ahead - runningTime)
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
