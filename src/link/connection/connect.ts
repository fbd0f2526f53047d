import { host } from '@/host/environment'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import type { ControllerInfo } from '@/shared/robot/machine'
import { pause } from '@/shared/waiting/pause'
import { ConnectResult } from '@/shared/wire/access'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { htmlSource, isWebViewEnv, proFileNoSave } from '@/store/getters'
import { has } from '@/store/has'
import { isHostLinked } from '@/store/web-config'
import { t } from '@/texts'
import { getInfoTimerStop, updateInfoTimerStop } from './discovery'
import { armBeingStopped, isStopping } from '../motion/until-confirmed'
import { releaseStop, repeatStop } from '../power/soft-stop'
import { untilHeard } from '../sdk/until-heard'
import { enterArm, followProgram } from './access'
import { backend, isPlaceAwaited, relyOnBackend } from './backend'
import { putArmBack } from './before-leaving'
import { bringStops, goOnStopping } from './bring-stops'
import {
  beginConnection,
  beginArmSwitch,
  inBackground,
  unlessAborted,
  type Connection,
} from './connection'
import { controller, relyOnController, selectArm, untilBackendSeesController } from './controller'
import { readCustomization } from './customization'
import { closeLinks, runOrDisconnect } from './disconnect'
import { forgetConnection } from './forget-connection'
import { unreachableError } from './leaving'
import { followHost } from './host-links'
import { showLiveValues } from './live-values'
import { displayPreferences, readAll } from './loads'
import { reopen, watchOver } from './supervisor'
import { mayDropUnsaved } from './unsaved'

/**
 * Connects to a control box and stays connected until `bothDisConnect`; set `ipConnect/cacheConnect` first. False
 * when it could not. The local storage keeps the address under `storageKey`.
 */
export async function bothConnect(info: ControllerInfo, storageKey?: string) {
  getInfoTimerStop()
  updateInfoTimerStop()
  const puttingBack = !isHostLinked() && putArmBack() // a host's link already leads to the new box
  if (puttingBack) await puttingBack
  const isClosed = isHostLinked() ? forgetConnection() : closeLinks()
  const arm = armBeingStopped(info.ip) ?? info.lastRobotIndex
  const connection = beginConnection(info, Math.max(0, arm || 0))
  dispatch('ipConnect/selectRobotArmIndex', connection.arm)
  dispatch('ipConnect/connectMaskType', 'connecting')

  return runOrDisconnect(connection, async () => {
    await unlessAborted(connection, Promise.resolve(isClosed))
    goOnStopping(connection)
    const isEditionKnown = readCustomization(connection)
    if (!(await unlessAborted(connection, backend.open(connection)))) {
      if (!isWebViewEnv.value && !isPlaceAwaited()) throw unreachableError(connection)
      showRetries()
      await reopen(backend, backend.connecting, connection)
    }
    if (!(await unlessAborted(connection, isEditionKnown)))
      await unlessAborted(connection, readCustomization(connection)) // it may have been starting
    await relyOnBackend(connection, storageKey)
    showBackend(connection)
    if (!(await unlessAborted(connection, controller.open(connection)))) {
      if (isWebViewEnv.value && !isHostLinked())
        throw unreachableError(connection, {
          title: t('Prompt'),
          next: () => void JsBridgeMethods.reloadVistrel(),
        })
      void host()?.closeSplash()
      await reopenController(connection)
    }
    await enter(connection)
  })
}

/** The host covers the page while it connects: the operator must see that it takes longer, and can choose again. */
function showRetries() {
  void host()?.closeSplash()
  if (isHostLinked()) void JsBridgeMethods.jumpSearchDeviceActivity()
}

/** Lets the screens that need no arm work. */
function showBackend(connection: Connection) {
  inBackground(uncover(connection))
  dispatch('ipConnect/ctrlListRefreshBtnLoading', false)
  dispatch('ipConnect/controlBoxListDialogShow', false)
  readAll(connection, displayPreferences)
  if (!isHostLinked()) void runOrDisconnect(connection, () => watchOver(backend, connection))
}

/** The home screen may be built under the mask. */
async function uncover({ signal }: Connection) {
  if (sessionStorage.getItem('InitdashboardLoading')) await pause(1500, signal)
  sessionStorage.removeItem('InitdashboardLoading')
  if (state.ipConnect.connectMaskType === 'connecting') dispatch('ipConnect/connectMaskType', '')
}

/** A host of one kind wants to see the program first. */
async function uncoverHost() {
  if (htmlSource.value === 'steering') {
    emit('openScreen', 'Program')
    await pause(200)
  }
  await host()?.closeSplash()
}

async function reopenController(connection: Connection) {
  controller.down() // after a failed change of arms the page would still show the one before
  await reopen(controller, controller.connecting, connection)
  await untilBackendSeesController(connection)
}

const startChecks = [
  { name: 'getDiskAvailSpace', gate: 'diskSpace' },
  { name: 'getUSBdriveList', gate: 'usbDrives' },
  { name: 'getPrevFirmwareUpdateStatus', gate: 'previousFirmwareUpdate' },
] as const

/** The controller's link is open: lets the screens work with its arm. */
async function enter(connection: Connection) {
  const isStopOld = state.data.isStopPressed
  showLiveValues(connection)
  await relyOnController(connection)
  keepController(connection) // the backend may take its time over the arm, and a STOP can't wait for that
  await accessArm(connection)
  if (isStopOld) releaseStop()
  followProgram(connection)
  inBackground(uncoverHost())
}

function keepController(connection: Connection) {
  const work = (task: () => Promise<void>) => runOrDisconnect(connection, task)
  if (isHostLinked()) followHost(connection, work, () => enterArm(connection, true))
  else void work(() => watchOver(controller, connection))
}

/** What the checks have to say is told once a connection: nobody wants to close it again after each short loss. */
async function accessArm(connection: Connection) {
  await enterArm(connection)
  for (const { name, gate } of startChecks) if (has[gate]) emit('callBootstrapFun', { name })
}

/** Changes to another arm of the same control box. False when that failed. */
export async function connectRobotArmRes(arm: number) {
  if (isStopping()) await untilHeard() // it would reach the other arm
  const { installationDataIsChange, installationSafetyIsChange } = state.data
  const isUnsaved = installationDataIsChange || installationSafetyIsChange || proFileNoSave.value
  if (isUnsaved && !(await mayDropUnsaved())) return
  const puttingBack = putArmBack()
  if (puttingBack && !(await puttingBack)) return false
  dispatch('data/installationDataIsChange', false)
  dispatch('data/installationSafetyIsChange', false)
  dispatch('data/isTempProgram', false)
  dispatch('data/unconfirmedWork', null)

  const connection = beginArmSwitch(arm)
  repeatStop(connection) // before another arm is chosen
  inBackground(bringStops(connection))
  if (!isUnsaved) connection.backendLink &&= ConnectResult.HELD
  dispatch('ipConnect/selectRobotArmIndex', arm)
  if (!isHostLinked()) void runOrDisconnect(connection, () => watchOver(backend, connection))
  return runOrDisconnect(connection, async () => {
    const isSelected = await selectArm(connection).then(
      () => true,
      (error) => writeLog(`code: 9116; ${error}`, { level: 'ERROR', module: 'CONNECT' }),
    )
    if (!isSelected) await reopenController(connection)
    await enter(connection)
  })
}
