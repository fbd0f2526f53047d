import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { endOwner } from '@/kit/owner'
import {
  currentArm,
  inBackground,
  unlessAborted,
  type BoxTarget,
} from '@/link/connection/connection'
import { hasPassword } from '@/link/api/passwords'
import { getRobotProxy } from '@/link/sdk/sdk'
import { $service } from '@/link/api/service'
import { WAITS } from '@/link/waits'
import { isAtRest } from '@/program/may-edit'
import { writeDocument } from '@/program/open-document'
import { mayReplaceFile } from '@/program/own-file'
import { OperationalMode } from '@/shared/robot/constants'
import { preferencesApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'
import { currentMode, NOT_LINKED } from '../mode/modes'
import { modeRecorded } from '../mode/record'
import { leaveScreens, setLinkMode, setMode } from '../mode/switch-mode'
import { hasSpeedInAutomatic } from '../run/speed'

declare global {
  interface BusEvents {
    /** The password of the operating modes was set or removed. */
    updateOperationalPolicy: undefined
  }
}

const manage = () => getRobotProxy().getRobotManage()
// The status bar tells that the mode is unknown: a read that is repeated says nothing, and doesn't wait on a dead connection.
const SILENT = { silent: true, timeout: WAITS.call }
const askIfGuarded = () => hasPassword('SettingPwd_OpModePwd', undefined, SILENT)

/** Puts the arm into the mode in which it was left, and tells the page which one it is. */
async function settleMode(line: BoxTarget) {
  const { value: isHeldByInput } = state.data.ioOperationalMode
  const isGuarded = isHeldByInput ? undefined : await unlessAborted(line, askIfGuarded())
  if (isGuarded === false) await unlessAborted(line, manage().setOperationalMode('Disabled'))
  else if (isGuarded && has.operationModel) await restoreMode(line)
  await readMode(line, isGuarded)
}

/** What holds already isn't ordered again: called off for want of an answer, it would end. */
async function restoreMode(line: BoxTarget) {
  await unlessAborted(line, modeRecorded())
  const questions = Promise.all([
    $service(preferencesApi.getOperationModel, 'get', undefined, SILENT),
    manage().getOperationalMode(),
    manage().isLinkModeEnabled(),
  ])
  const [{ operationalMode, linkMode }, now, isLinked] = await unlessAborted(line, questions)
  if (!operationalMode && !linkMode) return // none was ever recorded
  const isManual = operationalMode === OperationalMode.Manual
  const mode = isManual && !linkMode ? 'Manual' : 'Automatic'
  if (mode !== now) await unlessAborted(line, manage().setOperationalMode(mode))
  if (!linkMode) return
  if (!isLinked) inBackground(setLinkMode(true))
  const stored = { operationalMode: OperationalMode.Automatic }
  if (isManual)
    await unlessAborted(line, $service(preferencesApi.setOperationModel, 'post', stored))
}

async function readMode(line: BoxTarget, isGuarded?: boolean) {
  const mode = await unlessAborted(line, manage().getOperationalMode())
  const isLinkMode = mode !== 'Manual' && (await unlessAborted(line, manage().isLinkModeEnabled()))
  const isLocalMode =
    mode === 'Disabled' && !(isGuarded ?? (await unlessAborted(line, askIfGuarded())))
  if (mode === 'Disabled' && !isLocalMode) await setMode(isLinkMode ? 'Automatic' : 'Manual')
  line.signal.throwIfAborted()
  dispatch('data/isLinkMode', isLinkMode)
  dispatch('data/isLocalMode', isLocalMode)
  dispatch('data/isAuto', mode === 'Automatic' || isLocalMode || isLinkMode)
  dispatch('data/finishOperaMode', true)
  writeLog(`Operating mode: ${currentMode(state.data, true).command}`, { module: 'SIDEBAR' })
}

async function readSpeedLock() {
  hasSpeedInAutomatic.value =
    !has.runScreenPreference || (await $service(preferencesApi.getRunScreen, 'get'))
}

/** An input has changed the mode, and what the page holds would be lost. */
async function saveOpenProgram() {
  if (isAtRest()) return
  const isInBox = () => state.data.otherProgram === '' // or it would write the positions that it has
  const write = async () =>
    (await mayReplaceFile()) && isInBox() && writeDocument().then(() => true)
  const isKept = () => write().catch(() => false)
  while (!(await isKept())) {
    if (isAtRest()) return
    const answer = await ask({
      type: 'error',
      title: t('Auto-save failed'),
      text: t('Failed to automatically save files when I/O triggered. Try to save again?'),
      buttons: { cancel: t('Cancel'), retry: t('Retry') },
      canClose: false,
    })
    if (answer !== 'retry') return
  }
  await tell(t('Successfully saved files that were unsaved during I/O triggers.'), {
    title: t('Auto-save successful'),
    type: 'success',
    button: t('Confirm'),
  })
}

let settling: AbortController | undefined

/** Tries until the mode is known, the connection has ended or there is a newer reason to ask. */
function settle() {
  settling?.abort()
  settling = new AbortController()
  const connection = currentArm()
  const signal = AbortSignal.any([connection.signal, settling.signal])
  const once = () =>
    settleMode({ ...connection, signal }).catch((error) => {
      if (!signal.aborted) dispatch('data/finishOperaMode', false)
      throw error
    })
  poll(once, WAITS.resendWork, () => true, signal).catch(() => {})
}

export function serveOperatingMode() {
  on('updateOperationalPolicy', settle)
  watch(
    () => state.data.ioOperationalMode,
    (now, before) => {
      const isSameInput = now.value === before.value && now.ioNum === before.ioNum
      // Settled anew, a mode that the operator has chosen meanwhile would be taken back.
      if (now.ioNum !== -1 && !(isSameInput && state.data.finishOperaMode)) settle()
    },
  )

  const mode = () => currentMode(state.data, true).command
  /** Of the connection whose mode was read: the first one of a box is no change, and the document may be another box's. */
  let known: AbortSignal | undefined
  watch([mode, () => state.data.finishOperaMode], ([now, isRead], [before]) => {
    const { signal } = currentArm()
    const isChange = signal === known
    if (isRead) known = signal
    const isFirst = isRead && !isChange
    if (now === 'Auto' && (isFirst || now !== before)) void readSpeedLock()
    if (now === before) return
    const { isTempProgram, ioOperationalMode } = state.data
    const isOurs = !backendSupportProgramTree.value && isTempProgram
    if (isChange && isOurs && ioOperationalMode.value) void saveOpenProgram()
    if (now === 'Auto') void leaveScreens('Installation', 'Program')
    if (now !== 'Link') return
    endOwner('editing') // the home screen stays, and its files may be open
    void leaveScreens(...NOT_LINKED)
  })
}
