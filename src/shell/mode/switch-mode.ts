/*
 * Carries a chosen operating mode to the robot, the store and the backend's record. An operator's
 * choice first passes the saving of files and, if needed, the safety review; then the password
 * rules apply, and only then do orders go out. The two functions that order something from the
 * controller tell a refusal themselves and return false, so a caller stops there, before it
 * changes isAuto or records anything. An action's signal is checked after the waits that precede
 * the orders, and the action is marked done just before them.
 */
import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { endOwner } from '@/kit/owner'
import { toast } from '@/kit/toast'
import { beginAction, type Action } from '@/link/actions'
import { hasPassword } from '@/link/api/passwords'
import { endGuiding } from '@/link/motion/hand-guide'
import { getRobotProxy } from '@/link/sdk/sdk'
import { installation, saveInstallation } from '@/program/installation'
import { program } from '@/program/session'
import { OperationalMode } from '@/shared/robot/constants'
import { isHandled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { dispatch, state } from '@/store'
import { backendSupportProgramTree, htmlSource, isModeUnknown } from '@/store/getters'
import { t } from '@/texts'
import { goTo, isAt, type ScreenName } from '../navigation/go'
import { NOT_LINKED, type ModeCommand, type ModeFlags } from './modes'
import { askModePassword } from './passwords'
import { recordMode } from './record'

const manage = () => getRobotProxy().getRobotManage()

/**
 * Gives false once the message is done with, so that a caller can return the refusal directly as
 * its own failure.
 */
async function refuse(text: string) {
  await tell(text, { title: t('Tips'), type: 'error' })
  return false
}

/** The operator chose a mode: what is unsaved is saved first, or the mode stays. */
export async function chooseOperatingMode(command: ModeCommand) {
  // Needs both links and a known mode; otherwise the choice is dropped without a message.
  if (!state.ipConnect.bothWsRes || isModeUnknown.value) return
  await beginAction(async (action) => {
    if (hasUnsaved() && !(await saveBefore())) return
    if (state.data.installationSafetyIsChange) {
      const { applySafety } = await import('../safety/apply')
      // Edited safety settings have to be applied before the installation is saved with them. If
      // either step fails, the mode stays.
      if (!(await applySafety()) || !(await saveInstallation())) return
    }
    await changeOperationalMode(command, action)
  }).catch(tellFailure)
}

/** The controller has not answered. */
export function tellFailure(error: unknown) {
  if (isHandled(error)) return
  // It says "may" because an order can have reached the controller although its answer was lost.
  writeLog(`The mode may not have changed: ${error}`, { level: 'ERROR' })
  toast(t('Failed to switch operational mode. Please try again!'), 'error')
}

/** A tree that was never saved counts too, even untouched. */
const isProgramUnsaved = () =>
  program().isUnsaved || (backendSupportProgramTree.value && !program().hasFile)
const hasUnsaved = () => isProgramUnsaved() || installation.isUnsaved

async function saveBefore() {
  const answer = await ask({
    type: 'warning',
    title: t('Prompt'),
    text: t(
      'Unable to switch operating mode. The program or configure file is not saved. Tap [Yes] to save files and switch the mode, tap [No] to cancel this switch.',
    ),
    buttons: { no: t('No'), yes: t('Yes') },
  })
  // Closing the box in another way than with Yes counts as No.
  if (answer !== 'yes') return false
  if (isProgramUnsaved()) return program().save()
  // With safety changes pending nothing is saved here: the caller does that after the review.
  return state.data.installationSafetyIsChange || saveInstallation()
}

/** Changes the mode at once. What an operator has chosen ends with its action. */
export async function changeOperationalMode(command: ModeCommand, action?: Action) {
  writeLog(`User manually switched operation mode to ["${command}"]`)
  // A snapshot for the whole change: setLinkMode updates the store on the way, but the conditions
  // below go by the mode at the start.
  const { isAuto, isLinkMode, isLocalMode, freeDriveMode } = state.data
  const isHandsOff = command === 'Auto' || command === 'Link'
  // Hand guiding must have ended before the arm runs by itself or under another machine; if it
  // can't be ended, the mode stays.
  if (isHandsOff && freeDriveMode && !(await endGuiding())) return
  action?.signal.throwIfAborted()
  // In restricted mode just the link can change. Local while linked unlinks and Link links; Manual
  // and Auto do nothing. No password is asked and nothing is recorded.
  if (isLocalMode) {
    action?.done()
    if (command === 'Local' && isLinkMode) await setLinkMode(false)
    if (command === 'Link' && (await setLinkMode(true))) await leaveScreens(...NOT_LINKED)
    return
  }

  if (!(await hasPassword('SettingPwd_OpModePwd'))) {
    const text = t('No passwd for operational mode switch. Operation denied.')
    // The message is not waited for, so the change ends while it is still open.
    return void tell(text, { title: t('Warning'), type: 'error' })
  }

  // Comes before the lines that finish the action, because toManual still has to ask for the
  // password and finishes the action itself.
  if (command === 'Manual') return void (await toManual(action))
  action?.signal.throwIfAborted()
  action?.done()
  if (command === 'Link' && (await setLinkMode(true))) {
    recordMode({ linkMode: true })
    await leaveScreens(...NOT_LINKED)
  }
  if (command === 'Auto') {
    // From Link with isAuto set, the robot gets two orders: link off, then Automatic. If the first
    // is refused, the second is not sent.
    if (isAuto && isLinkMode && !(await setLinkMode(false))) return
    if (!(await setMode('Automatic'))) return
    dispatch('data/isAuto', true)
    recordMode({ operationalMode: OperationalMode.Automatic, linkMode: false })
    await leaveScreens('Installation', 'Program')
  }
}

/**
 * Lets the operator move the arm: asks for the password, if there is one, and gives the mode that was left, or nothing
 * when the arm has stayed in it.
 */
export async function toManual(action?: Action): Promise<ModeFlags | undefined> {
  if (!state.data.isLocalMode && !(await askModePassword())) return
  action?.signal.throwIfAborted()
  action?.done()
  // Read before the orders, which overwrite these flags: a linked arm in automatic gives back true
  // for both, although both are false in the store by then.
  const { isAuto, isLinkMode, isLocalMode } = state.data
  if (!(await setLinkMode(false))) return
  if (!isLocalMode) {
    if (!(await setMode('Manual'))) return
    dispatch('data/isAuto', false)
    recordMode({ operationalMode: OperationalMode.Manual })
  }
  return { isAuto, isLinkMode, isLocalMode }
}

/** A refusal is no obstacle if the arm is linked, or not, as wanted. */
export async function setLinkMode(isOn: boolean) {
  const code = await manage().setLinkModeEnable(isOn)
  // The arm is asked only after a code other than 0. With -1 for "off" and an arm that is not
  // linked, the wanted state is there and the result is true.
  if (code && (await manage().isLinkModeEnabled()) !== isOn)
    return refuse(
      isHeld(code)
        ? t(
            'Please use the MODE MANUAL/LINKAGE button on the control box to switch in or out of the Link Mode.',
          )
        : t('Failed to switch operational mode. Please try again!'),
    )
  dispatch('data/isLinkMode', isOn)
  return true
}

/**
 * The mode that the controller reports decides, not its code. A refusal for a mode that is already
 * set counts as success, and an accepted order that does not show yet gets a second look after 100
 * ms.
 */
export async function setMode(mode: 'Automatic' | 'Manual') {
  const code = await manage().setOperationalMode(mode)
  const isThere = async () => (await manage().getOperationalMode()) === mode
  if (await isThere()) return true
  if (isHeld(code)) return refuse(t(HOLDERS[code]))
  if (await pause(100).then(isThere)) return true
  return refuse(t('Failed to switch operational mode. Please try again!'))
}

/** What holds the mode, by the code with which the controller refuses to change it. */
const HOLDERS = {
  [-1]: 'Unable to change operational mode. It is currently controlled by the operational mode safety input.',
  [-2]: 'Unable to change operational mode. It is currently controlled by the 3-position switch safety input.',
} as const
/**
 * "in" compares the code as a key, so -1 and -2 match while 0 or 4 do not. The type guard is what
 * allows HOLDERS to be indexed with the code.
 */
const isHeld = (code: Code): code is keyof typeof HOLDERS => code in HOLDERS

/** The new mode forbids what these screens do, and what was opened there. */
export async function leaveScreens(...screens: ScreenName[]) {
  if (!isAt(...screens)) return
  // Ends the editing before the screen changes, and also under "steering", where no navigation
  // follows.
  endOwner('editing')
  if (htmlSource.value !== 'steering') await goTo('Dashboard')
}
