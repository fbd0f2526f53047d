import { host } from '../../host/environment'
import { writeLog } from '../../host/log'
import { JsBridgeMethods } from '../../host/methods'
import { tell } from '../../kit/ask'
import type { ControllerInfo } from '../../shared/machine'
import { pause } from '../../shared/pause'
import { ConnectResult } from '../../shared/wire/access'
import { dispatch, resetAfterDisconnect, state } from '../../store'
import { emit, on } from '../../store/bus'
import { backendSupportProgramTree, isWebViewEnv, proFileNoSave } from '../../store/getters'
import { has } from '../../store/has'
import { webConfig } from '../../store/web-config'
import { t } from '../../texts'
import { backendWs } from '../backend-socket'
import { getInfoTimerStop, updateInfoTimerStop } from '../discovery'
import { disconnectSdk } from '../sdk'
import { enterArm } from './access'
import { backend, relyOnBackend } from './backend'
import { begin, beginSwitch, beside, during, end, type Connection } from './connection'
import {
  controller,
  NEED_CONTROLLER,
  relyOnController,
  selectArm,
  untilBackendSeesController,
} from './controller'
import { readCustomization } from './customization'
import { backToChoice, Farewell, unreachable } from './farewell'
import { followHost } from './host-links'
import { showLiveValues } from './live-values'
import { displayPreferences, readAll } from './loads'
import { checkConnect, reopen, watchOver } from './supervisor'
import { mayDropUnsaved } from './unsaved'

let current: Connection | undefined
let closing: Promise<unknown> | undefined

/** A host may hold the links itself: then there is nothing of ours to open, to close or to watch. */
const isHostLinked = () => webConfig().sdkType === 'nativeSdk'

/**
 * Connects to a control box and stays connected until `bothDisConnect`; set `ipConnect/cacheConnect` first. False
 * when it could not. The local storage keeps the address under `storageKey`.
 */
export async function bothConnect(info: ControllerInfo, storageKey?: string) {
  getInfoTimerStop()
  updateInfoTimerStop()
  const isClosed = isHostLinked() ? undefined : bothDisConnect(false)
  const connection = (current = begin(info, Math.max(0, info.lastRobotIndex || 0)))
  dispatch('ipConnect/selectRobotArmIndex', connection.arm)
  dispatch('ipConnect/connectMaskType', 'connecting')

  return work(connection, async () => {
    await during(connection, Promise.resolve(isClosed))
    await readCustomization(connection)
    if (!(await during(connection, backend.open(connection)))) {
      if (!isWebViewEnv.value) throw unreachable(connection)
      await reopen(backend, backend.connecting, connection)
    }
    await relyOnBackend(connection, storageKey)
    showBackend(connection)
    if (!(await during(connection, controller.open(connection)))) {
      if (isWebViewEnv.value && !isHostLinked())
        throw unreachable(connection, { next: () => void JsBridgeMethods.reloadVistrel() })
      await reopenController(connection)
    }
    await enter(connection)
  })
}

/** Lets the screens that need no arm work. */
function showBackend(connection: Connection) {
  beside(uncover(connection))
  dispatch('ipConnect/ctrlListRefreshBtnLoading', false)
  dispatch('ipConnect/controlBoxListDialogShow', false)
  dispatch('data/disabledMenu', NEED_CONTROLLER)
  readAll(connection, displayPreferences)
  emit('callDashboardFun', 'backendCallback')
  if (!isHostLinked()) void work(connection, () => watchOver(backend, connection))
}

/** The home screen may be built under the mask. */
async function uncover({ signal }: Connection) {
  if (sessionStorage.getItem('InitdashboardLoading')) await pause(1500, signal)
  sessionStorage.removeItem('InitdashboardLoading')
  if (state.ipConnect.connectMaskType === 'connecting') dispatch('ipConnect/connectMaskType', '')
}

async function reopenController(connection: Connection) {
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
  showLiveValues(connection)
  await relyOnController(connection)
  await enterArm(connection)
  dispatch('data/disabledMenu', [])
  for (const { name, gate } of startChecks) if (has[gate]) emit('callBootstrapFun', { name })
  if (isHostLinked()) followHost(connection, (task) => work(connection, task))
  else void work(connection, () => watchOver(controller, connection))
}

/** Changes to another arm of the same control box. False when that failed. */
export async function connectRobotArmRes(arm: number) {
  const { installationDataIsChange, installationSafetyIsChange } = state.data
  const isUnsaved = installationDataIsChange || installationSafetyIsChange || proFileNoSave.value
  if (!current || (isUnsaved && !(await mayDropUnsaved()))) return
  dispatch('data/installationDataIsChange', false)
  dispatch('data/installationSafetyIsChange', false)
  dispatch('data/isTempProgram', false)

  const connection = (current = beginSwitch(current, arm))
  if (!isUnsaved) connection.backendLink = ConnectResult.HELD
  dispatch('ipConnect/selectRobotArmIndex', arm)
  if (!isHostLinked()) void work(connection, () => watchOver(backend, connection))
  return work(connection, async () => {
    const isSelected = await selectArm(connection).then(
      () => true,
      (error) => log(`code: 9116; ${error}`),
    )
    if (!isSelected) await reopenController(connection)
    await enter(connection)
  })
}

/** Leaves the control box. `clearCache` false: another connection follows at once. */
export async function bothDisConnect(clearCache = true) {
  if (clearCache) dispatch('ipConnect/cacheConnect', false)
  end()
  closing ??= Promise.allSettled([disconnectSdk(), backendWs.close()]).finally(
    () => (closing = undefined),
  )
  forget()
  await closing
}

function forget() {
  // A tree stays in the backend; a document is the page's own, and so is what was not saved of it.
  if (backendSupportProgramTree.value) dispatch('data/isTempProgram', false)
  resetAfterDisconnect()
  emit('callDashboardUpdateData', { modelLoad: false })
  emit('callDashboardFun', 'clearPrevLoading')
  if (sessionStorage.getItem('pcReload')) sessionStorage.removeItem('pcReload')
  else dispatch('data/disabledMenu', NEED_CONTROLLER)
}

/** A part of a connection's work. It ends with the connection, and ends it when it can't go on. */
async function work(connection: Connection, task: () => Promise<unknown>) {
  try {
    await task()
    return true
  } catch (error) {
    if (connection.signal.aborted) return false
    log(String(error))
    void leave(error instanceof Farewell ? error : unreachable(connection))
    return false
  }
}

async function leave({ message, manner }: Farewell) {
  const { title = t('Error'), type = 'error', next = backToChoice } = manner
  await bothDisConnect()
  void host()?.closeSplash()
  if (message) await tell(message, { title, type, button: t('Confirm') })
  if (!state.ipConnect.cacheConnect) next()
}

function log(line: string) {
  writeLog(line, { level: 'ERROR', module: 'CONNECT' })
}

on('linkLost', checkConnect)
on('connectionTaken', ({ deviceName, appIp }) => {
  const by = `${deviceName}(${appIp})`
  const text = t(
    'Your connection has been taken over by %1 using an administrator code for control',
    by,
  )
  void leave(new Farewell(text, { title: t('Connection has been taken over'), type: 'info' }))
})
